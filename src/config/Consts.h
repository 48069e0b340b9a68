// Constants of the game.
#pragma once

#include <map>
#include <string>
#include <vector>

struct Consts {
  static constexpr const char* FILE = "tables/consts.json";

  std::map<std::string, int> values;  // for `getConstValueByName`
  int commonSkillId = 0;              // the attack that everybody has
  int titleOpenLv = 0;
  std::vector<int> minGridCnt;  // cells by `EBagType`
  int cellTime = 0;             // seconds until the next free cell
  int repairCount = 0;          // coins for a point of durability
  int refineItem = 0;
  std::vector<int> refineCount, washCount;
  int maxFriends = 0, friendRefresh = 0;
  std::map<int, int> moneyItems;           // the item that stands for a kind of reward
  std::map<int, std::string> updateCodes;  // names of the reasons for a change in the bag
  std::vector<std::string> expEffect;      // update codes that show the experience effect
  std::vector<int> itemShowCodes;          // update codes whose gains are shown as cells
};

const Consts& consts();

namespace ConstConfig {

/// 0 for unknown names.
int getConstValueByName(const std::string& name);

}  // namespace ConstConfig
