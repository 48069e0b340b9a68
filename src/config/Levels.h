// The experience that each level needs.
#pragma once

#include <cstdint>

namespace levelupexps {

/// The experience from the level before to this one; 0 beyond the last level.
std::int64_t get(int level);
int size();

}  // namespace levelupexps

namespace WorldLevelConfig {

/// The bonus in percent for a player that far below the world's level.
int getExpByLevelDistance(int distance);

}  // namespace WorldLevelConfig
