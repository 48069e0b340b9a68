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
  /// An attack on the map, in seconds from its start.
  struct Timing {
    double throwDelay = 0.3, endDelay = 0.6;
    double playRate = 1;
  };
  /// What real-time fights on the map read.
  struct OnMap {
    bool needTarget = true;
  };

  int id = 0;
  std::string name;
  std::vector<Layer> subLayer;
  Timing timing;
  OnMap map;
};

namespace skillReader {

/// Null for ids without a row.
const Skill* getSkillConfig(std::int64_t skillId);
const config::Table<Skill>& all();

}  // namespace skillReader

namespace SkillConfig {

/// The same for every career and model. Null gives that of a plain attack.
inline Skill::Timing getAttackDelay(const Skill* skill) { return skill ? skill->timing : Skill::Timing{}; }

}  // namespace SkillConfig
