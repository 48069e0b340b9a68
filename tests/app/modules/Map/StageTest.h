// The real cache, view and camera without a server, so that the test alone decides who is on the map.
#pragma once

#include <gmock/gmock.h>

#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapCamera.h"
#include "app/modules/Map/MapModule.h"
#include "app/modules/Player/PlayerCache.h"
#include "schema/binary/default.h"

// Tests derive from this and start with the king already on HILL. The accessors below dereference
// what the cache holds, so they are for use after SetUp() or another enter().
class StageTest : public GameTest {
 protected:
  using EEntityType = Define::EEntityType;
  static constexpr int VILLAGE = 1, HILL = 1100001, CAVERN = 1102001;
  static constexpr int BADGER = 401010001, REED = 480001, ELDER = 601;

  // The login flag has to be set before start(), and a map can be entered only once the game runs.
  void SetUp() override {
    given.IGONRE_LOGIN = true;
    start();
    enter(HILL);
  }

  static MapCache& cache() { return Cache::mapCache(); }
  static SceneInfo& scene() { return *cache().getCurSceneInfo(); }
  static KingPlayerEntityData& king() { return *cache().kingEntityData; }
  static MapModule& view() {
    return static_cast<MapModule&>(*GameController::getCtrl(ModuleType::MAP)->getView());
  }
  /// Engine pixels, counted from the king.
  static MapPoint beside(double dx, double dy) {
    // This is a copy, so the offset does not move the king himself.
    MapPoint point = king().getPixelPos();
    point.offset(dx, dy);
    return point;
  }
  pv::Point onScreen(const MapPoint& point) const { return find("map")->convertToWorldSpace(point.point()); }

  /// Returns when the loading view has closed and the camera rests.
  void enter(int sceneId, pv::Point serverPixels = {1000, 1000}) {
    cache().enterMap({.sceneId = sceneId, .x = serverPixels.x, .y = serverPixels.y});
    step();
    step(3);
    // The camera jumps to its target instead of travelling, so onScreen() gives settled
    // coordinates from here on.
    MapCamera::updateCameraTargetPos({}, MapCamera::Arrival::atOnce);
  }

  // The default position is worked out at each call, so it follows the king if he has moved since
  // the last one.
  static MapCache::Entity addPlayer(std::int64_t handle, const MapPoint& position = beside(100, 0)) {
    // The record starts as a copy of the player's own. Handle and actor id must then differ from
    // his, or the cache could not tell the two apart.
    auto record = std::make_shared<Proto::BroadCast::SEntityInfo>(Cache::playerCache().getEntityInfo());
    record->handle = handle;
    record->actorId = handle;
    record->entityName = "侠客" + std::to_string(handle);
    record->x = static_cast<int>(position.x);
    record->y = static_cast<int>(position.y);
    return cache().addEntity(record);
  }
  // Appears at full health, 10 of 10, and by default on the other side of the king from
  // addPlayer(), so one of each does not overlap.
  static MapCache::Entity add(std::int64_t handle, EEntityType type, int entityId = 0,
                              const MapPoint& position = beside(-100, 0)) {
    return cache().addEntity(Protos::ServerEntityAppear{.entityType = static_cast<std::uint8_t>(type),
                                                        .handle = handle,
                                                        .entityId = entityId,
                                                        .hp = 10,
                                                        .maxHp = 10},
                             position);
  }
};
