// What the player sees while the game loads.
#pragma once

#include <string>

namespace GameTipsConfig {

std::string getRandomTip();
/// The tip after the previous one; wraps around.
std::string getNextTip();

}  // namespace GameTipsConfig

namespace AgentResConfig {

struct Picture {
  std::string src;
  double offsetX = 0, offsetY = 0;
};
const Picture& getLoadingBackground();
/// The game's name as a picture.
const std::string& getLogo();

}  // namespace AgentResConfig

namespace t_download_reward {

/// The gift bag for downloading package `id` + 1; 0 without one.
int itemCode(int id);

}  // namespace t_download_reward
