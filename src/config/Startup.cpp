/*
 * Serves the loading screen from one startup record: tips, background, logo and download gifts.
 * The tip functions share State::last, so getNextTip goes on from whichever tip was given before,
 * random or not.
 */
#include "config/Startup.h"

#include <random>

#include "config/Table.h"

namespace AgentResConfig {

static void readFields(config::Fields& field, Picture& picture) {
  field("src", picture.src);
  field("offsetX", picture.offsetX);
  field("offsetY", picture.offsetY);
}

}  // namespace AgentResConfig

namespace {

struct Reward {
  int id = 0, itemCode = 0;
};

struct Startup {
  static constexpr const char* FILE = "tables/startup.json";
  std::vector<std::string> tips;
  AgentResConfig::Picture loading;
  std::string logo;
  std::vector<Reward> downloads;
};

void readFields(config::Fields& field, Reward& reward) {
  field("id", reward.id);
  field("itemCode", reward.itemCode);
}

void readFields(config::Fields& field, Startup& startup) {
  field("tips", startup.tips);
  field("loading", startup.loading);
  field("logo", startup.logo);
  field("downloads", startup.downloads);
}

const Startup& startup() { return config::record<Startup>(); }

struct State {
  std::minstd_rand chance{std::random_device{}()};
  // Starts at 0, so a getNextTip with no tip before it gives index 1 if there are two or more
  // tips.
  std::size_t last = 0;
};

// Stores the reduced number, so counting on wraps: with five tips, number 5 gives index 0. The
// empty list returns first because a remainder by zero is undefined.
std::string tip(std::size_t number) {
  if (startup().tips.empty()) return {};
  auto& last = pv::moduleState<State>().last;
  last = number % startup().tips.size();
  return startup().tips[last];
}

}  // namespace

std::string GameTipsConfig::getRandomTip() { return tip(pv::moduleState<State>().chance()); }
std::string GameTipsConfig::getNextTip() { return tip(pv::moduleState<State>().last + 1); }

const AgentResConfig::Picture& AgentResConfig::getLoadingBackground() { return startup().loading; }
const std::string& AgentResConfig::getLogo() { return startup().logo; }

int t_download_reward::itemCode(int id) {
  for (const Reward& reward : startup().downloads)
    if (reward.id == id) return reward.itemCode;
  return 0;
}
