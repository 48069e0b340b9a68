// What it takes to raise mounts, pets and looks.
#pragma once

#include <optional>
#include <vector>

#include "config/GiftBags.h"

struct GrowthRow {
  static constexpr const char* FILE = "tables/growth.json";

  int id = 0;                // the kind, as the seven-day contests number it
  int welfareType = 0;       // the same kind in the upgrade welfare
  int itemCode = 0;          // the material
  std::vector<int> amounts;  // of a star, for each stage from 1
};

namespace growthReader {

/// Null for an unknown type.
const GrowthRow* findByWelfare(std::int64_t welfareType);
/// A percentage of the material for the next star, rounded up. Nothing for a player who has no stage yet,
/// except for a pet, which everybody can begin to raise.
std::optional<Reward> getShare(const GrowthRow& row, int stage, double percent);

}  // namespace growthReader
