// What starts, feeds and ends a turn-based fight. COMBAT_EXIT_COMBAT has no payload.
#pragma once

#include <optional>
#include <vector>

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/modules/Combat/CombatDef.h"
#include "schema/binary/skill.h"

/// Asks for a fight against the entity of that handle.
struct EventType::CombatStartCombat {
  std::int64_t handle = 0;
  std::optional<CombatDef::COMBAT_TYPE> kind = {};
};
struct EventType::CombatEnterFightScene {
  bool test = false;  // without a server, with buttons that play attacks; only in a developer's build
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
struct EventType::CombatAddOnceEntity {
  CombatDef::Fighter fighter;
  bool fadeIn = false;
};
/// Puts fighters on the scene that the model does not know, for the test fight.
struct EventType::CombatAddEntity {
  std::vector<CombatDef::Fighter> fighters = {};
  bool fadeIn = false;
};
/// Takes fighters off the scene only.
struct EventType::CombatRemoveAllEntity {
  std::vector<std::int64_t> handles = {};
};
/// Takes a fighter out of the fight at once, without its death.
struct EventType::CombatRemoveOnceEntity {
  std::int64_t handle = 0;
};
/// The player has switched the bullet comments on or off.
struct EventType::CombatChangeDanmu {
  bool isOn = false;
};
/// The chat strip has expanded or collapsed.
struct EventType::CombatOpenChat {
  bool isOpen = false;
};

using Define::ReviveKind;
struct EventType::RequeseLive {
  ReviveKind type = ReviveKind::free;
};
