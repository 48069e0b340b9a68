#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <variant>

#include "app/gamebase/map/MapPoint.h"
#include "app/gamedefine/server/SystemParamDef.h"

/// The key under which the map knows an entity: the server's handle, or a text made by `EntityUtil`.
using EntityKey = std::variant<std::int64_t, std::string>;

/// What jobs and helpers need to know of an entity. The map's entity data implements it.
class MapEntity {
 public:
  virtual ~MapEntity() = default;

  virtual EntityKey getUniqueKey() const = 0;
  virtual Define::EEntityType getEntityType() const = 0;
  virtual MapPoint getTilePos() const = 0;
  /// A monster's `EBossType`.
  virtual std::optional<int> getMonsterType() const { return std::nullopt; }
};
