/*
 * Shows one contest: a banner with the player's stage and a progress bar, and below it the list of
 * rewards. `setUp` builds the parts with empty values, and `update` fills them on entering and at
 * each progress message. `rewards` gathers the entries from the cache, and `update` takes both the
 * list and the next goal from that one result, so the two agree. A `day` of 0 in the parameters
 * stands for use outside the seven days, and changes which entries appear.
 */
#include "app/modules/Activity/ActivityLevel/UpgradePanel.h"

#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/ProgressBars.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "schema/remote/command.h"

using ActivityComs::picture;
using langReader::getString;

namespace {

constexpr double BANNER_HEIGHT = 130;

}  // namespace

void UpgradePanel::setUp() {
  const double listHeight = params_.listHeight;
  // Only the list varies in height. Taking off the default and adding the given height keeps the
  // part above it the same: a list 100 taller makes the panel 100 taller.
  setContentSize({SIZE.width, SIZE.height - UpgradePanelParams().listHeight + listHeight});
  const auto banner = PVUI::newImage({.x = 4,
                                      .y = listHeight + 8,
                                      .width = 723,
                                      .height = BANNER_HEIGHT,
                                      .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                      .style = {.src = picture("desc1")}});
  ActivityComs::keepProportions(*banner);
  addChild(banner);
  const auto head = PVUI::newImage({.x = 60, .y = BANNER_HEIGHT / 2, .style = {.src = picture("head")}});
  const pv::Size frame = head->getContentSize();
  // The kind must belong to a contest, as the result of `ofKind` is used directly.
  head->addChild(PVUI::newSprite(
      {.x = frame.width / 2, .y = frame.height / 2, .src = Contests::ofKind(params_.kind)->icon()}));
  banner->addChild(head);
  caption_ = PVUI::newBMFontLabel({.x = 120,
                                   .y = BANNER_HEIGHT - 26,
                                   .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                   .style = {.font = UIPublic::artFont("active_text1")}});
  banner->addChild(caption_);
  stage_ = PVUI::newRichText({.x = 120,
                              .y = BANNER_HEIGHT - 46,
                              .text = getString(2071015, 0, 0),  // now: stage %s, star %s
                              .style = {.size = 22, .outline = 2}});
  banner->addChild(stage_);
  // Ignores the numbers that the bar passes and reads the members, so `value_` and `target_` must
  // be set before the labels are updated.
  const auto text = [this](double, double) { return getString(2071017, value_, target_); };  // %s of %s
  bar_ = UIPublic::newProgressBar6(
      {.x = 410, .y = 28, .width = 580, .style = {.label = {.size = 20}}, .labelFormater = text});
  banner->addChild(bar_);

  list_ = PVUI::newTileList<ContestReward>(
      {.x = 4, .width = 722, .height = listHeight, .colCount = 1, .itemTemplate = [] {
         return pv::make<ContestRow>();
       }});
  addChild(list_);
  allDone_ = PVUI::newLabel({.x = SIZE.width / 2,
                             .y = listHeight / 2,
                             .anchorPoint = PVUI::POINT_CENTER,
                             .text = getString(2071065),  // all rewards are taken
                             .style = {.size = 26, .outline = 2}});
  // Hidden until `update` has found that there is nothing left to list.
  allDone_->setVisible(false);
  addChild(allDone_);
}

void UpgradePanel::entered() {
  listen(Proto::Command::EGateCommand::ECmdGateActiveMsg, &UpgradePanel::update);
  // Fills the panel at once, also with progress that came while it was not listening.
  update();
}

void UpgradePanel::exited() { cancelAll(); }

/// The rewards in the order of the list. While they can be claimed, claimable ones come first and claimed
/// ones last. Outside the seven days, those that an earlier cycle has claimed are left out.
std::vector<ContestReward> UpgradePanel::rewards() const {
  const ActivityCache& cache = Cache::activityCache();
  // Without a day the rewards count as in play; with one, only on that day.
  const bool isInPlay = params_.day == 0 || Contests::isCurDay(params_.day);
  std::vector<ContestReward> rewards;
  for (const ActivityPtr& activity : cache.getActivityInfoByType(params_.activityType)) {
    // Several activities can share the window key, so those of other contests are passed over.
    if (activity->code != Contests::ofKind(params_.kind)->code) continue;
    // On a page of the seven days, an activity that is finished for this player adds no entries.
    if (params_.day > 0 && activity->isNotWork) continue;
    int index = 0;
    for (const ActivityInfo::Tier& tier : activity->activityData) {
      // Counted before anything is left out, so a tier keeps its number: if the first is hidden,
      // the next is still 2.
      ++index;
      const RewardState state = rewardStateOf(activity->id, tier.condt);
      if (params_.day == 0 && state == RewardState::inProgress &&
          cache.isUp_get_rwards(activity->id, tier.condt))
        continue;
      // 305 splits into level 3 and star 5.
      const int condt = ActivityJson::intOf(tier.condt);
      rewards.push_back({.kind = params_.kind,
                         .index = index,
                         .btnState = state,
                         .level = condt / 100,
                         .star = condt % 100,
                         .rewards = tier.reward,
                         .code = activity->code,
                         .condt = tier.condt,
                         .isInPlay = isInPlay});
    }
  }
  // Sorts by state from the highest value down. The sort is stable, so entries of equal state stay
  // in the order of their tiers.
  if (isInPlay) std::ranges::stable_sort(rewards, std::greater(), &ContestReward::btnState);
  return rewards;
}

void UpgradePanel::update() {
  const auto entries = rewards();
  // The goal is the first entry still in progress. One with a `condt` of 0 asks for nothing and
  // cannot be a goal.
  const auto isNext = [](const ContestReward& each) {
    return each.btnState == RewardState::inProgress && each.condt != pv::Json(0);
  };
  const auto next = std::ranges::find_if(entries, isNext);
  // Ten stars make a stage on the bar: level 3 with star 5 is 35. It is 0 if no goal is left.
  target_ = next == entries.end() ? 0 : next->level * 10 + next->star;
  // With a day given, an empty list stays without this text.
  allDone_->setVisible(entries.empty() && params_.day == 0);
  list_->setDataProvider(entries);

  const auto [stage, star, exp, maxExp] = Contests::getStageStarExp(params_.kind);
  // Uses the same scale as the target: stage 2 with star 7 is 27, shown against 35.
  value_ = stage * 10 + star;
  stage_->setText(getString(2071015, stage, star));  // now: stage %s, star %s
  bar_->refresh(value_, target_);
  // Comes last of the bar's steps, when both numbers that the label prints are new.
  bar_->updateLabels();
  caption_->setText(getString(2071035, Contests::ofKind(params_.kind)->name()));  // gifts for raising %s
}
