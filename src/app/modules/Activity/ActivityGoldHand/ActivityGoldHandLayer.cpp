/*
 * Offers a button whose taps each claim once, followed by a pressing hand and flying coins. setUp
 * makes the title and the button, which stay, while refresh puts in anew whatever depends on the
 * view data or the progress. The touches left are not stored but worked out from both by
 * touchesLeft, for the text as well as for the check in touch. The animations start from the
 * callback of the claim and not from the tap.
 */
#include "app/common/langReader.h"
#include "app/gamebase/pvui/public/AnimationUtil.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/PictureButton.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "engine/scene/Action.h"

using ActivityComs::picture;
using langReader::getString;
using namespace pv;

namespace {

/// "1.5 times", followed by a bound diamond.
Node::Ptr newMultiple(double times) {
  const auto row = PVUI::newHBox(PVUI::centeredRow(6, 0, 0, PVUI::POINT_CENTER));
  row->addChild(
      PVUI::newBMFontLabel({.text = getString(2076802, times),  // %s times
                            .style = {.font = UIPublic::artFont("daily_rebate"), .additionalKerning = -4}}));
  row->addChild(PVUI::newImage({.style = {.src = picture("bind_diamond_dec")}}));
  row->forceDoLayout();
  return row;
}

/// A hand that turns stones into gold. Each touch costs diamonds and returns more of them, bound.
class ActivityGoldHandLayer : public ActivityPage {
 public:
  explicit ActivityGoldHandLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_gold_hand.layout") {}

 private:
  void setUp() override {
    ui.setChild("title", ActivityComs::newCommonTitle(activity()));
    button_ = UIPublic::newButtonType3({.width = 170,
                                        .height = 60,
                                        .anchorPoint = PVUI::POINT_CENTER,
                                        .text = getString(2081514),  // tap
                                        .onClick = [this] { touch(); }});
    ui.setChild("touch", button_);
  }

  void refresh() override {
    ui.setChild("multiple", newMultiple(viewData()["times"].toNumber()));
    // %s ingots each time
    ui.setChild("cost", PVUI::newRichText({.anchorPoint = PVUI::POINT_CENTER,
                                           .text = getString(2076800, viewData()["cost"].toInteger()),
                                           .style = {.size = 24}}));
    // Without progress the touches already used are unknown, so the text stays empty instead of
    // promising the full number.
    ui.setText("left", progress().isNull() ? "" : getString(2076801, touchesLeft()));  // %s left
  }

  // The allowance minus the touches used: 10 and 3 leave 7. The result can fall below zero if the
  // allowance shrinks, which is why touch tests for zero or less.
  std::int64_t touchesLeft() const { return viewData()["num"].toInteger() - progress()["num"].toInteger(); }

  void touch() {
    if (touchesLeft() <= 0) return MsgManager::showRollTipsMsg(getString(2076803));  // none left
    // Each of several quick taps counts. In the next frame no finger is being lifted, so the guard against
    // double taps doesn't step in.
    onNextFrame([this] {
      claim({}, owned([this] {
              pressHand();
              flyCoins();
            }));
    });
  }

  void pressHand() {
    const auto hand = ui.get("hand"), glow = ui.get("glow");
    // Quick taps can start a press while the last one is still playing. Without the stop, two
    // sequences would pull at the same node.
    for (const auto& node : {hand, glow}) node->stopAllActions();
    // Both moves name absolute places, so a press that was cut short can't leave the hand
    // displaced: the next one still ends at 0, 0.
    hand->runAction(Act::sequence({Act::ease(Act::moveTo(0.12, {0, -46}), Ease::easeIn(2)),
                                   Act::ease(Act::moveTo(0.4, {0, 0}), Ease::backOut)}));
    // A glow that was stopped halfway would otherwise start half lit.
    glow->setOpacity(0);
    // The glow is brightest after 0.16 seconds, just after the hand has reached its lowest point
    // at 0.12.
    glow->runAction(Act::sequence({Act::delay(0.08), Act::fadeTo(0.08, 255), Act::fadeTo(0.5, 0)}));
  }

  void flyCoins() const {
    constexpr int coins = 10;
    // The point is given in the button's own coordinates, near the middle of its upper edge, and
    // converted because the coins leave the page on their way to the avatar.
    const Point from = button_->convertToWorldSpace({80, 64});
    // Counting from 1 spreads the coins over delays from 0.1 to 1 second, so they fly in a row and
    // not as one.
    for (int coin = 1; coin <= coins; ++coin)
      AnimationUtil::bezierToAvatar("Activity/LuckyDiamond/1.png", from, {.delay = 0.1 * coin});
  }

  std::shared_ptr<UIPublic::PictureButton> button_;
};

ACTIVITY_PAGE(ActivityGoldHandLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateGoldHand});

}  // namespace
