/*
 * Shows one stage of a contest as a row with its condition, its rewards and a button. `build`
 * creates a fixed set of widgets once, and `setState` refills them, so it must run after `build`.
 * The row keeps the last state because a tap acts on it.
 */
#include "app/modules/Activity/KaiFuSevenDay/ContestRow.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

using ActivityComs::picture;
using langReader::getString;

void ContestRow::build() {
  setContentSize(SIZE);
  addChild(PVUI::newImage({.width = SIZE.width,
                           .height = SIZE.height,
                           .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                           .style = {.src = picture("desc6"), .scale9Rect = pv::Insets{20, 20, 20, 20}}}));
  const double middle = SIZE.height / 2;
  condition_ =
      PVUI::newLabel({.x = 16, .y = middle, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 24}});
  addChild(condition_);
  // The cells stand 78 apart, at 265, 343, 421 and so on; `setState` hides those not needed.
  for (int place = 0; place < CELLS; ++place)
    addChild(cells_.emplace_back(newItemCellReward({.x = 265.0 + place * 78, .y = middle})));
  button_ = newRewardButton({.x = 640,
                             .y = middle,
                             .width = 140,
                             .height = 55,
                             .onClick = [this] { onTap(); },
                             .isBlueInProgress = true});
  addChild(button_);
}

void ContestRow::setState(const ContestReward& value) {
  value_ = value;
  // An unknown kind leaves out the name and shows only the stage and star.
  const Contest* contest = Contests::ofKind(value.kind);
  // stage %s, star %s
  condition_->setText((contest ? contest->name() : "") + getString(2071016, value.level, value.star));
  // With two rewards, cells 0 and 1 are filled and the rest hidden, so a reused row shows no old
  // reward. Rewards beyond the number of cells are not shown.
  for (std::size_t place = 0; place < cells_.size(); ++place) {
    cells_[place]->setVisible(place < value.rewards.size());
    if (place < value.rewards.size()) cells_[place]->setReward(value.rewards[place]);
  }
  button_->setVisible(value.isInPlay);
  // Every state but claimable gets the go text, matching the branch in `onTap`.
  const bool canClaim = value.btnState == RewardState::claimable;
  button_->setState(value.btnState, getString(canClaim ? 2071013 : 2071014));  // claim; go there
}

// Reads the stored state at the time of the tap. A claim sends the row's `condt` to tell which
// stage is meant; otherwise the player is led to the place for that kind of contest.
void ContestRow::onTap() {
  if (value_.btnState == RewardState::claimable)
    claimReward(value_.code, pv::Json().set("condt", value_.condt));
  else
    Contests::jumpDiffrentModel(value_.kind);
}
