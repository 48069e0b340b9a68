// What client and server agree on about skills: the slots that take them and the cells that they strike.
#pragma once

#include <set>

#include "app/gamedefine/server/SystemParamDef.h"

namespace Define {

inline constexpr int SKILL_COLUMNS = 2;
/// Messages number the slots of a column from 0. The first four take active skills.
inline constexpr int SKILL_SLOTS = 6, ACTIVE_SKILL_SLOTS = 4;
inline constexpr int NEIGONG_SLOT_ID = 4, QINGGONG_SLOT_ID = 5;
/// A skill can be this many levels above its owner.
inline constexpr int SKILL_LEVEL_LEAD = 9;

constexpr bool isActiveSkill(ESkillMethodType skillClass) {
  return skillClass >= ESkillMethodType::smMethodDao && skillClass <= ESkillMethodType::smMethodQiMen;
}

constexpr bool fitsSkillSlot(ESkillMethodType skillClass, int slotId) {
  using enum ESkillMethodType;
  if (isActiveSkill(skillClass)) return slotId >= 0 && slotId < ACTIVE_SKILL_SLOTS;
  if (skillClass == smMethodNeiGong) return slotId == NEIGONG_SLOT_ID;
  return (skillClass == smMethodQingGong || skillClass == smMethodNull) && slotId == QINGGONG_SLOT_ID;
}

/// The cells of a formation are numbered from 1, three to a row.
inline constexpr int FORMATION_CELLS = 9, CENTER_CELL = 5;

/// The cells that a shape strikes around `center`. `line` is the row or column of a shape that names one.
inline std::set<int> struckCells(ESkillRangeType shape, int center, int line) {
  const auto rowOf = [](int cell) { return (cell + 2) / 3; };
  const auto columnOf = [](int cell) { return (cell - 1) % 3 + 1; };
  const auto strikes = [&](int cell) {
    const int down = rowOf(cell) - rowOf(center);
    const int across = columnOf(cell) - columnOf(center);
    using enum ESkillRangeType;
    switch (shape) {
      case srTargetSingle:
      case srSelfSingle:
      case scCenterRect:
      case scKingSector:
        return cell == center;
      case scSudoku:
        return true;
      case scNumRow:
        return rowOf(cell) == line;
      case scNumColumn:
        return columnOf(cell) == line;
      case scNotNumRow:
        return rowOf(cell) != line;
      case scNotNumColumn:
        return columnOf(cell) != line;
      case scCenterNumRow:
      case scOppositeRow:
        return down == 0;
      case scCenterNumColumn:
        return across == 0;
      case scCenterRowColumnTen:
        return down == 0 || across == 0;
      case scCenterLeftOblique:
        return across == down;
      case scCenterRightOblique:
        return across == -down;
      case scCenterRowColumnX:
        return across == down || across == -down;
    }
    return false;
  };
  std::set<int> cells;
  for (int cell = 1; cell <= FORMATION_CELLS; ++cell)
    if (strikes(cell)) cells.insert(cell);
  return cells;
}

}  // namespace Define
