// The kinds of worship.
#pragma once

#include <string>
#include <vector>

#include "config/Cost.h"

struct WorshipRules {
  static constexpr const char* FILE = "tables/worship.json";
  struct Kind {
    std::string name;
    // These lists have at least one entry.
    std::vector<Cost> consumes;
    std::vector<Cost> rewards;  // renown comes first
  };
  int worshipCount = 0;  // a day
  std::vector<Kind> worshipType;
};

namespace worshipconfig {
const WorshipRules& get();
}
