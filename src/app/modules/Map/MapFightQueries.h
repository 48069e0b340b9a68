#pragma once

#include "app/common/FeatureQueries.h"

struct Skill;

/// The skills that taps and jobs fire on the map. This world fights in turns, so it names none.
struct MapFightQueries {
  /// For a tap on the selected entity.
  Query<const Skill*()> getFirstActiveSkill;
  /// For the automatic fight.
  Query<const Skill*()> getNextSkillInfo;
};
