/*
 * Counts down in ticks of a tenth of a second and shows what is left as the share of a ring.
 * updateSchedule() sets the values and starts the ticker, and onTick() lowers the rest through
 * change(), which has the base redraw it. The ring must be made visible before updateSchedule(),
 * as a hidden one stores the values but starts no countdown.
 */
#include "app/modules/Map/Components/Headwear/HeadwearCollect.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/CoolDown.h"
#include "app/gamedefine/client/ResDefine.h"

using namespace pv;

namespace MapDefines {
namespace {

constexpr double TICKS_PER_SECOND = 10;
constexpr double RING_GAP = 20;

}  // namespace

void HeadwearCollect::setLifeBarVisible(bool visible) {
  change(lifeBarVisible_, visible, BARS | LAYOUT);
  if (!visible) ticker_.stop();
}

void HeadwearCollect::updateSchedule(double value, double maxValue) {
  change(life_, std::max(value, 0.0) * TICKS_PER_SECOND, BARS);
  change(maxLife_, maxValue * TICKS_PER_SECOND, BARS);
  if (!ticker_.isRunning()) {
    if (lifeBarVisible_) ticker_ = schedule([this] { onTick(); }, 1 / TICKS_PER_SECOND);
  } else if (life_ == 0 || maxLife_ == 0) {
    setLifeBarVisible(false);
  }
}

void HeadwearCollect::onTick() {
  // Checked before the decrement, so the empty ring stays for one more tick: 2 goes to 1, then to
  // 0, and the third tick hides it.
  if (life_ < 1) setLifeBarVisible(false);
  change(life_, std::max(life_ - 1, 0.0), BARS);
}

void HeadwearCollect::_undirtyViewPart(int dirty) {
  HeadwearBase::_undirtyViewPart(dirty);
  // Created at the first showing and then kept, whether hidden or visible.
  if (lifeBarVisible_ && !ringPlate_) createRing();
  if (!ringPlate_) return;
  ringPlate_->setVisible(lifeBarVisible_);
  // With 15 of 30 ticks left the ring stands at 50 percent; a maximum of 0 must not be divided by.
  ring_->setPercentage(maxLife_ > 0 ? 100 * life_ / maxLife_ : 0);
}

void HeadwearCollect::_undirtyLayout() {
  if (ringPlate_) ringPlate_->setPositionY(getNameViewSize().height + RING_GAP);
}

void HeadwearCollect::createRing() {
  ringPlate_ = PVUI::newSprite(
      {.anchorPoint = PVUI::POINT_CENTER_TOP, .src = ResDefine::COMMON_COLLECT_BG, .isFrame = true});
  const Size size = ringPlate_->getContentSize();
  const double x = size.width / 2, y = size.height / 2;
  ringPlate_->addChild(
      PVUI::newSprite({.x = x, .y = y, .src = ResDefine::COMMON_COLLECT_HAND, .isFrame = true}));
  ring_ = UIPublic::newCircleCoolDownBar({.x = x,
                                          .y = y,
                                          .source = ResDefine::COMMON_COLLECT_TIMER,
                                          .isFrame = true,
                                          .color = PVUI::COLOR_WHITE});
  ring_->setName("ring");
  ringPlate_->addChild(ring_);
  addLine(ringPlate_);
}

}  // namespace MapDefines
