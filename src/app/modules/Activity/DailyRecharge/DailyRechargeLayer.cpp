/*
 * Pays back a percentage of the diamonds recharged today. setUp() fills in the fixed texts and
 * makes the one button. refresh() works out the state of the claim and keeps it in that button,
 * and onTap() reads it back to choose between claiming and opening the recharge page. Once a claim
 * succeeds, diamonds fly from the button.
 */
#include <cmath>

#include "app/common/langReader.h"
#include "app/gamebase/pvui/public/AnimationUtil.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/RewardButton.h"

using langReader::getString;
using pv::Json;

namespace {

/// A share of the diamonds that the player recharges today comes back.
class DailyRechargeLayer : public ActivityPage {
 public:
  explicit DailyRechargeLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_daily_rebate.layout") {}

 private:
  void setUp() override {
    ui.setText("title", activity().activityName);
    ui.setText("description", activity().description);
    ui.setText("percent", numberText(viewData()["num"].toNumber()) + "%");
    ui.setChild("time", ActivityComs::newTimePlate(getContentSize(), activity()));
    button_ = newRewardButton({.width = 185, .height = 65, .onClick = [this] { onTap(); }});
    ui.setChild("button", button_);
  }

  void refresh() override {
    const Json& hadGet = progress()["hadGet"];
    const std::int64_t rebate = getRebate();
    // Claimed is tested before the amount, because the rebate stays above 0 after it has been paid
    // out.
    const RewardState state = !hadGet.isNull() && hadGet != Json(false) ? RewardState::claimed
                              : rebate > 0                              ? RewardState::claimable
                                                                        : RewardState::inProgress;
    button_->setState(state, getString(state == RewardState::claimable ? 2081510 : 2081506));
    ui.setVisible("rebate", state != RewardState::inProgress);
    ui.setText("amount", getString(state == RewardState::claimed ? 120422 : 120421, rebate));
  }

  /// Whole diamonds, as the server pays them.
  std::int64_t getRebate() const {
    // Rounds down: 255 diamonds at 10 percent give 25.5, so 25. With 9 diamonds the result is 0,
    // which refresh() treats as nothing to claim yet.
    return Json(std::floor(progress()["num"].toNumber() * viewData()["num"].toNumber() / 100)).toInteger();
  }

  void onTap() {
    // In the two other states, before a rebate and after the claim, the button leads to the
    // recharge page.
    if (button_->getState() != RewardState::claimable) return openRecharge();
    EventDispatcher::dispatchEvent(
        EventType::DAILY_RECHARGE_GET_DIAMOND,
        {{.activeCode = activity().code, .jsonStr = "{}", .onSuccess = owned([this] { flyDiamonds(); })}});
  }

  void flyDiamonds() const {
    const pv::Point from = button_->convertToWorldSpace({});
    for (const double delay : {0.02, 0.04, 0.06})
      AnimationUtil::bezierToAvatar("Activity/LuckyDiamond/1.png", from, {.scale = 1.2, .delay = delay});
  }

  std::shared_ptr<RewardButton> button_;
};

ACTIVITY_PAGE(DailyRechargeLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateDailyChargeRebate});

}  // namespace
