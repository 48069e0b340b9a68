/*
 * Offers a share of the material for the next upgrade, sized by the player's present stage. setUp
 * finds the growth row by the activity's type and derives the gift from it, and refresh turns two
 * progress flags into the button's state. A tap claims the gift when it is claimable and otherwise
 * jumps to the place of that growth.
 */
#include "app/common/langReader.h"
#include "app/modules/Activity/ActivityLevel/UpgradeHeader.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/GiftPanel.h"
#include "app/modules/Activity/Kit/RewardButton.h"
#include "config/Growth.h"

using langReader::getString;

namespace {

/// Gives a share of what the next upgrade of a mount, a pet or a look takes.
class UpgradeWelfareLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    const double percent = viewData()["num"].toNumber(1), middle = ActivityComs::itemWidth / 2;
    // May be null for a type without a row; the gift below and onTap both test for that. It has to
    // be set before the gift is worked out.
    growth_ = growthReader::findByWelfare(viewData()["type"].toInteger(1));
    addChild(newGiftGround(490, 490));
    const auto header = newUpgradeHeader(activity());
    header->setPosition(5, 493);
    addChild(header);
    // %s%% of the next stage's material for free
    addChild(newGiftCaption(getString(120330, percent), {middle, 400}));

    std::vector<Reward> gift;
    if (growth_) {
      const int stage = Contests::getStageStarExp(growth_->id).stage;
      // Without a growth row or a share the gift stays empty, and the panel is still built.
      if (const auto share = growthReader::getShare(*growth_, stage, percent)) gift.push_back(*share);
    }
    addChild(newGiftPanel({.x = middle, .y = 260, .size = {585, 178}, .items = gift}));
    button_ =
        newRewardButton({.x = middle, .y = 100, .width = 140, .height = 55, .onClick = [this] { onTap(); }});
    addChild(button_);
  }

  void refresh() override {
    const bool isTaken = progress()["hide"] == pv::Json(1);
    // Taken wins: with both flags at 1 the state is claimed, and the stamp shows instead of the
    // button.
    const bool canGet = !isTaken && progress()["hrc_get"] == pv::Json(1);
    const auto state = isTaken  ? RewardState::claimed
                       : canGet ? RewardState::claimable
                                : RewardState::inProgress;
    // The second caption is also set when the gift is taken, but the button is hidden then.
    button_->setState(state, getString(canGet ? 106015 : 2071014));  // claim; go there
  }

  void onTap() const {
    if (button_->getState() == RewardState::claimable) return claim();
    if (!growth_) return;
    const bool isLook = growth_->welfareType > 2;  // neither a mount nor a pet: it opens above this window
    // For welfareType 3 both options are false, so other windows stay open and no sound is asked
    // for; for 1 and 2 both are true.
    Contests::jumpDiffrentModel(growth_->id, {.closeOthers = !isLook, .playSound = !isLook});
  }

  const GrowthRow* growth_ = nullptr;
  std::shared_ptr<RewardButton> button_;
};

ACTIVITY_PAGE(UpgradeWelfareLayer, {.activeTemplate = EActiveTemplate::EActiveTempLateUpgradeWelfare});

}  // namespace
