/*
 * Fills the small map's window once, when it is set up: the scene's name, the monster centres if
 * the scene is a dungeon, and the preview in the scroll view. The centres are written into the
 * current SceneInfo itself, and that happens before the scene is handed to the preview.
 */
#include "app/modules/SmallMap/SmallMapModule.h"

#include "app/gamebase/map/SceneInfo.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Map/EntityData/MonsterEntityData.h"
#include "app/modules/Map/EntityData/StaticEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/SmallMap/MapPreview.h"
#include "engine/draw/SheetCache.h"
#include "engine/widgets/ScrollView.h"

namespace {

constexpr double PREVIEW_W = 640, PREVIEW_H = 630;

// The dynamic type decides: a monster gives its boss code, a static entity its entity id, and
// other entities give 0.
int configIdOf(const EntityData& entity) {
  if (const auto* monster = dynamic_cast<const MonsterEntityData*>(&entity)) return monster->getBossCode();
  const auto* standing = dynamic_cast<const StaticEntityData*>(&entity);
  return standing ? standing->getEntityId() : 0;
}

/// A random dungeon has no fixed places, so its centres are the entities present.
std::vector<MonsterCenter> centersOfEntities(const SceneInfo& scene) {
  std::vector<MonsterCenter> centers;
  for (const auto& entity : Cache::mapCache().getAliveEntities()) {
    if (entity->getIsKing() || entity->getEntityType() == Define::EEntityType::enDropBag) continue;
    MonsterCenter& center = centers.emplace_back();
    center.x = static_cast<int>(entity->getTilePos().x);
    center.y = static_cast<int>(entity->getTilePos().y);
    // The tile drops the position within it, so the rest is kept as an offset in pixels. An entity
    // at (130, 75) whose tile lies at (120, 70) gets the offset (10, 5). The tile has to be set
    // first, because the position to compare with is computed from the centre.
    const pv::Point offset = entity->getPixelPos().point() - scene.getSceneItemPixelPos(center, 1).point();
    center.xOffset = static_cast<int>(offset.x);
    center.yOffset = static_cast<int>(offset.y);
    center.entityType = static_cast<int>(entity->getEntityType());
    center.entityId = configIdOf(*entity);
  }
  return centers;
}

}  // namespace

SmallMapModule::SmallMapModule() : Screen(ResDefine::SMALLMAP_LAYOUT_PATH) {
  pv::SheetCache::load(ResDefine::SMALLMAP_PLIST);
}

void SmallMapModule::setUp(const std::any&) {
  ui.onTap("close", [] { closeModule(ModuleType::SMALL_MAP); });
  SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  // Without a current scene the name is left as it is, and the preview is still created but gets
  // null.
  if (scene) {
    ui.setText("map_name", scene->getSceneName());
    if (scene->getMapType() == Define::EMapType::mapDungeon)
      scene->setMonsterCenters(centersOfEntities(*scene));
  }
  MapPreview::create({PREVIEW_W, PREVIEW_H}, *ui.get<pv::ScrollView>("ScrollView_map"))
      ->changeSceneInfo(scene);
}
