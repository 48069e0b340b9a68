// The vocabulary of turn-based fights.
#pragma once

#include <cstdint>

#include "app/common/ModelUtil.h"
#include "schema/binary/default.h"

namespace MapDefines {
enum class FightMark;
}

namespace CombatDef {

/// What a fighter is doing. A dead one has no state: its record is gone.
enum class COMBAT_STATUS {
  NORMAL_STAND = 1,           // idle in its slot: only now may its attack start
  INITIATIVE_ATTACK_ADVANCE,  // on its way to the striking point
  INITIATIVE_ATTACK_MOVES,    // striking
  INITIATIVE_ATTACK_RETURN,   // on its way back
  PASSIVITY_HURT_HP,          // a number or a hit text floats over it
};

/// The kinds of fight that can be asked for.
enum class COMBAT_TYPE {
  FIGHT_SHANDONG = 1,  // in a dungeon
  FIGHT_GUILDBOSS,
  FIGHT_JIANBIWU,  // the sword contest
  FIGHT_QIECUO,    // sparring
  FIGHT_PVP,       // in the arena
  FIGHT_NORMALQUEST,
  FIGHT_ERRENQUEST,  // against a villain
};

/// The slots of each side are numbered from 1.
inline constexpr int SLOT_COUNT = 9;
constexpr bool isSlot(int pos) { return pos >= 1 && pos <= SLOT_COUNT; }

/// Who chooses the player's skill. Any other number counts as manual.
enum class SkillChoice : std::uint8_t { automatic, manual };

/// One who takes part in a fight.
struct Fighter {
  std::int64_t handle = 0;
  std::int64_t modelID = 0;
  int pos = 0;  // its slot
  bool foe = false;
  MapDefines::ModelStatus status = MapDefines::ModelStatus::FIGHT_STAY;
  /// The fighter's name, level, life and looks. The model keeps level and life up to date.
  Protos::ServerEntityAppear info = {};
};

}  // namespace CombatDef
