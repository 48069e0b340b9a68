// The effects of skills and buffs: which layout plays, where, and for how long.
#pragma once

#include <cstdint>
#include <string>

#include "config/Table.h"

/// Times are in milliseconds.
struct SkillEffect {
  static constexpr const char* FILE = "tables/effects.json";
  static constexpr int FLYING = 5;

  int id = 0;
  std::string list;    // its list on the test page
  std::string effect;  // "0_UIEdit/animation/<effect>.layout"; directed effects point left
  int type = 0;
  int scale = 100;  // percent
  int offsetX = 0, offsetY = 0;
  int bulletType = 0;                 // 1: turns toward its target
  int bulletSpeed = 0;                // the time of a flight, whatever its length
  int bulletVanishType = 0;           // 2: flies on past the target, and off the screen
  int cycleTime = 0;                  // number of plays; 0 counts as 1
  int cycleType = 0;                  // 1: plays on until it arrives or is removed
  int dTime = 0;                      // delay before it is shown
  int delayTime = 0;                  // if above 0, the time from the start to the end callback
  int repeatCount = 0, interval = 0;  // further shots
};

namespace skillEffectsReader {

/// Null for ids without a row.
const SkillEffect* getSkillEffectsConfig(std::int64_t effectId);
const config::Table<SkillEffect>& all();

}  // namespace skillEffectsReader
