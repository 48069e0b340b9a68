// Tests on a player's career number.
#pragma once

#include "app/gamedefine/server/SystemParamDef.h"
#include "config/Careers.h"

namespace MapDefines::CareerUtil {

/// Whether it is one of the two careers of novices.
inline bool isGreenHand(int career) { return career == 0 || career == 256; }

/// Pixels; 0 for a career without a row.
inline int getCareerAttackDistance(int career) {
  const Career* row = t_career::find(career);
  return row ? row->attackDistance : 0;
}

/// Whether only men may take this career.
inline bool isMale(int career) {
  const auto job = static_cast<Define::EJobType>(career);
  return job == Define::EJobType::enVocTL || job == Define::EJobType::enVocYY;
}

}  // namespace MapDefines::CareerUtil
