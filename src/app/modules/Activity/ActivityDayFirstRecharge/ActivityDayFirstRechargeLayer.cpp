/*
 * The page for the gift of the day's first recharge. `setUp` adds the list template, `shown` fills
 * it with a title and the gift panel through `ACTIVITY_UPDATE`, and `refresh` sets the button from
 * the progress. `newPanel` creates `button_`, so the row must have been built before `refresh` or
 * a tap uses it.
 */
#include "app/common/langReader.h"
#include "app/modules/Activity/ActivityGetPackageReward/ActivityGetPackageRewardLayerTemplate.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/GiftPanel.h"
#include "app/modules/Activity/Kit/RewardButton.h"

using langReader::getString;
using pv::Json;

namespace {

constexpr pv::Size PANEL{724, 400};

/// One gift for the first recharge of the day.
class ActivityDayFirstRechargeLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override { addChild(pv::make<ActivityGetPackageRewardLayerTemplate>(activity().id)); }

  void shown() override {
    EventDispatcher::dispatchEvent(
        EventType::ACTIVITY_UPDATE,
        {.id = activity().id,
         .itemData = {{.creator = [this] { return ActivityComs::newCommonTitle(activity()); }},
                      {.creator = [this] { return newPanel(); }}}});
  }

  pv::Node::Ptr newPanel() {
    const auto items = contentsOf(ActivityJson::rewardsOf(viewData()["data"].at(0)["rewards"]));
    const auto panel = PVUI::newNode({.width = PANEL.width, .height = PANEL.height});
    panel->addChild(newGiftGround(PANEL.height));
    const double middle = PANEL.width / 2;
    panel->addChild(newGiftCaption(viewData()["desc"].toText("请配content.viewData.desc"), {middle, 340}));
    panel->addChild(newGiftPanel({.x = middle, .y = 230, .size = {550, 160}, .items = items}));
    button_ =
        newRewardButton({.x = middle, .y = 90, .width = 170, .height = 62, .onClick = [this] { onTap(); }});
    panel->addChild(button_);
    return panel;
  }

  void refresh() override {
    // `hadGet` is tested first and counts as soon as it is present, whatever its value: with
    // `hrc_get` still 1 the gift shows as claimed.
    const RewardState state = !progress()["hadGet"].isNull()     ? RewardState::claimed
                              : progress()["hrc_get"] == Json(1) ? RewardState::claimable
                                                                 : RewardState::inProgress;
    button_->setState(state, getString(state == RewardState::claimable ? 2081502 : 2081506));
  }

  void onTap() const {
    // In any state but claimable, a tap leads to recharging.
    if (button_->getState() != RewardState::claimable) return openRecharge();
    const Json& condt = progress()["canGet"].at(0);
    // The first entry of `canGet` names the condition to claim: an entry of 6 is sent as `condt`
    // 6. Without one, an empty record goes out, not null.
    claim(condt.isNull() ? Json(Json::Record()) : Json().set("condt", condt));
  }

  std::shared_ptr<RewardButton> button_;
};

ACTIVITY_PAGE(ActivityDayFirstRechargeLayer,
              {.activeTemplate = EActiveTemplate::EActiveTemplateDayFirstRecharge});

}  // namespace
