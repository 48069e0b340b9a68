/*
 * Places empty slot nodes in a circle on a wheel's face and turns a pointer to one of them.
 * `spinTo` stores the callback and the final angle, then starts the action; `stop` ends a spin,
 * whether the action has finished, a new spin begins or the node leaves the stage. A stored
 * `onStop_` is what marks a spin as under way.
 */
#include "app/modules/Activity/Kit/PrizeWheel.h"

#include <cmath>
#include <numbers>
#include <random>

#include "app/modules/Activity/ActivityComs.h"
#include "engine/scene/Action.h"

using ActivityComs::picture;
using namespace pv;

namespace {

constexpr int SPIN = 1;               // the tag of the action
constexpr double PIVOT = 31.0 / 143;  // of the pointer's height
constexpr double FULL_TURN = 360;     // degrees

int anyOf(int least, int most) {
  static std::minstd_rand random{std::random_device{}()};
  return std::uniform_int_distribution(least, most)(random);
}

}  // namespace

void PrizeWheel::build() {
  setPosition(params_.x, params_.y);
  addChild(PVUI::newSprite({.anchorPoint = PVUI::POINT_CENTER, .src = picture(params_.src)}));
  for (int number = 1; number <= params_.slotCount; ++number) {
    const double angle = angleOf(number) * std::numbers::pi / 180;
    const auto place = make<Node>();
    // Angles run clockwise from straight up, so the sine gives x and the cosine y: 22.5 degrees at
    // radius 110 is about (42, 102).
    place->setPosition(params_.radius * std::sin(angle), params_.radius * std::cos(angle));
    addChild(slots_.emplace_back(place));
  }
  pointer_ = PVUI::newSprite({.anchorPoint = Point{0.5, PIVOT}, .src = picture("pointer")});
  pointer_->setName("pointer");
  addChild(pointer_);
}

void PrizeWheel::spinTo(int number, std::function<void()> onStop) {
  // Ends a running spin first, so its callback is called before the new one is stored.
  stop();
  if (!isRunning()) return onStop();
  onStop_ = std::move(onStop);
  // Five to eight full rounds more: slot 3 of 8 lies at 112.5, and with five rounds the target is
  // 1912.5.
  target_ = angleOf(number) + FULL_TURN * anyOf(5, 8);
  const double seconds = 3 + anyOf(1, 3) / 2.0;
  // Drops the rounds of the last spin, or the pointer would start near the new target and hardly
  // turn.
  pointer_->setRotation(std::fmod(pointer_->getRotation(), FULL_TURN));
  pointer_->runAction(Act::sequence({Act::ease(Act::rotateTo(seconds, target_), Ease::expoInOut),
                                     Act::call([this] { stop(); })}),
                      SPIN);
}

void PrizeWheel::stop() {
  // Emptied before the call, so that the callback may start another spin and a second `stop` does
  // nothing.
  const auto onStop = std::exchange(onStop_, nullptr);
  if (!onStop) return;
  pointer_->stopActionByTag(SPIN);
  pointer_->setRotation(target_);
  onStop();
}

std::shared_ptr<PrizeWheel> newPrizeWheel(const PrizeWheelParams& params) { return make<PrizeWheel>(params); }
