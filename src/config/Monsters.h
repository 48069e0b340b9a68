// Monsters, bosses and gatherables.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct MonsterRow {
  static constexpr const char* FILE = "tables/monsters.json";

  int id = 0;
  std::string name;
  int level = 0;
  int entityType = 0;  // `EEntityType`
  int modelId = 0;
  int modelScale = 100;  // percent
  bool hasShadow = false;
  bool boss = false;
  int typeExtend = 0;  // the kind of boss; 2 is a field boss
  int showType = 0;
  int bloodNum = 0;  // layers of its life bar
  int avatarId = 0;
  int avatarScale = 100;  // percent
  int attackModel = 0;
  int dropId = 0;

  // Only the server reads these.
  int hp = 0, attack = 0;
  int attackSpeed = 0;  // gauge points a tenth of a second, of 10000
  std::vector<int> skills;
  int lifeShare = 100;  // when it spars: the percent of the life of all who face it
};

namespace monstersReader {

/// Null for an id without a row.
const MonsterRow* getMonstersConfig(std::int64_t id);

}  // namespace monstersReader
