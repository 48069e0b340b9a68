#pragma once

#include <gmock/gmock.h>

#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/modules/Map/EntityClass/BaseEntity.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/StaticEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "rules/scene/Stage.h"
#include "schema/binary/move.h"

/// A player in the sample world, with the stand-in's real rules.
class WorldTest : public GameTest {
 protected:
  static constexpr int VILLAGE = 1, HILL = 1100001, CAVERN = 1102001, ESTATE = 2000;
  static constexpr int SPRINGS = 1104001;  // the country of the hill, with a boss that takes no taps
  static constexpr int TO_THE_HILL = 104001, TO_THE_VILLAGE = 104002, OVER_THE_BROOK = 104004;
  static constexpr int ELDER = 601, BOATMAN = 602, MONK = 610, RUFFIAN = 611;
  static constexpr int REED = 480001, BADGER = 401010001, RHINO = 401020009, RAFT = 28131;

  /// Enters the game on the open tile nearest to this one, and waits for all nodes.
  void enterAt(const MapPoint& tile) {
    standin::moveToScene(role(), tile.mapId, tile.point());
    enterGame();
    wait(2.5);
  }
  /// Two tiles south of the place.
  void enterNear(const MapPlace& place) { enterAt({place.tile.mapId, place.tile.x, place.tile.y + 2}); }

  static MapPlace npc(int id) { return MapPlace::of(*scenesReader::findNpcInfo(id)); }
  static MapPlace teleport(int id) { return MapPlace::of(*scenesReader::findTelpetortInfo(id)); }
  static MapPlace centre(int sceneId, int entityId) {
    const auto& centres = scenesReader::getSceneConfig(sceneId)->monsterCenters;
    return MapPlace::of(sceneId, *std::ranges::find(centres, entityId, &MonsterCenter::entityId));
  }

  static MapController& controller() { return *GameController::getCtrl<MapController>(ModuleType::MAP); }
  static SceneInfo& scene() { return *Cache::mapCache().getCurSceneInfo(); }
  static KingPlayerEntityData& king() { return *Cache::mapCache().kingEntityData; }
  static EntityData::Ptr entity(std::int64_t handle) {
    return Cache::mapCache().getEntityDataByUniqueKey(handle);
  }
  static std::int64_t handleOf(const EntityData::Ptr& entity) {
    return std::get<std::int64_t>(entity->getUniqueKey());
  }
  static EntityData::Ptr liveNpc(int id) {
    return Cache::mapCache().getSpecifiedEntitiesWithID(id, Define::EEntityType::enNpc);
  }
  /// The entity of that type that is nearest to the player.
  static EntityData::Ptr nearest(Define::EEntityType type) {
    const auto entities = Cache::mapCache().getSpecifiedEntities(type);
    if (entities.empty()) throw pv::Error("no such entity");
    return std::ranges::min(entities, {}, [](const auto& other) {
      return MapPoint::distance(other->getPixelPos(), king().getPixelPos());
    });
  }
  /// An open tile that takes at least so many steps to reach, away from all entities.
  static MapPoint openTile(std::size_t steps) {
    const MapPoint from = king().getTilePos();
    for (int reach = 1; reach < 12; ++reach) {
      for (int y = -reach; y <= reach; ++y) {
        for (int x = -reach; x <= reach; ++x) {
          const MapPoint tile{from.mapId, from.x + x, from.y + y};
          if (isBareGround(tile) && scene().findPath(from, tile).size() >= steps) return tile;
        }
      }
    }
    throw pv::Error("no open tile");
  }
  /// Whether a tap on the tile misses all figures, which reach up from their own tiles.
  static bool isBareGround(const MapPoint& tile) {
    return std::ranges::none_of(Cache::mapCache().getAllEntities(), [&](const auto& entry) {
      const MapPoint at = entry.second->getTilePos();
      return !entry.second->getIsKing() && std::abs(at.x - tile.x) <= 1 && tile.y <= at.y + 1 &&
             tile.y >= at.y - 3;
    });
  }

  pv::Point onScreen(const MapPoint& pixel) const { return find("map")->convertToWorldSpace(pixel.point()); }
  void tapTile(const MapPoint& tile) { tap(onScreen(scene().tile2PixelPos(tile))); }
  void tapEntity(const EntityData::Ptr& target) { tap(onScreen(target->getPixelPos()) + pv::Point{0, 15}); }
  /// Waits until the player stands and the camera has caught up.
  void finishWalk() {
    waitUntil([] { return !king().remainMovingPoint() && !king().getIsMoving(); });
    wait();
  }
  void waitForScene(int sceneId) {
    waitUntil([=] { return scene().getSceneId() == sceneId; });
    waitUntil([this] { return !has("scene_loading"); });
  }
  void push(const pv::AnyRecord& message) {
    server().push(*message);
    wait(0.05);
  }
};
