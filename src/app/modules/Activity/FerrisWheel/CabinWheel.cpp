/*
 * Draws a wheel of prizes and turns it until a chosen cabin is at the top. turnTo() sets the
 * target angle and starts a timer; turnAround() moves the wheel at each tick, and stop() ends the
 * turn and reports it. Leaving the stage also goes through stop(), so a waiting callback is not
 * lost.
 */
#include "app/modules/Activity/FerrisWheel/CabinWheel.h"

#include <algorithm>

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/modules/Activity/ActivityComs.h"

using ActivityComs::picture;

namespace {

constexpr int FULL_TURN = 360, BETWEEN_CABINS = FULL_TURN / static_cast<int>(Define::WHEEL_CABINS);
constexpr double TICK = 0.01;
constexpr int FAST = 10, SLOW = 3, BRAKING = 100;  // degrees a tick, and before the end

/// The places of the cabins on the picture of the wheel.
constexpr pv::Point PLACES[Define::WHEEL_CABINS] = {{155, 287}, {248, 248}, {284, 155}, {248, 61},
                                                    {155, 23},  {64, 61},   {25, 155},  {60, 248}};

}  // namespace

void CabinWheel::setUp() {
  wheel_ = PVUI::newSprite({.anchorPoint = PVUI::POINT_CENTER, .src = picture("ferrisWheel_wheel")});
  addChild(wheel_);
  // From here on `prizes_` and `cells_` have the same length, so a cabin from find() is a valid
  // index for both.
  prizes_.resize(std::min(prizes_.size(), Define::WHEEL_CABINS));
  for (std::size_t cabin = 0; cabin < prizes_.size(); ++cabin) {
    const auto& [code, num] = prizes_[cabin];
    const auto cell = newItemCell({.x = PLACES[cabin].x, .y = PLACES[cabin].y, .item = ItemData(code)});
    cell->showAmountLabelNode(num);
    cell->setName("cabin_" + std::to_string(cabin + 1));
    // The cells hang from the wheel and travel with it. The two pictures below are added to the
    // component itself and stand still.
    wheel_->addChild(cells_.emplace_back(cell));
  }
  addChild(
      PVUI::newSprite({.y = 30, .anchorPoint = PVUI::POINT_CENTER_TOP, .src = picture("ferrisWheel_jia")}));
  addChild(PVUI::newSprite(
      {.y = -30, .anchorPoint = PVUI::POINT_CENTER_BOTTOM, .src = picture("ferrisWheel_zz")}));
}

std::optional<std::size_t> CabinWheel::find(int code) const {
  const auto last = std::find_if(prizes_.rbegin(), prizes_.rend(),
                                 [&](const CabinPrize& prize) { return prize.code == code; });
  if (last == prizes_.rend()) return {};
  // A reverse iterator's distance to the end is the index plus 1: with eight prizes and a match at
  // index 5, 6 - 1 = 5.
  return static_cast<std::size_t>(prizes_.rend() - last) - 1;
}

pv::Point CabinWheel::placeOf(std::size_t cabin) const { return cells_[cabin]->convertToWorldSpace({}); }

void CabinWheel::turnTo(std::size_t cabin, std::function<void()> onStop) {
  // Cabin 2 sits 90 degrees clockwise from the top, so the wheel must turn to 720 - 90 = 630.
  target_ = 2 * FULL_TURN - static_cast<int>(cabin) * BETWEEN_CABINS;
  onStop_ = std::move(onStop);
  turn_ = schedule([this] { turnAround(); }, TICK);
}

void CabinWheel::turnAround() {
  // The slow steps may pass the target by up to 2 degrees. For cabin 3 the target is 585: from 0
  // the wheel runs to 490 in tens, then in threes to 586, and the next tick puts it back on 585.
  if (angle_ < target_) return setAngle(angle_ + (target_ - angle_ < BRAKING ? SLOW : FAST));
  // The remainder looks the same, 585 as 225, and lets the next turn start from less than a full
  // turn.
  setAngle(target_ % FULL_TURN);
  stop();
}

void CabinWheel::stop() {
  turn_.stop();
  // The callback is taken out before it runs, so it is called once, and it may start a new turn
  // without losing that turn's callback.
  if (const auto onStop = std::exchange(onStop_, nullptr)) onStop();
}

void CabinWheel::setAngle(int angle) {
  angle_ = angle;
  wheel_->setRotation(angle);
  // Undoes the wheel's rotation: at 630 the wheel stands at 270, and the cells get 90.
  for (const auto& cell : cells_) cell->setRotation(FULL_TURN - angle % FULL_TURN);
}
