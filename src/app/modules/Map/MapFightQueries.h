#pragma once

#include "app/gamebase/queries/FeatureQueries.h"

struct Skill;

/// The automatic fight on the map, which this world does not have.
struct MapFightQueries {
  Query<const Skill*()> getNextSkillInfo;
};
