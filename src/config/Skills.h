// The martial arts.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "config/Table.h"

struct Skill {
  static constexpr const char* FILE = "tables/skills.json";

  /// One of the moves of a skill.
  struct Layer {
    int castEffect = 0, bulletEffect = 0, behitEffect = 0;  // in the table of effects; 0: none
  };
  int id = 0;
  std::string name;
  std::vector<Layer> subLayer;
};

namespace skillReader {

/// Null for ids without a row.
const Skill* getSkillConfig(std::int64_t skillId);
const config::Table<Skill>& all();

}  // namespace skillReader
