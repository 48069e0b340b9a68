/*
 * Shows one scene with the player's figure and name at the place where the character entered. Each
 * updateView clears the root and builds the content anew. It sets the current scene info before it
 * asks that info for the map, so this order has to stay. The figure and the name are children of
 * the map and move along with it.
 */
#include "app/modules/Map/MapView.h"

#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/scene/Scene.h"
#include "schema/binary/default.h"

using namespace pv;

MapView::MapView() { setLayer(LayerManager::layers().mapLayer); }

Node::Ptr MapView::_initRealView(const std::any&) {
  const auto root = make<Node>();
  root->setName("map");
  return root;
}

void MapView::updateView(const std::any& values) {
  const auto root = getRealView();
  if (!root) return;
  const auto place = valuesOf<Protos::ServerActorEnterScene>(values);
  MapDefines::MapConfig::setCurSceneInfo(std::make_shared<SceneInfo>(place.sceneId));
  root->removeAllChildren();

  const auto map = MapDefines::MapConfig::curSceneInfo()->getTmxMap();
  const Size whole = map->getRealMapSize(), screen = winSize();

  // The character in the middle, unless the map ends before.
  const Point feet{static_cast<double>(place.x), whole.height - place.y};
  // With a screen 1000 wide and a map of 3000, the offset stays between -2000 and 0: feet at 200
  // ask for 300 and get 0. For a map smaller than the screen std::min makes the lower limit 0,
  // since std::clamp needs its limits in order.
  map->setPosition(std::clamp(screen.width / 2 - feet.x, std::min(0.0, screen.width - whole.width), 0.0),
                   std::clamp(screen.height / 2 - feet.y, std::min(0.0, screen.height - whole.height), 0.0));

  const auto& player = Cache::playerCache().getEntityInfo();
  const auto figure = UIPublic::newShowEntity(
      {.x = feet.x, .y = feet.y, .modelId = player.modelId, .scale = 1, .isNotTouch = true});
  figure->updataModule(Cache::playerCache().getPlayerModuleList());
  map->addChild(figure);
  const auto name = PVUI::newLabel({.x = feet.x,
                                    .y = feet.y + 165,
                                    .anchorPoint = PVUI::POINT_CENTER,
                                    .text = player.entityName + "  " + std::to_string(player.level) + "级",
                                    .style = {.size = 24, .outline = 2}});
  name->setName("role_name");
  map->addChild(name);
  root->addChild(map);
  // The visible part in the map's own coordinates, hence the negated position: a map at -300 shows
  // its content from 300 on.
  map->initCameraView({{-map->getPositionX(), -map->getPositionY(), screen.width, screen.height}, feet});
}
