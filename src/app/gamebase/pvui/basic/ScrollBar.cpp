/*
 * Draws a scroll bar and turns taps and drags into a percentage. Step buttons and thumb both go
 * through `moveBy`, which limits the goal, and then `setCurPercent`, which stores it, redraws the
 * thumb and calls back. `build` fixes the track length; later changes of a length alter only the
 * thumb and the visibility. The setters use parts made by `build`, so it has to run first.
 */
#include "app/gamebase/pvui/basic/ScrollBar.h"

#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "engine/core/Log.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ImageView.h"

using namespace pv;

namespace PVUI {
namespace {

constexpr double shortest = 30;  // track and thumb
constexpr double step = 10;      // percent, for a tap on a button

std::shared_ptr<ImageView> newPart(const std::string& name) {
  auto part = make<ImageView>(ResManager::getUIRes(UIType::SCROLLBAR, name));
  part->setInsets({10, 10, 10, 10});
  part->setAnchorPoint(POINT_LEFT_BOTTOM);
  return part;
}

void refuse(const char* what, double value) {
  Log::line("newScrollBar: " + std::string(what) + StringUtil::numberText(value));
}

}  // namespace

ScrollBar::ScrollBar(ScrollBarParams params) : params_(std::move(params)) {}

std::shared_ptr<Button> ScrollBar::newStep(double by) {
  auto button = make<Button>(
      ResManager::getUIRes(UIType::SCROLLBAR, isVertical() ? "v_step_default" : "h_step_default"));
  // One picture serves both ends.
  if (by > 0) isVertical() ? button->setScaleY(-1) : button->setScaleX(-1);
  button->setPropagateTouchEvents(false);
  button->onClick([this, by](pv::Widget&) { moveBy(by); });
  bar_->addChild(button);
  return button;
}

void ScrollBar::build() {
  // The parts sit in a child of their own, so hiding them leaves the control's own visibility to
  // its owner.
  bar_ = make<pv::Widget>();
  bar_->setAnchorPoint(POINT_LEFT_BOTTOM);
  bar_->setTouchEnabled(true);
  addChild(bar_);
  track_ = newPart(isVertical() ? "v_bg_default" : "h_bg_default");
  thumb_ = newPart(isVertical() ? "v_progress_default" : "h_progress_default");
  bar_->addChild(track_);
  track_->addChild(thumb_);
  thumb_->setTouchEnabled(true);
  thumb_->setPropagateTouchEvents(false);
  thumb_->onTouch([this](pv::Widget&, TouchPhase phase) { drag(phase); });

  const auto start = newStep(-step), end = newStep(step);
  const Size button = start->getContentSize(), track = track_->getContentSize();
  const double buttons = isVertical() ? button.height : button.width;
  // With buttons of 20 and a `minLength` of 250 the track gets 210. A `minLength` of 60 would
  // leave 20, so the track becomes 30 and the bar is longer than asked.
  trackLength_ = std::max(params_.minLength - 2 * buttons, shortest);
  if (isVertical()) {
    const double middle = std::max(button.width, track.width) / 2;
    // y grows upwards, so in a vertical bar the end button is at the bottom and the start button
    // on top.
    end->setPosition(middle, buttons / 2);
    track_->setPosition(middle - track.width / 2, buttons);
    track_->setContentSize({track.width, trackLength_});
    start->setPosition(middle, buttons * 1.5 + trackLength_);
    setContentSize({2 * middle, 2 * buttons + trackLength_});
  } else {
    const double middle = std::max(button.height, track.height) / 2;
    start->setPosition(buttons / 2, middle);
    track_->setPosition(buttons, middle - track.height / 2);
    track_->setContentSize({trackLength_, track.height});
    end->setPosition(buttons * 1.5 + trackLength_, middle);
    setContentSize({2 * buttons + trackLength_, 2 * middle});
  }
  bar_->setContentSize(getContentSize());
  bar_->setVisible(params_.maxLength > params_.minLength);
  showThumb();
}

void ScrollBar::showThumb() {
  const Size size = thumb_->getContentSize();
  // A view of 250, content of 500 and a track of 210 give a thumb of 105 and a travel of 105. At
  // 50 percent the offset is 52.5. The inner `max` prevents a division by zero, and `clamp` needs
  // a track of at least `shortest`, which `build` ensures.
  const double length =
      std::clamp(params_.minLength / std::max(params_.maxLength, 1.0) * trackLength_, shortest, trackLength_);
  travel_ = trackLength_ - length;
  const double offset = params_.curPercent * travel_ / 100;
  thumb_->setContentSize(isVertical() ? Size{size.width, length} : Size{length, size.height});
  thumb_->setPosition(isVertical() ? Point{0, travel_ - offset} : Point{offset, 0});
}

void ScrollBar::drag(TouchPhase phase) {
  // Measured in the track's space, because the thumb itself moves during the drag.
  const Point finger = track_->convertToNodeSpace(thumb_->getTouchMovePosition());
  const Point way = finger - std::exchange(finger_, finger);
  // With a travel of 105, a finger moving down by 21 adds 20 percent. A thumb that fills the track
  // has no travel, and the check avoids dividing by it.
  if (phase == TouchPhase::Moved && travel_ > 0) moveBy((isVertical() ? -way.y : way.x) / travel_ * 100);
}

void ScrollBar::moveBy(double percent) {
  // A step of 10 from 95 ends at 100; another one there changes nothing and doesn't call back.
  const double goal = std::clamp(params_.curPercent + percent, 0.0, 100.0);
  if (goal != params_.curPercent) setCurPercent(goal);
}

void ScrollBar::setCurPercent(double percent, bool noTrigger) {
  // Written as a negated range so that NaN is refused too.
  if (!(percent >= 0 && percent <= 100)) return refuse("setcurPercent, percent 0-100 value is:", percent);
  const double old = std::exchange(params_.curPercent, percent);
  showThumb();
  // Comes last, so the handler already sees the new value and thumb.
  if (!noTrigger) params_.onChange(*this, percent, old);
}

void ScrollBar::setMaxLength(double length) {
  if (!(length >= 0)) return refuse("maxLength value must over 0, ", length);
  params_.maxLength = length;
  lengthChanged();
}

void ScrollBar::setMinLength(double length) {
  if (!(length > 0)) return refuse("minLength value must over 0, ", length);
  params_.minLength = length;
  lengthChanged();
}

void ScrollBar::lengthChanged() {
  bar_->setVisible(params_.maxLength > params_.minLength && !params_.autoHide);
  showThumb();
}

std::shared_ptr<ScrollBar> newScrollBar(const ScrollBarParams& params) {
  return newControl<ScrollBar>(params);
}

}  // namespace PVUI
