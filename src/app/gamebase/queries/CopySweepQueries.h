#pragma once

#include "app/gamebase/queries/FeatureQueries.h"

/// Dungeons that are swept for energy.
struct CopySweepQueries {
  /// The dungeon's boss, a row of the monsters; 0 for none.
  Query<int(int code)> getTargetBoss;

  static CopySweepQueries sample() {
    CopySweepQueries sweep;
    sweep.getTargetBoss.answer(401030012);
    return sweep;
  }
};
