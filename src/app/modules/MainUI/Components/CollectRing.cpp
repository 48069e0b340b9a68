/*
 * Shows a ring that fills in steps of a tenth of a second. `updateSchedule` converts the seconds
 * to ticks and starts the timer, `tick` advances the percentage, and `end` hides the ring and
 * resets both counters. A `maxCount_` of 0 marks the idle state, which is what lets the next call
 * start afresh.
 */
#include "app/modules/MainUI/Components/CollectRing.h"

#include <cmath>

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/CoolDown.h"
#include "app/gamedefine/client/ResDefine.h"
#include "engine/scene/Scene.h"

using namespace pv;

static constexpr double TICKS_PER_SECOND = 10;

void CollectRing::setUp() {
  setName("collect_ring");
  setPositionX(winSize().width / 2);
  setVisible(false);
  const auto plate =
      PVUI::newSprite({.anchorPoint = PVUI::POINT_CENTER_BOTTOM, .src = ResDefine::COMMON_COLLECT_BG});
  const double x = plate->getContentSize().width / 2;
  const double y = plate->getContentSize().height / 2;
  plate->addChild(PVUI::newSprite({.x = x, .y = y, .src = ResDefine::COMMON_COLLECT_HAND}));
  ring_ = UIPublic::newCircleCoolDownBar({.x = x,
                                          .y = y,
                                          .source = ResDefine::COMMON_COLLECT_TIMER,
                                          .isFrame = true,
                                          .color = PVUI::COLOR_WHITE,
                                          .percentage = 0});
  ring_->setName("collect_progress");
  plate->addChild(ring_);
  addChild(PVUI::newSprite({.y = y - 2, .src = "Frame/mainview/collect_back.png"}));
  addChild(plate);
}

void CollectRing::updateSchedule(double value, double maxValue) {
  // A NaN would make the comparison in `tick` false for good, so the ring would never end.
  if (std::isnan(value) || std::isnan(maxValue)) return;
  value = std::max(value, 0.0);
  if (maxCount_ == 0 && maxValue != 0) {
    count_ = 0;
    // (3, 3) gives 30 ticks: the 15th shows 50 percent, and the 30th ends the ring after three
    // seconds.
    maxCount_ = maxValue * TICKS_PER_SECOND;
    ring_->setPercentage(0);
    setVisible(true);
  } else {
    count_ = value;  // not scaled: a second (t, t) restarts the ring instead of ending it
  }
  // A (0, 0) while idle also starts the timer, but the first tick finds 1 >= 0 and ends it, with
  // the ring hidden throughout.
  if (!timer_.isRunning())
    timer_ = schedule([this] { tick(); }, 1 / TICKS_PER_SECOND);
  else if (value == 0 || maxValue == 0)
    end();
}

void CollectRing::tick() {
  if (++count_ >= maxCount_) return end();
  ring_->setPercentage(count_ / maxCount_ * 100);
}

void CollectRing::end() {
  timer_.stop();
  setVisible(false);
  count_ = 0;
  maxCount_ = 0;
}
