/*
 * Shows how many golden eggs the player has and lets them be smashed for prizes. The number of
 * eggs comes from the activity's progress; a tap asks for rewards while there are eggs, and
 * otherwise leads to recharging or to the shop. A successful answer merely cracks the egg on the
 * page, while the prizes arrive in a separate push and fly from the egg to the avatar. The taps of
 * a visit are counted, and that count decides both the button's text and how many eggs one tap
 * takes.
 */
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/pvui/public/AnimationUtil.h"
#include "app/gamebase/pvui/public/PictureButton.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/modules/Activity/ActivitySmashEgg/GoldenEgg.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Player/ItemUpdateEvents.h"
#include "app/modules/Public/ViewEvents.h"

using langReader::getString;

namespace {

constexpr int TYPE_CHARGE = 1, TYPE_CONSUME = 2;  // what earns the eggs
constexpr int SINGLE_SMASHES = 3;                 // before the hammer takes many eggs at once

/// The more cells, the closer they stand.
double gapFor(std::size_t cells) { return cells <= 4 ? 35 : cells <= 6 ? 15 : 5; }

/// Golden eggs, earned by recharging or spending, with prizes inside.
class ActivitySmashEggLayer : public ActivityPage {
 public:
  explicit ActivitySmashEggLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_smash_egg.layout") {}

 private:
  void setUp() override {
    ui.setChild("title", ActivityComs::newCommonTitle(activity()));
    egg_ = pv::make<GoldenEgg>();
    ui.setChild("egg", egg_);
    button_ = UIPublic::newButtonType3({.anchorPoint = PVUI::POINT_CENTER, .onClick = [this] { onTap(); }});
    ui.setChild("smash", button_);
  }

  void shown() override {
    // Each visit starts over with single smashes.
    smashes_ = 0;
    listen(EventType::ACTIVITY_REWARD_PUSH, &ActivitySmashEggLayer::onPrizes);
  }

  void refresh() override {
    // The rare prizes and the button's text can do without progress, so they come before the
    // return for null. What follows reads numbers out of it.
    showRarePrizes();
    button_->setText(getString(buttonTextId()));
    if (progress().isNull()) return;
    // Once the eggs have run out, newly earned ones are smashed singly again.
    if (eggs() == 0) smashes_ = 0;
    ui.setText("eggs", getString(2076750, eggs()));  // golden eggs: %s
    const auto [text, key] = isConsume() ? std::pair(2076751, "consume") : std::pair(2076752, "charge");
    ui.setChild("earned", PVUI::newRichText({.anchorPoint = PVUI::POINT_CENTER,
                                             .text = getString(text, progress()[key].toInteger()),
                                             .style = {.size = 22}}));
  }

  void showRarePrizes() {
    std::vector<CellItem> rare;
    for (const pv::Json& prize : viewData()["rewards"].list()) {
      // A count of 1 is handed on as 0; larger counts go to the cell as they are.
      const std::int64_t num = prize["num"].toInteger();
      if (prize["rare"] == pv::Json(1))
        rare.emplace_back(ActivityJson::intOf(prize["code"]), num > 1 ? num : 0);
    }
    // Taken before the vector is moved away, as its size could no longer be relied on afterwards.
    const double gap = gapFor(rare.size());
    ui.setChild("rare", newItemRow(std::move(rare), {.anchorPoint = PVUI::POINT_LEFT_CENTER, .gap = gap}));
  }

  int buttonTextId() const {
    // Without progress the number of eggs is unknown, so the text stays with smashing instead of
    // sending the player off to pay.
    if (!progress().isNull() && eggs() == 0) return isConsume() ? 2081508 : 2081506;  // spend, recharge
    return smashes_ >= SINGLE_SMASHES ? 2081509 : 2081507;                            // smash all, smash
  }

  std::int64_t type() const { return viewData()["type"].toInteger(TYPE_CHARGE); }
  bool isConsume() const { return type() == TYPE_CONSUME; }
  std::int64_t eggs() const { return progress()["num"].toInteger(); }

  void onTap() {
    // Unknown progress must not pass for having no eggs, which would open another module.
    if (progress().isNull()) return;
    if (eggs() > 0) return smash();
    return type() == TYPE_CHARGE ? openRecharge() : openShop();
  }

  void smash() {
    ++smashes_;
    // The tap has been counted already, so the first three ask for one egg each. With 7 eggs at
    // first, the fourth finds 4 left and asks for all 4, or for MOST_EGGS if that is lower.
    const std::int64_t num =
        smashes_ <= SINGLE_SMASHES ? 1 : std::min(eggs(), std::int64_t{Define::MOST_EGGS});
    EventDispatcher::dispatchEvent(EventType::ACTIVITY_GET_REWARD_RES,
                                   {{.activeCode = activity().code,
                                     .jsonStr = pv::Json().set("num", num).print(),
                                     .onSuccess = owned([this] { egg_->crack(); })}});
  }

  void onPrizes(const EventType::ActivityRewardPush& push) {
    if (push.code != Define::EGG_PRIZES) return;
    for (const auto& update : push.playerItemUpdates)
      flyPrize(update.playerItem.itemCode, update.updateAmount);
  }

  // Sends one cell for each portion of the prize, rounded up: 25 items of a prize configured as 10
  // make (25 + 9) / 10 = 3 cells. Items that are not among the configured rewards do not fly.
  void flyPrize(int itemCode, std::int64_t amount) const {
    const auto& prizes = viewData()["rewards"].list();
    const auto prize =
        std::ranges::find(prizes, pv::Json(itemCode), [](const auto& each) { return each["code"]; });
    if (prize == prizes.end()) return;
    // At least 1, because it is the divisor below.
    const std::int64_t num = std::max<std::int64_t>((*prize)["num"].toInteger(), 1);
    AnimationUtil::ItemCellFlyToAvatar(ItemData(itemCode, num), egg_->prizePoint(), (amount + num - 1) / num);
  }

  std::shared_ptr<GoldenEgg> egg_;
  std::shared_ptr<UIPublic::PictureButton> button_;
  int smashes_ = 0;  // of this visit
};

ACTIVITY_PAGE(ActivitySmashEggLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateSmashEgg});

}  // namespace
