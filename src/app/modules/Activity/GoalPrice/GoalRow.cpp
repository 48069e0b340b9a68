/*
 * Shows one equipment goal with its rewards and a button. setState() fills the row and remembers
 * the goal; onTap() uses that goal either to claim the reward or to open the equipment page at the
 * tab where the player can work on it.
 */
#include "app/modules/Activity/GoalPrice/GoalRow.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

using langReader::getString;

void GoalRow::setUp() {
  progress_ =
      PVUI::newRichText({.anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 22, .outline = 1}});
  ui.setChild("progress", progress_);
  button_ =
      newRewardButton({.width = 140, .height = 55, .onClick = [this] { onTap(); }, .isBlueInProgress = true});
  ui.setChild("button", button_);
}

void GoalRow::setState(const Goal& goal) {
  // Stores the new goal and compares it with the old one in one go. An equal goal ends here, so
  // the reward cells are not built again.
  if (std::exchange(goal_, goal) == goal) return;
  ui.setText("desc", goal.desc);
  progress_->setText(goal.progress);
  ui.setChild("rewards",
              newItemRow(goal.rewards,
                         {.anchorPoint = PVUI::POINT_RIGHT_CENTER, .scale = 0.86, .gap = 6, .most = 3}));
  button_->setState(goal.state, getString(goal.state == RewardState::claimable ? 113557 : 2071014));
}

void GoalRow::onTap() const {
  if (button_->getState() == RewardState::claimable)
    return claimReward(EActiveType::EActiveTypeTargetReward, pv::Json().set("condt", goal_.condt));
  openModule(
      ModuleType::EQUIPMENT,
      {.closeOthers = false, .playSound = false, .values = ModulePage{.selectedIndex = goal_.equipmentTab}});
  // The activity window closes only if the equipment page has a controller, so a failed opening
  // leaves the player where they were.
  if (GameController::getCtrl(ModuleType::EQUIPMENT)) closeModule(ModuleType::ACTIVITY);
}
