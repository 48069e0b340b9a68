/*
 * Fills the six slots of a `PrizeWheel` with a pile picture and an amount label each, and sends
 * copies of a pile flying. The base class must build first, since it makes the slot nodes that are
 * filled here.
 */
#include "app/modules/Activity/Kit/DiamondWheel.h"

#include "app/gamebase/pvui/public/AnimationUtil.h"
#include "app/gamebase/pvui/public/GameLabel.h"

static constexpr double SCALE = 1.2;

std::string diamondPile(int size) { return "Activity/LuckyDiamond/" + std::to_string(size) + ".png"; }

DiamondWheel::DiamondWheel()
    : PrizeWheel({.src = "turntable", .slotCount = SLOTS, .firstAngle = -30, .radius = 120}) {}

void DiamondWheel::build() {
  PrizeWheel::build();
  for (int number = 1; number <= SLOTS; ++number) {
    slot(number)->addChild(PVUI::newSprite({.y = 14, .src = diamondPile(number), .scale = SCALE}));
    // the fields at the sides are narrow towards the rim
    const double inwards = number == 3 ? -8 : number == 6 ? 8 : 0;
    const auto& amount = amounts_.emplace_back(
        PVUI::newBMFontLabel({.x = inwards,
                              .y = -27,
                              .anchorPoint = PVUI::POINT_CENTER,
                              .style = {.font = UIPublic::artFont("activity_luckywheel_text")}}));
    amount->setScale(0.82);
    slot(number)->addChild(amount);
  }
}

void DiamondWheel::flyPile(int slot, const pv::OwnedCallback<>& onArrival) const {
  // The same 14 above the slot's middle as the picture in `build`, so the copies start on top of
  // it.
  const pv::Point from = this->slot(slot)->convertToWorldSpace({0, 14});
  // Slot 3 sends three copies, after 0.02, 0.04 and 0.06, and `onArrival` is passed with each of
  // them.
  for (int copy = 1; copy <= slot; ++copy)
    AnimationUtil::bezierToAvatar(diamondPile(slot), from,
                                  {.scale = SCALE, .delay = 0.02 * copy, .callback = onArrival});
}
