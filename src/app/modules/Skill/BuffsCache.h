#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/core/Clock.h"
#include "schema/binary/comm.h"

/// The buffs of all entities, on the map and in fights, by their bearer's handle. Each change raises
/// `MAP_ENTITY_UPDATE_BUFF`. Their time counts down to 0 and stays there: only the server removes a buff.
class BuffsCache {
 public:
  using Buff = Protos::CommBuffData;

  /// The buffs end with the connection.
  void clear();

  /// Replaces all buffs of the entity.
  void initEntityBuff(std::int64_t handle, const std::vector<Buff>& records);
  void addEntityBuff(std::int64_t handle, const Buff& record);
  void deleateEntityBuff(std::int64_t handle, std::uint32_t buffHandle);
  void deleateEntityBuffByType(std::int64_t handle, int type);
  /// Counts the buffs down at the start of each round of a fight.
  void scheduleBuffRound();

  /// The buffs of an entity, in the order of their arrival.
  std::vector<Buff> getEntityBuffs(std::int64_t handle) const;

 private:
  struct Kept : Buff {
    pv::Deadline end;  // of one that counts seconds
  };

  std::map<std::int64_t, std::vector<Kept>> buffs_;
};

namespace Cache {
BuffsCache& buffsCache();
}
