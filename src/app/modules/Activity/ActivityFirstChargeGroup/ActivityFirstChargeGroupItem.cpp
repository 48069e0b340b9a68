/*
 * Fills one row of the reward list: items, a condition text, and one button that either claims or
 * leads to the recharge. setUp makes the text and the button, which setState needs, and setState
 * then redraws the row from the offer it is given. It also keeps a copy, from which condition and
 * onTap read, so a tap acts on the offer last shown.
 */
#include "app/modules/Activity/ActivityFirstChargeGroup/ActivityFirstChargeGroupItem.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/RewardButton.h"

using langReader::getString;

static constexpr int MOST_REWARDS = 4;

void ActivityFirstChargeGroupItem::setUp() {
  description_ = PVUI::newRichText({.anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 22}});
  ui.setChild("description", description_);
  button_ = newRowButton({.width = 140, .height = 56, .onClick = [this] { onTap(); }});
  ui.setChild("button", button_);
}

void ActivityFirstChargeGroupItem::setState(const FirstChargeOffer& value) {
  value_ = value;
  const bool isClaimed = value.hasProgress && value.offer.hadGet, isClaimable = value.isClaimable();
  ui.setChild("rewards",
              newItemRow(value.offer.reward, {.anchorPoint = PVUI::POINT_LEFT_CENTER, .most = MOST_REWARDS}));
  ui.setVisible("description", value.hasProgress);
  ui.setVisible("button", value.hasProgress && !isClaimed);
  ui.setVisible("claimed", isClaimed);
  const int textId = value.num >= value.numLimit ? 2076352 : 2076359;  // enough players; not yet
  description_->setText(getString(textId, value.num, value.numLimit, condition()));
  button_->setText(getString(isClaimable ? 2076356 : 2076357));  // claim; recharge
  button_->setSkinStyle(/*isOrangeStyle=*/!isClaimable);
  button_->showButtonEffect(/*isHide=*/isClaimable);
}

// The limit doubles as a code: 0 and 1 choose fixed texts, and a larger value is an amount to
// reach. With a limit of 100 and a cost of 60, text 2076360 gets 60 and 100.
std::string ActivityFirstChargeGroupItem::condition() const {
  const std::int64_t costLimit = value_.offer.condt;
  if (costLimit == 0) return getString(2076353);  // for everybody
  if (costLimit == 1) return getString(2076354);  // any recharge will do
  return getString(value_.cost >= costLimit ? 2076355 : 2076360, value_.cost, costLimit);
}

void ActivityFirstChargeGroupItem::onTap() const {
  if (!value_.isClaimable()) return openRecharge();
  // The request identifies the reward by its two conditions and not by its place in the list.
  const pv::Json what = pv::Json().set("num", value_.numLimit).set("cost", value_.offer.condt);
  EventDispatcher::dispatchEvent(EventType::FIRSTCHARGE_GROUP_GETREWARD,
                                 {{.activeCode = code_, .jsonStr = what.print()}});
}
