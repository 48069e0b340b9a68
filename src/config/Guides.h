// The tutorial's guides: what starts each, and its steps.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// Places are points of a screen of 750 × 1334, from its lower left corner.
struct GuideStep {
  double delay = 0;   // seconds before it is shown; only that of the first step counts
  int isPop = 0;      // 1: all windows are closed before it is shown
  int guideType = 0;  // `GAME_GUIDE_TYPE`
  double posX = 0, posY = 0, width = 0, height = 0;  // the hole, by its centre
  int item = 0;                                      // above 0: the hole lies over that item of the bag
  int skip = 0;                                      // 1: the guide may be skipped here
  double lastTime = 0;                               // above 0: it ends by itself after that many seconds
  int endClose = 0;                                  // 1: the touch that ends it closes all windows
  std::string word = {};                             // markup; lines break only where it says so
  double wordX = 0, wordY = 0;                       // the centre of the bubble
  int direction = 0;                                 // 1: the figure stands right of the bubble
  int model = 0;
  std::string sound = {};  // a key of `sounds.json`
};

struct GuideRow {
  static constexpr const char* FILE = "tables/guides.json";

  struct Condition {
    int type = 0;           // `GAME_GUIDE_TRIGGER_TYPE`
    std::int64_t id = 0;    // the level, item, quest, companion, skill or NPC
    std::string view = {};  // the column `id` of a condition that waits for a view: its `UIMap` key
  };

  int id = 0;
  std::vector<Condition> cond;
  std::vector<GuideStep> steps;
};

namespace guideConfig {

/// All guides by ascending id, the order in which they are tried.
std::vector<const GuideRow*> getGuides();

}  // namespace guideConfig
