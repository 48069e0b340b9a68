// All activities that the server runs for the player, with the player's progress in each. The cache also
// decides which of them are marked as needing attention.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "app/modules/Activity/ActivityStores.h"

class ActivityCache : public ActivityStores {
 public:
  /// Whether a look-up leaves out the activities that are above the player's level, and so not shown.
  enum Level { shown, ignoreLevel };

  // Look-ups. An activity that the server replaces lives on as long as a caller keeps it.

  using Groups = std::map<std::string, std::vector<ActivityPtr>, std::less<>>;
  /// All activities, by their type and in the order of their tabs.
  const Groups& getActivityInfo() const { return groups_; }
  std::vector<ActivityPtr> getActivityInfoByType(std::string_view type, Level level = shown) const;
  /// Null if there is no such activity.
  ActivityPtr getActivityById(std::int64_t id, Level level = shown) const;
  ActivityPtr getActivityByCode(EActiveType code, Level level = shown) const;
  std::string getActivityTitleByType(std::string_view type) const;
  /// Whether the type has a shown activity that is not finished.
  bool canShowWindow(std::string_view type) const;
  std::string getWebpayUrl() const;
  /// The key of the red dot on the activity's tab; empty if the activity is not shown.
  std::string getRedDotKeyById(std::int64_t id) const;

  // Updates, by the controller.

  void setActivityData(const Proto::Public::SActiveListToClient& message);
  /// Replaces the activity of the same id, but keeps its progress. A record that can't be read is dropped.
  void addActivity(const Proto::Public::SActiveToClient& record);
  enum Removal { entirely, onlyDeleteIcon };
  /// `onlyDeleteIcon` keeps the activity, as finished.
  void deleteActivityById(std::int64_t id, Removal removal = entirely);
  void setActivityMsg(const Proto::Public::SActiveMsg& message);
  void updateCollectProgress(const Proto::Game::SCollectWordProgress& message);
  /// After a turn on the chest grid: the openings used so far. The grid itself stays.
  void updateTreasureHuntData(std::int64_t id, std::int64_t freeTime, std::int64_t goldTime);
  void setSevenDayInfo(const std::vector<Proto::Game::SActiveInfo>& infos);
  /// Sets one key of the progress, which is created if need be.
  void setProgress(std::int64_t id, std::string_view key, pv::Json value);

  // The progress. `condt` is compared with its type: 100 is not "100".

  /// The progress of an activity; null without one.
  const pv::Json& getActivityMsgById(std::int64_t id) const;
  bool isActivityCanGet(std::int64_t id) const;
  bool isActivityTypeCanGet(std::string_view type) const;
  bool isRewardCanGet(std::int64_t id, const pv::Json& condt) const;
  bool isRewardHasGet(std::int64_t id, const pv::Json& condt) const;
  /// Whether a reward was claimed in an earlier cycle.
  bool isUp_get_rwards(std::int64_t id, const pv::Json& condt) const;
  /// How often a reward was claimed.
  std::int64_t getHaveGetTime(std::int64_t id, const pv::Json& condt) const;

  struct TreasureNum {
    std::int64_t drawNum = 0;
    std::optional<std::int64_t> totalNum = {};
  };
  TreasureNum getTreaSureNum(std::int64_t id) const;
  std::int64_t getCollectProgressByType(std::int64_t id, int type) const;
  /// The state of a reward: 2 is claimed, 3 is not yet claimed.
  int getCollectStateByType(std::int64_t id, int type) const;
  struct DailyRecharge {
    std::int64_t cost = 0, num = 0, data = 0;
  };
  DailyRecharge getDailyRecharge(std::int64_t id) const;
  /// The amount by kind of goal and level.
  std::map<int, std::map<int, std::int64_t>> getGoalPriceData(std::int64_t id) const;
  /// The drawn number: its hundreds, tens and ones.
  std::array<std::int64_t, 3> getLuckyGoNum(std::int64_t id) const;
  bool isLuckyGoHadGot(std::int64_t id) const;
  bool isLuckyGoCanGet(std::int64_t id) const;
  bool isLuckyGoCanGetOrTurn(std::int64_t id) const;

  // Prompts

  /// Renews the prompt that stands for the activity, if the player's level shows it.
  void updatePrompt(const ActivityInfo& activity) const;
  void addPromptTipByItem(const ActivityInfo& activity) const;
  void removePromptTipByItem(const ActivityInfo& activity) const;
  /// The continuous and the daily recharge share one page and one prompt.
  void checkContinueCanGet() const;
  struct SeckillSlot {
    std::int64_t startTime = 0, endTime = 0;
  };
  /// The slots of the flash sale, and the running one, counted from 0. Before the first there is none.
  static std::vector<SeckillSlot> getSeckillSlots(const ActivityInfo& activity);
  static std::optional<std::size_t> getCurrentSeckillSlot(const std::vector<SeckillSlot>& slots);
  /// `isFromSecKill`: the sale's page is open, so its slot has been seen.
  void checkSecKillRedDot(bool isFromSecKill = false);
  /// How often the wheel of the lucky diamond can still be spun for that many activity points.
  static std::int64_t getLuckyDiamondSpins(const ActivityInfo& activity, double points);
  /// Renews the prompt of the lucky diamond after a change of the daily activity points.
  void updateLuckyGo();

  // While one of these draws is running, the tips about its money wait.
  bool drawActionRunning = false, rebateActionRunning = false;

  /// Takes back all icons and prompts, then clears. The server sends its activities anew at each entry, and
  /// never tells what has ended since the last.
  void removeAll();
  /// Forgets all activities, but keeps the two flags above.
  void clear();

 private:
  void applyProgressRule(ActivityInfo& activity);
  void hideIfFinished(const ActivityInfo& activity);

  Groups groups_;
};

namespace Cache {
ActivityCache& activityCache();
}
