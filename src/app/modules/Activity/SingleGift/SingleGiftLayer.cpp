/*
 * Shows the rewards of a recharge gift in one row, with a model and a button that either claims or
 * leads to the recharge. setUp builds everything once, and refresh only changes the button's state
 * and caption. onTap decides by the state that refresh has stored in the button, so what a tap
 * does matches what is shown.
 */
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/ItemModel.h"
#include "app/modules/Activity/Kit/RewardButton.h"

using langReader::getString;

namespace {

constexpr double CELL = ITEM_CELL_DEFAULT_SIZE, GAP = 5, ROOM = 525;

/// A gift for a single recharge of some size, with a look at its best piece.
class SingleGiftLayer : public ActivityPage {
 public:
  explicit SingleGiftLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_single_gift.layout") {}

 private:
  void setUp() override {
    ui.setChild("title", ActivityComs::newCommonTitle(activity()));
    ui.setText("num", viewData()["num"].toInteger());
    ui.setText("name", viewData()["name"].toText());
    ui.setText("power", getString(2072006));  // a surge of power
    ui.setText("combat", viewData()["combat"].toInteger());
    ui.setText("obtain", getString(120430));  // recharge to obtain
    button_ = newRewardButton({.width = 185, .height = 65, .onClick = [this] { onTap(); }});
    ui.setChild("button", button_);
    addRewards();
  }

  /// The first reward of a tier stands out, and is shown as a model. The row shrinks to its room.
  void addRewards() {
    const auto row = PVUI::newNode();
    double width = 0;
    for (const ActivityInfo::Tier& tier : activity().activityData) {
      for (const Reward& reward : tier.reward) {
        // width is the left edge of the next cell, and x is its middle, hence the added half.
        const auto cell = newItemCell({.x = width + CELL / 2, .item = reward});
        row->addChild(cell);
        width += CELL + GAP;
        // Compares addresses, not contents: a later reward equal to the first does not stand out.
        // This needs the loop to run over references, as a copy would never match.
        if (&reward != &tier.reward.front()) continue;
        PVUI::newParticleSquare({.node = cell});
        const ItemRow* item = ItemConfig::getInfoByCode(reward.id);
        ui.setChild("model", item ? newItemModel(*item) : nullptr);
      }
    }
    // A row 700 wide is scaled to 0.75, while one of 525 or less keeps its size. Without rewards
    // the division gives infinity, and min still yields 1.
    row->setScale(std::min(1.0, ROOM / width));
    ui.setChild("rewards", row);
  }

  void refresh() override {
    const auto& tiers = activity().activityData;
    // The last tier alone decides, and onTap claims that same tier, so both must keep using
    // back().
    const RewardState state =
        tiers.empty() ? RewardState::inProgress : rewardStateOf(activity().id, tiers.back().condt);
    button_->setState(state, getString(state == RewardState::claimable ? 2081513 : 2081506));
  }

  void onTap() const {
    // Claimable implies that a tier existed at the last refresh, as an empty list gives
    // inProgress; back() depends on this.
    if (button_->getState() == RewardState::claimable)
      claim(pv::Json().set("condt", activity().activityData.back().condt));
    else
      openRecharge();
  }

  std::shared_ptr<RewardButton> button_;
};

ACTIVITY_PAGE(SingleGiftLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateRewardsStage,
                                .codes = {EActiveType::EActiveTypeOneChargeGift}});

}  // namespace
