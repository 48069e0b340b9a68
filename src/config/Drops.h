// What monsters and dungeons give.
#pragma once

#include <vector>

#include "config/Cost.h"

struct DropRow {
  static constexpr const char* FILE = "tables/drops.json";

  int id = 0;
  std::vector<Cost> awards;
};

namespace scriptdrops {

/// Null for an id without a row.
const DropRow* find(int dropId);
/// Empty for an id without a row.
std::vector<Cost> awardsOf(int dropId);

}  // namespace scriptdrops
