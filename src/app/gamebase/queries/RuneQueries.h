#pragma once

#include <array>
#include <optional>

#include "app/gamebase/queries/FeatureQueries.h"

/// The runes that are set into equipment.
struct RuneQueries {
  struct Info {
    struct Gain {
      int hole = 0;
      std::string attrName;
      std::int64_t value = 0;
    };
    std::int64_t fv = 0;             // its power
    std::array<Gain, 2> gains = {};  // in each of the two holes that take it
  };

  Query<std::optional<Info>(int runeType, int level)> getEquipRuneItemInfo;

  /// Answers the questions that the item table can answer.
  RuneQueries();
};
