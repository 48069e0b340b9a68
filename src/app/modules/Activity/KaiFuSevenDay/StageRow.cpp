/*
 * Turns a contest tier into display data and shows it as a row. progressTo compares the player's
 * ranking entry with the tier, stageRewardOf adds texts, rewards and button state, and StageRow
 * draws the result. A tap claims the reward or calls the function supplied by the owner of the
 * row.
 */
#include "app/modules/Activity/KaiFuSevenDay/StageRow.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Rank/RankCache.h"

using langReader::getString;

namespace {

constexpr int MOST_REWARDS = 5;

}  // namespace

// A player without an entry is measured with a default RankEntry.
StageProgress progressTo(const ActivityInfo::Tier& tier, const Contest& contest) {
  const RankList* list = Cache::rankCache().getRandDataByKey(contest.ranking());
  const RankEntry mine = list && list->mine ? *list->mine : RankEntry();
  const std::int64_t condt = tier.condt.toInteger();
  // In this branch condt is an amount of power, compared with valueTwo; below it is a packed
  // stage, compared with valueOne.
  if (contest.ranking() == RankKind::RANK_POWER || tier.use_lv == 1) {
    const bool isPower = contest.ranking() == RankKind::RANK_POWER;
    // A contest that is itself about power needs no further word after its name.
    return {.kind = contest.name() + (isPower ? "" : getString(2071057)),  // power
            .current = std::to_string(mine.valueTwo),
            .target = std::to_string(condt),
            .isReached = mine.valueTwo >= condt};
  }
  return {.kind = contest.name(),
          .current = list && list->mine ? Contests::stageText(mine.valueOne) : "0",
          .target = getString(2071056, condt / 100, condt % 100),  // stage %s, star %s
          .isReached = mine.valueOne >= condt};
}

StageReward stageRewardOf(const ActivityInfo::Tier& tier, const ActivityInfo& stages,
                          const Contest& contest) {
  // The button follows this state, not progress.isReached; the progress supplies only the text.
  const RewardState state = rewardStateOf(stages.id, tier.condt);
  const StageProgress progress = progressTo(tier, contest);
  // %s: now %s, goal %s
  return {.desc = getString(2071059, progress.kind, progress.current, progress.target),
          .caption = getString(state == RewardState::claimable ? 2071013 : 2071014),  // claim; go there
          .btnState = state,
          .rewards = tier.reward,
          .opCode = stages.code,
          .condt = tier.condt};
}

void StageRow::setUp() {
  // Measured before the resize, since afterwards the difference would be 0. A layout 650 wide in a
  // row of 700 moves the button 50 to the right, keeping its distance from the right edge.
  const double moved = width_ - getContentSize().width;
  setContentSize({width_, HEIGHT});
  ui.get("back")->setContentSize({width_, ui.get("back")->getContentSize().height});
  ui.get("button")->setPosition(ui.get("button")->getPosition() + pv::Point{moved, 0});
  button_ =
      newRewardButton({.width = 140, .height = 55, .onClick = [this] { onTap(); }, .isBlueInProgress = true});
  ui.setChild("button", button_);
}

void StageRow::setState(const StageReward& value) {
  // Stores the new value and compares the old one with it, so an unchanged row isn't rebuilt. A
  // first value equal to a default StageReward is skipped too.
  if (std::exchange(value_, value) == value) return;
  ui.setText("desc", value.desc);
  ui.setChild(
      "rewards",
      newItemRow(value.rewards,
                 {.anchorPoint = PVUI::POINT_LEFT_CENTER, .scale = 0.86, .gap = 4, .most = MOST_REWARDS}));
  button_->setState(value.btnState, value.caption);
}

void StageRow::onTap() const {
  if (value_.btnState == RewardState::claimable)
    claimReward(value_.opCode, pv::Json().set("condt", value_.condt));
  else
    onGo_();
}
