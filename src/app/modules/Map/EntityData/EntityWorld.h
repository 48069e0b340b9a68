#pragma once

#include <memory>
#include <string_view>

#include "app/gamebase/map/MapEntity.h"
#include "engine/core/Base.h"

class EntityData;
class KingPlayerEntityData;
namespace Proto::Public {
struct SEntityId;
}

/// What entity data asks of the map that it stands on. This class itself is the empty map, which answers
/// until the map cache installs itself.
class EntityWorld {
 public:
  virtual ~EntityWorld() = default;

  static EntityWorld& get();
  /// `world` must outlive its use; null restores the empty map.
  static void install(EntityWorld* world);

  virtual std::shared_ptr<KingPlayerEntityData> getKing() const { return nullptr; }
  virtual bool isSelected(const EntityData&) const { return false; }
  virtual std::shared_ptr<EntityData> getEntityDataByUniqueKey(const EntityKey&) const { return nullptr; }
  /// The walker whose `getEntityId` is this. Owners and masters are named by id, not by handle.
  virtual std::shared_ptr<EntityData> getEntityDataByEntityId(const Proto::Public::SEntityId&) const {
    return nullptr;
  }
  /// The offset of a named point of the entity's model from its feet; (0, 0) without a node.
  virtual pv::Point getEntityCustomPoint(const EntityKey&, std::string_view /*pointKey*/) const { return {}; }
  /// Drops the go-and-act job of the map's AI.
  virtual void clearJobs() {}
};
