/*
 * Lists the welfare rewards of one day, with a row for each tier. On entering and after every
 * activity message, refresh rebuilds the entries from the activity cache and hands them to the
 * tile list, whose rows display them through setState. A tap on a row either claims its tier or
 * opens the recharge window. The server's reply to a claim isn't handled here; the list changes
 * when the next activity message comes.
 */
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "app/modules/Activity/KaiFuSevenDay/SevenDayPages.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/RewardButton.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/command.h"

using langReader::getString;

namespace {

constexpr EActiveType WELFARE = EActiveType::EActiveTypeAccumulateForSevenDay;

// A snapshot of one tier. It holds values and no link to the activity, so it stays valid when the
// cache replaces that activity.
struct WelfareReward {
  int index = 0;  // from 1
  RewardState btnState = RewardState::inProgress;
  std::int64_t canGetTime = 0, getTime = 0;  // how often it can be claimed, and what is left of that
  std::vector<Reward> rewards;
  pv::Json condt;
  bool isInPlay = false;  // it can be claimed on its day alone

  bool operator==(const WelfareReward&) const = default;
  // Entries are matched by condt alone, so a tier is still the same entry after its state or
  // remaining count has changed, while == then reports a difference.
  friend bool isSameEntry(const WelfareReward& a, const WelfareReward& b) { return a.condt == b.condt; }
};

class WelfareRow : public Component {
 public:
  WelfareRow() : Component("0_UIEdit/seven_day_welfare_row.layout") {}

  void setState(const WelfareReward& value) {
    // Stored first, because condition and onTap read value_. The button must already exist, so
    // setUp has to run before this.
    value_ = value;
    ui.setText("condition", condition());
    ui.setChild("rewards", newItemRow(value.rewards,
                                      {.anchorPoint = PVUI::POINT_LEFT_CENTER, .scale = 0.86, .most = 4}));
    // Seen on another day, the tier still shows its text and rewards, but offers nothing to tap.
    button_->setVisible(value.isInPlay);
    const bool canClaim = value.btnState == RewardState::claimable;
    button_->setState(value.btnState, getString(canClaim ? 2071013 : 2071014));  // claim; go there
  }

 private:
  void setUp() override {
    // Made once; the handler looks at value_ at the time of the tap and so follows later calls of
    // setState.
    button_ = newRewardButton(
        {.width = 140, .height = 55, .onClick = [this] { onTap(); }, .isBlueInProgress = true});
    ui.setChild("button", button_);
  }
  std::string condition() const {
    // A condt that isn't a number counts as 0 and is thus treated like a reward without a recharge
    // condition.
    const double condt = ActivityJson::numberOf(value_.condt).value_or(0);
    if (condt <= 0) return getString(2071030);                   // for everybody
    const int textId = value_.getTime == 0 ? 2071029 : 2071036;  // used up; for that recharge
    // Both texts get the same arguments, so their placeholders must agree in order: number,
    // amount, allowed, left, allowed.
    return getString(textId, value_.index, condt, value_.canGetTime, value_.getTime, value_.canGetTime);
  }
  void onTap() const {
    if (value_.btnState == RewardState::claimable)
      claimReward(WELFARE, pv::Json().set("condt", value_.condt));
    else
      openModule(ModuleType::RECHARGE);
  }

  WelfareReward value_;
  std::shared_ptr<RewardButton> button_;
};

/// The rewards of the day's welfare activity.
class WelfareList : public Component {
 public:
  explicit WelfareList(int day) : day_(day) {}

 private:
  void setUp() override {
    setContentSize(SevenDayPages::SIZE);
    list_ = PVUI::newTileList<WelfareReward>(
        {.x = 4, .width = 721, .height = SevenDayPages::SIZE.height - 4, .colCount = 1, .itemTemplate = [] {
           return pv::make<WelfareRow>();
         }});
    addChild(list_);
  }
  void entered() override {
    listen(Proto::Command::EGateCommand::ECmdGateActiveMsg, &WelfareList::refresh);
    refresh();
  }
  void exited() override { cancelAll(); }

  void refresh() {
    // Starts empty, so the rows disappear when no running activity matches the day.
    std::vector<WelfareReward> rewards;  // none once the seven days are over
    for (const ActivityPtr& activity : Cache::activityCache().getActivityInfoByType(SevenDayPages::TYPE))
      if (!activity->isNotWork && activity->code == WELFARE &&
          activity->content["svn_day_which_day"] == pv::Json(day_))
        rewards = rewardsOf(*activity);
    list_->setDataProvider(rewards);
  }
  std::vector<WelfareReward> rewardsOf(const ActivityInfo& activity) const {
    const bool isInPlay = Contests::isCurDay(day_);
    std::vector<WelfareReward> rewards;
    for (const ActivityInfo::Tier& tier : activity.activityData) {
      const std::size_t index = rewards.size();
      // The allowance stands in a separate list that is matched by position. The loop must
      // therefore add an entry for every tier: skipping one would shift the allowances of those
      // after it.
      const std::int64_t allowed = activity.viewData()["data"].at(index)["totalNum"].toInteger();
      const std::int64_t used = Cache::activityCache().getHaveGetTime(activity.id, tier.condt);
      rewards.push_back({.index = static_cast<int>(index) + 1,
                         .btnState = rewardStateOf(activity.id, tier.condt),
                         .canGetTime = allowed,
                         .getTime = used < allowed ? allowed - std::max<std::int64_t>(used, 0) : 0,
                         .rewards = tier.reward,
                         .condt = tier.condt,
                         .isInPlay = isInPlay});
    }
    // Higher state values come first, and equal ones keep the order of the tiers. The index was
    // given before sorting, so a tier keeps its number wherever it lands. On other days, when the
    // buttons are hidden, the order of the activity remains.
    if (isInPlay) std::ranges::stable_sort(rewards, std::greater(), &WelfareReward::btnState);
    return rewards;
  }

  int day_;
  std::shared_ptr<PVUI::TileList<WelfareReward>> list_;
};

}  // namespace

pv::Node::Ptr SevenDayPages::newWelfare(int day) { return pv::make<WelfareList>(day); }
