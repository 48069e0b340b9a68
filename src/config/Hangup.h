// The hang-up, in which a role earns while it idles, and the tables of what it finds.
#pragma once

#include <map>
#include <vector>

#include "config/Drops.h"

struct HangupConfig {
  static constexpr const char* FILE = "tables/hangup.json";

  /// A multiple of the experience that can be bought for a time.
  struct SpeedUp {
    int rate = 1;
    int level = 0;               // needed to buy it
    std::vector<Cost> consumes;  // the price in ingots, then the price in items

    Cost ingotCost() const { return consumes.empty() ? Cost{} : consumes[0]; }
    Cost itemCost() const { return consumes.size() < 2 ? Cost{} : consumes[1]; }
  };
  /// Floors of a dungeon that share their drops.
  struct Tier {
    std::vector<int> floor;  // the first and the last
    int scriptdropId = 0;

    int firstFloor() const { return floor.empty() ? 0 : floor.front(); }
    int lastFloor() const { return floor.empty() ? 0 : floor.back(); }
  };

  /// Options count from 1. Null for one that is not configured.
  const SpeedUp* findSpeedUp(int option) const;
  /// Empty for a dungeon in which nobody can idle.
  const std::vector<Tier>& tiersOf(int fubenId) const;

  std::vector<SpeedUp> speedUpRateInfo;
  std::map<int, std::vector<Tier>> outlineHangupInfo;  // by dungeon
  /// What a boss floor adds to the experience, silver and study points of a minute: the first, and later
  /// ones.
  std::vector<int> firstPassBossFloor, nextPassBossFloor;
};

const HangupConfig& hangupconfig();
