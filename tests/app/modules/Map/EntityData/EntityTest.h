// A scene with entities, but without the map's cache, views and frame loop.
#pragma once

#include <gmock/gmock.h>

#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/modules/Map/EntityData/EntityWorld.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"

/// The payloads of one event on an entity's own bus. The entity must not outlive the test.
template <class Payload>
std::shared_ptr<std::vector<Payload>> hear(EntityData& entity, const Event<Payload>& event) {
  // The caller and the listener share this vector, so payloads that arrive after the return still
  // reach the caller. The bus keeps the vector alive for as long as it holds the listener.
  const auto heard = std::make_shared<std::vector<Payload>>();
  entity.events().add(EventDispatcher::keyOf(event), [heard](const void* payload) {
    heard->push_back(*static_cast<const Payload*>(payload));
  });
  return heard;
}

// The fixture is itself the world that its entities ask for the king, the selection and one
// another. A test therefore sets `king` or `selected` directly and reads `jobsCleared` to see what
// an entity asked for.
class EntityTest : public GameTest, public EntityWorld {
 protected:
  using SEntityInfo = Proto::BroadCast::SEntityInfo;
  static constexpr int HILL = 1100001;

  void SetUp() override {
    start();
    MapDefines::MapConfig::setCurSceneInfo(std::make_shared<SceneInfo>(HILL));
    EntityWorld::install(this);
  }
  void TearDown() override {
    // The entities go first, while the scene and the world that their cleanup may ask for are
    // still installed.
    for (const auto& entity : entities) entity->destroy();
    EntityWorld::install(nullptr);
    MapDefines::MapConfig::setCurSceneInfo(nullptr);
  }

  static MapPoint at(double x, double y) { return {HILL, x, y}; }

  /// A living entity at (0, 0) that faces front and walks 100 pixels a second.
  template <class Entity = PlayerEntityData>
  std::shared_ptr<Entity> add(const std::function<void(SEntityInfo&)>& change = {},
                              std::shared_ptr<SEntityInfo> record = std::make_shared<SEntityInfo>()) {
    // Handles follow the number of entities added, starting at 1. Nothing leaves the list during a
    // test, so they stay unique even after an entity is destroyed.
    record->handle = record->actorId = static_cast<std::int64_t>(entities.size()) + 1;
    record->hp = record->maxHp = record->speed = 100;
    record->level = 1;
    record->dir = Define::number(MapDefines::ModelFaces::FACE_F);
    // The change runs after the defaults, so that it can override them, and before the entity
    // receives the record.
    if (change) change(*record);
    const auto entity = std::make_shared<Entity>();
    entity->setData(record);
    entities.push_back(entity);
    return entity;
  }

  std::shared_ptr<KingPlayerEntityData> getKing() const override { return king; }
  bool isSelected(const EntityData& entity) const override { return &entity == selected; }
  EntityData::Ptr getEntityDataByEntityId(const Proto::Public::SEntityId& id) const override {
    for (const auto& entity : entities) {
      if (entity->getEntityId() == id) return entity;
    }
    return nullptr;
  }
  pv::Point getEntityCustomPoint(const EntityKey&, std::string_view) const override { return {0, 80}; }
  void clearJobs() override { ++jobsCleared; }

  std::vector<std::shared_ptr<MoveableEntityData>> entities;
  std::shared_ptr<KingPlayerEntityData> king;
  const EntityData* selected = nullptr;
  int jobsCleared = 0;
};
