/*
 * Fills the picture and the name of the current scene in the top bar. The picture is cropped to
 * its frame by `updataMinMap`, and on the estate map `addHouses` lays the houses over it with the
 * same crop and scale. The map events handled here refresh only the name, so a new picture needs a
 * call of `updataMinMap`.
 */
#include "app/modules/MainUI/Components/SmallMap.h"

#include "app/common/Lang.h"
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Villa/HousesOnMap.h"
#include "config/Estate.h"
#include "engine/nodes/ClippingNode.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/ImageView.h"

using namespace pv;

/// The largest part of the picture's middle that has the proportions of the frame.
static Rect cropToFill(Size picture, Size frame) {
  // The smaller ratio keeps the part inside the picture. A 400 x 200 picture in a 100 x 100 frame
  // gives a scale of 2 and the part {100, 0, 200, 200}.
  const double scale = std::min(picture.width / frame.width, picture.height / frame.height);
  const Size part{frame.width * scale, frame.height * scale};
  return {(picture.width - part.width) / 2, (picture.height - part.height) / 2, part.width, part.height};
}

static void addHouses(Node& picture, Size whole, const Rect& shown) {
  const SceneInfo* estate = MapDefines::MapConfig::getSceneInfoById(villaconfig::MAP_ID);
  if (!estate) return;
  const Size frame = picture.getContentSize();
  const double scale = frame.width / shown.width;
  const auto window = make<ClippingRectangleNode>();
  window->setContentSize(frame);
  // The factor turns map units into frame units: the width of the whole picture as drawn, divided
  // by the real width of the map.
  const auto houses = newHousesOnMap(whole.width * scale / estate->getRealWidth());
  // Moves the cropped-off margin out of the window. With 100 cut off at the left and a scale of
  // 0.5, the houses shift by -50.
  houses->setPosition(-shown.x * scale, -shown.y * scale);
  window->addChild(houses);
  picture.addChild(window);
}

void SmallMap::setUp() {
  setPosition(winSize().width + 1, winSize().height);
  bar_.onTap("map_img_bg", [] { openModule(ModuleType::SMALL_MAP); });
  if (const SceneInfo* scene = Cache::mapCache().getCurSceneInfo()) updataMinMap(scene->getSceneId());
  OnStage::listen(*this, EventType::MAP_ENTER_MAP, [this] { updateMapName(); });
  OnStage::listen(*this, EventType::ENTER_DUNGON, [this] { updateMapName(); });
}

void SmallMap::updataMinMap(int mapId) {
  const SceneRow* scene = scenesReader::getSceneConfig(mapId);
  const auto picture = bar_.get<ImageView>("main_mini_map");
  picture->setSource(ResDefine::getMinMapPath(scene ? scene->miniMap : ""));
  const Size whole = picture->texture()->size(), frame = picture->getContentSize();
  const Rect shown = cropToFill(whole, frame);
  picture->setTextureRect(shown);
  // The picture node is reused for each map, so the houses of the last one must go.
  picture->removeAllChildren();
  if (mapId == villaconfig::MAP_ID) addHouses(*picture, whole, shown);
}

void SmallMap::updateMapName() {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  if (!scene) return;
  const int floor = scene->getMapType() == Define::EMapType::mapDungeon ? Cache::copyCache().getFloor() : 0;
  const std::string& name = scene->getSceneName();
  bar_.setText("map_name_text", floor > 0 ? Lang::ClientTexts("dungon_floor", name, floor) : name);
}
