/*
 * Derives progress from the steady clock, so slow frames do not lengthen the action. run() notes
 * the start, and tick() sets the value, calls the update callback and then checks for the end.
 * build() must come first, since the other methods use its nodes unchecked.
 */
#include "app/modules/Map/Components/DragonProgressBar.h"

#include "app/gamebase/pvui/public/LiveLabels.h"
#include "app/gamebase/pvui/public/ProgressBars.h"
#include "engine/core/Clock.h"

namespace MapDefines {

constexpr double DEFAULT_WIDTH = 300;
constexpr double ROOM_FOR_DOTS = 15;

void DragonProgressBar::build() {
  bar_ = UIPublic::newCollectProgressBar(
      {.width = width_ > 0 ? width_ : DEFAULT_WIDTH, .value = 0, .showLabel = true});
  addChild(bar_);
  tip_ = UIPublic::newDotActionLabel({.y = bar_->getContentSize().height + 2,
                                      .style = {.size = 22, .color = PVUI::COLOR_WHITE, .outline = 2}});
  bar_->addChild(tip_);
}

void DragonProgressBar::run(double duration, std::function<void()> onComplete, const std::string& descSrc,
                            std::function<void()> onUpdate) {
  stop();
  bar_->refresh(0, std::max(duration, 0.0));
  onComplete_ = std::move(onComplete);
  onUpdate_ = std::move(onUpdate);
  if (duration <= 0) return onComplete_();

  startTime_ = pv::steadyMilliseconds();
  ticker_ = schedule([this] { tick(); }, 0);
  if (descSrc.empty()) return;
  tip_->startAction(descSrc);
  // Computed after the caption is set, because its width is needed: 300 for the bar and 100 for
  // the caption give 85.
  tip_->setPositionX((bar_->getContentSize().width - tip_->getContentSize().width) / 2 - ROOM_FOR_DOTS);
}

void DragonProgressBar::stop() {
  ticker_.stop();
  tip_->stopAction();
}

void DragonProgressBar::tick() {
  bar_->setValue((pv::steadyMilliseconds() - startTime_) / 1000);
  onUpdate_();  // may stop or restart the bar
  // A bar that the callback stopped must not complete; one that it restarted is back at 0 and goes
  // on.
  if (!getIsRunning() || bar_->getValue() < bar_->getMaxValue()) return;
  stop();  // first, since the callback may start the bar again
  onComplete_();
}

}  // namespace MapDefines
