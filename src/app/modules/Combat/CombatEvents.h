// What the map tells the turn-based combat. COMBAT_ENTER_FIGHT_SCENE and COMBAT_EXIT_COMBAT have no payload.
#pragma once

#include "app/gamedefine/client/EventType.h"
#include "schema/binary/default.h"
#include "schema/binary/skill.h"

/// Asks for a fight against the NPC of that handle.
struct EventType::CombatStartCombat {
  std::int64_t handle = 0;
};
struct EventType::CombatAddEntityInfo {
  Protos::ServerEntityAppear fighter;
};
struct EventType::CombatEntityDie {
  std::int64_t handle = 0;
};
struct EventType::CombatChangeEntityAttr {
  std::int64_t handle = 0;
  std::vector<Protos::CommPropData> propertyList = {};
};
struct EventType::CombatChangeEntityHp {
  std::int64_t handle = 0;
  int deltaHp = 0;
};
struct EventType::CombatEntitySkillAttack {
  Protos::ServerOtherUseSkillResult blow;
};
