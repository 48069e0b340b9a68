// What the bosses of a raid carry.
#pragma once

#include <string>

#include "config/GiftBags.h"

struct BossDrop {
  static constexpr const char* FILE = "tables/bossDrops.json";

  int id = 0;
  std::string dropStr;  // "x,amount,item" joined by "#"; the first number has no meaning for the client
};

namespace T_boss_drop {

/// Null for an id without a row.
const BossDrop* getInfoByCode(int id);
std::vector<Reward> itemsOf(const BossDrop& drop);

}  // namespace T_boss_drop
