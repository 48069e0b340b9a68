#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "config/Estate.h"
#include "schema/binary/villa.h"

struct Knight;

/// A building other than the lobby. There is at most one of each kind.
struct VillaBuilding {
  int buildType = 0;  // `EVILLAHOUSETYPE`
  int level = 0;      // 0 while it is being built
  int slotId = 0;
  std::int64_t upTime = 0;  // the end of its construction or upgrade, short time; 0: none
  int knightId = 0;         // the resident; 0: none
};

struct VillaGrocery {
  int count = 0;                 // refreshes made
  std::int64_t refreshTime = 0;  // when the goods change, short time
  int type = 0;                  // the shop: 1 for coins, 2 for ingots
  std::vector<int> item;
};

struct VillaQuest {
  std::int64_t finishTime = 0;  // short time
  int sortId = 0;               // names the quest among those of the player
  int tid = 0;                  // the mission
  std::vector<int> dispatchList;

  friend bool isSameEntry(const VillaQuest& a, const VillaQuest& b) {
    return a.sortId == b.sortId && a.tid == b.tid;
  }
};

/// The estate as the server last reported it, and what follows from it. Only the controller writes it.
class VillaCache {
 public:
  void setVillaLobbyData(int level, std::int64_t upTime);
  /// Replaces all buildings. What a kind has made stays if the report does not list that kind.
  void setOtherVillaData(const std::vector<Protos::CommVillageBuildData>& records);
  /// Updates or appends one building, but not what it has made.
  void upDataVillaData(const Protos::CommVillageBuildData& record);
  void setStageKnightData(std::vector<Protos::CommVillaBuildKnightData> records);
  void setVillaGroceryData(const Protos::ServerRepGroceryItemsInfo& reply);
  void setVillaQuestData(const std::vector<Protos::CommVillageTaskInfo>& records);
  /// Updates known quests and appends new ones.
  void updataQuestData(const std::vector<Protos::CommVillageTaskInfo>& records);
  void removeQuestData(std::int64_t sortId);

  // The buildings

  struct Lobby {
    int level = 0;            // 0 until it is reported
    std::int64_t upTime = 0;  // the end of its upgrade, short time; 0: none
  };
  const Lobby& getVillaLobbyData() const { return lobby_; }
  const std::vector<VillaBuilding>& getOtherVillaData() const { return buildings_; }
  /// What waits to be collected, by kind of building.
  const std::map<int, std::vector<Protos::CommVillaProductData>>& getProductData() const { return produce_; }
  const std::vector<Protos::CommVillaBuildKnightData>& getStageKnightData() const { return stageKnights_; }

  /// Null when no building of that kind stands, nor is being built.
  const VillaBuilding* findBuilding(int kind) const;
  std::optional<int> getSlotByBuildId(int kind) const;
  std::optional<int> getBuildIdBySlot(int slot) const;
  /// 0 when there is none.
  int getVillLevelByBuildId(int kind) const;
  /// 0 when nobody lives there.
  int getBuildKnightId(int kind) const;
  static int getVillBuildHobby(int kind);

  /// The most buildings of each category; null for a level without an entry.
  const std::vector<int>* getBuildNum() const;
  int getBuildCount(int category) const;
  static int getLobbyMaxLevel();

  /// The ends of all constructions and upgrades, in short time.
  std::vector<std::int64_t> getWorkEnds() const;

  // The knights

  bool getIsRuZhuKnight(std::int64_t knightId) const;
  bool getIsQuestState(std::int64_t knightId) const;
  /// Whether the knight's quest still goes on.
  bool isAway(std::int64_t knightId) const;
  /// How many may work in the estate, and how many do.
  int getCurVillaHeroNum() const;
  int getQuestKnightNum() const;
  /// The recruited knights without a task, in the order of the knight list. The pointers last until the next
  /// message.
  std::vector<const Knight*> getQuestKnightData() const;
  /// A knight, busy or not; null for one whom the player has not met.
  static const Knight* getQuestKnightData(std::int64_t knightId);
  std::vector<const Knight*> getSettledKnightList(int hobby) const;

  // Quests, grocery and smithy

  /// The quests that can be taken, or those with knights on them.
  enum class QuestTab { open = 1, taken };
  std::vector<VillaQuest> getVillaQuestData(QuestTab tab) const;
  /// The knight's share of the quest's chance of success, in percent.
  static std::int64_t getKnightSucceed(std::int64_t knightId, const VillaQuest& quest);
  /// The picture of a kind of quest.
  static std::string getQusetItem(int iconId);

  const VillaGrocery& getVillaGroceryData() const { return grocery_; }
  /// A shop of the grocery: 1 for coins, 2 for ingots. Null for any other.
  static const BuildingRow::Shop* getGroceryData(int shop);
  /// The price of the next refresh after `count` of them; null when there is none left.
  static const Cost* getGroceryUpDataConsume(int count, int shop);
  /// What a smithy of that level can make, by item.
  static std::map<int, BuildingRow::SmithyItem> getSmithyItemList(int level);

 private:
  Lobby lobby_;
  std::vector<VillaBuilding> buildings_;
  std::map<int, std::vector<Protos::CommVillaProductData>> produce_;
  std::vector<Protos::CommVillaBuildKnightData> stageKnights_;
  VillaGrocery grocery_;
  std::vector<VillaQuest> quests_;
};

namespace Cache {
VillaCache& villaCache();
}
