#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Combat/CombatEvents.h"

/// Sends the requests of a turn-based fight.
class CombatProxy : public Proxy {
 public:
  /// The occasion of a fight, by which the server decides what follows it.
  enum class CloseType : std::uint8_t { contest, villain, quest };

  void reqEnterCombat(std::int64_t handle, CloseType isRevive = CloseType::contest);
  void reqRetreat();
  void reqChangeUseSkillState(CombatDef::SkillChoice state);
  void reqChangeAttackMultiple(int mul);
  void reqChangeSkill(int skillid);
  void reqChangeDanMuState(bool isOn);
  void ReqRelive(ReviveKind type);
};
