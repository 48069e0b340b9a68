// Achievements: a condition to reach, and a reward to claim.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "config/Cost.h"
#include "config/Table.h"

struct Achieve {
  static constexpr const char* FILE = "tables/achieves.json";

  struct Cond {
    int type = 0;            // `ECondType`
    int id = 0;              // of the item; arts and companions count by the best of them
    std::int64_t value = 0;  // the progress needed
  };

  int id = 0;    // the reward index
  int type = 0;  // the server reports the achievements of a type together
  std::string name, desc;
  int icon = 0;  // for `ResDefine::getAchievePath`
  Cond cond;
  std::vector<Cost> awards;
  int order = 0;  // position in the list
};

namespace achieveReader {

/// Null for unknown ids.
const Achieve* find(std::int64_t id);
const config::Table<Achieve>& all();
std::vector<const Achieve*> getAchieveTypeDataByType(int type);

}  // namespace achieveReader
