// The player's estate: its buildings and their slots, and the missions on which knights are sent.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "config/Cost.h"
#include "config/Table.h"

struct KnightRow;

struct BuildingRow {
  static constexpr const char* FILE = "tables/buildings.json";
  static constexpr int CATEGORIES = 4;

  /// One of the two shops of the grocery.
  struct Shop {
    struct Goods {
      int moneyCount = 0;  // the price
      int giveCount = 1;   // how many one gets for it
    };
    int refreshCount = 0;
    std::vector<Cost> refreshConsume;  // of the first, second … refresh
    std::map<int, Goods> items;        // by item

    /// The price of the next refresh after `count` of them; null when there is none left.
    const Cost* refreshPrice(int count) const;
  };
  struct SmithyItem {
    int levelLimit = 0;
    std::vector<Cost> consume;
    bool operator==(const SmithyItem&) const = default;
  };
  /// What the building makes. Only the server reads it.
  struct Produce {
    int itemId = 0;    // 0: nothing
    int seconds = 60;  // for one piece a level
    int most = 0;      // pieces a level, then the store is full
  };

  int id = 0;    // `EVILLAHOUSETYPE`
  int type = 1;  // the page of the build list, from 1 to 4
  std::string name;
  int modelId = 0;
  int scale = 100;  // percent, on the map
  int hobby = 0;    // the speciality that a resident needs
  /// What an upgrade costs, by price slot. The second slot counts only if its entry holds two costs.
  std::vector<std::vector<Cost>> levelUpConsumes;
  std::vector<int> levelDuration;  // seconds of the work on each level, from 1; as many as there are levels
  int openLimit = 0;               // the level of the lobby that an upgrade requires
  std::string desc, addDesc, enterDesc;
  std::vector<int> enterCount;                  // by level, from 1
  std::vector<std::vector<int>> maxBuildCount;  // of the lobby: for each of its levels, by category
  Shop copper, gold;                            // of the grocery
  std::map<int, SmithyItem> items;              // of the smithy
  Produce produce;

  int maxLevel() const { return static_cast<int>(levelDuration.size()); }
  /// How long the work on a building of that level takes. Construction takes as long as the first upgrade.
  int secondsAt(int level) const;
  /// How many may live in a building of that level; 0 for a level without an entry.
  int enterCountAt(int level) const;
  /// What an upgrade costs, as the upgrade window shows it: at most two.
  std::vector<Cost> upgradePrice() const;
};

struct EstateConfig {
  static constexpr const char* FILE = "tables/estate.json";

  /// The slot's tile on the map of the estate.
  struct Slot {
    int slotPosX = 0, slotPosY = 0;
  };
  /// How the level of a knight changes its share of a mission's success.
  struct LevelParam {
    double f1 = 1, f2 = 0, f3 = 0, f4 = 0;
  };
  struct Target {
    int targetIcon = 0;
    std::string targetName;
    std::vector<int> craftNeeded;  // skills
  };
  struct Mission {
    int id = 0;
    std::string missionName;
    int missionLvl = 1;
    int missionType = 1;     // from 1 to 5, for the icon
    int missionTime = 0;     // seconds
    int missionBaseSuc = 0;  // hundredths of a percent
    int missionPeople = 1;
    int missionSource = 0;  // the bound ingots that it costs
    int awardEXPKnight = 0;
    std::vector<int> craftsNeeded;  // skills
    std::vector<Target> targets;
    std::vector<Cost> awards;
  };
  struct Craft {
    int id = 0;
    std::string craftName, craftDes;
    double craftAction = 0;  // added to the chance of success, as a share of what the skills bring
    int icon = 0;

    /// Whether it has no effect on the success, but adds to the reward.
    bool bringsMore() const { return craftAction >= 1000; }
  };

  std::map<int, Slot> slotsConfig;
  LevelParam levelParam;
  int count = 1;  // ingots for each started minute of a speed-up
  std::vector<Mission> missions;
  std::vector<Craft> crafts;

  /// What it costs to finish a work that would take that many more seconds.
  std::int64_t speedUpPrice(std::int64_t secondsLeft) const;
  /// What a knight of that level, with that friendliness, adds to a mission's chance of success, in percent.
  std::int64_t chanceOf(const Mission& mission, const KnightRow& knight, int level,
                        std::int64_t friendly) const;
};

namespace villaconfig {
inline constexpr int MAP_ID = 2000;
/// The lobby stands here, and is drawn with a model of its own.
inline constexpr int LOBBY_SLOT = 1, LOBBY_MODEL = 6002;

const EstateConfig& get();
/// Null for a slot that does not exist.
const EstateConfig::Slot* findSlot(int slotId);

/// All buildings, by their kind.
const config::Table<BuildingRow>& buildings();
/// Null for a kind that cannot be built.
const BuildingRow* findBuilding(std::int64_t kind);
}  // namespace villaconfig

namespace missionsReader {
/// Null for unknown ids.
const EstateConfig::Mission* getMissionsConfig(std::int64_t id);
}  // namespace missionsReader

namespace villaCraftsReader {
/// Null for unknown ids.
const EstateConfig::Craft* getCraftsConfig(std::int64_t id);
}  // namespace villaCraftsReader
