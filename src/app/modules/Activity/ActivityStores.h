// What single special activities need beside their configuration and progress. Most of it is pushed. The
// names are those of the messages that fill them.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "app/modules/Activity/ActivityInfo.h"
#include "schema/remote/gamemsgex.h"

/// The tiers of the group buy of first recharges, each open once enough players have recharged.
struct FirstChargeGroup {
  struct Offer {
    std::int64_t condt = 0;  // the player's own recharge
    std::vector<Reward> reward;
    bool hadGet = false;
    bool operator==(const Offer&) const = default;
  };
  struct Tier {
    std::int64_t num = 0;  // of players
    std::vector<Offer> rewards;
    bool reddot = false;
  };
  std::int64_t activityId = 0;  // 0: there is none
  std::vector<Tier> content;
  std::int64_t num = 0, cost = 0;  // players by now, and the player's own recharge
  bool hasProgress = false;        // before that nothing is known to be claimed

  /// `progress` is the last known, and null before the first.
  void setFirstChargeGroupData(std::int64_t id, const pv::Json& tiers, const pv::Json& progress);
  void setMsgInfo(const pv::Json& progress);
  /// Whether some tier has a reward to claim.
  bool updateRedDotFirstChargeGroup();

 private:
  void markClaimed(const pv::Json& hadGet);
};

/// The toplist of an activity about recharging or spending.
struct RACToplist {
  struct Row {
    Proto::Public::SEntityId id;
    std::string name;
    std::int64_t value = 0;
    int rank = 0;
    bool isPlayer = false;
  };
  std::vector<Row> rows;
  Row mine;
};

struct ActivityStores {
  using SKillBossInfo = Proto::Game::SKillBossInfo;

  /// The activities of the seven days, by day and code.
  std::map<int, std::map<EActiveType, ActivityPtr>> sevenDayInfo;
  /// The codes of each day's activities; empty until the server has sent them.
  std::map<int, std::vector<int>> sevenCodeMap;

  std::set<int> ferrisWheelCode;       // the item codes of its prizes
  bool ferrisWheelCheck = false;       // skips its animation
  std::vector<int> ferrisWheelPrizes;  // what it has won while its page was left

  std::vector<Proto::Game::STimeLimitBuyInfo> seckillInfo;  // by slot of the flash sale
  std::set<std::size_t> seckillFlag;                        // the slots that the player has seen

  std::map<int, SKillBossInfo> sendFlowerList, recFlowerList;  // by rank
  std::map<EActiveType, int> myFlowerData;

  bool luckyGoInfo = false;                                              // skips the turning of its wheel
  int luckyStarDiamond = 0, luckyStarExCredit = 0, goldWashDiamond = 0;  // the pools
  std::optional<std::int64_t> luckyStarExCost;                           // of a draw, in credit
  std::vector<Proto::Game::SLuckyStarRecord> luckyStarRecord;
  std::vector<Proto::Game::SLuckyStarExRecord> luckyStarExRecord;
  std::optional<Proto::Game::SLuckyDrawInfo> luckyDrawData;

  std::map<int, RACToplist> RACToplistData;  // by activity code
  std::optional<Proto::Game::SSeqKillBossInfo> bossRankData;
  std::optional<int> bossAttackInfo;  // 0 while raid bosses live, 1 once all are killed

  FirstChargeGroup firstChargeGroupData;

  /// The flowers that players have sent or received; the message also has the player's own count.
  void setFlowerList(EActiveType code, const Proto::Game::SSeqKillBossInfo& message);
  void setRACToplistData(const Proto::Game::SSeqRACToplistData& message);
};
