/*
 * Maps the x of a touch to a whole percentage and draws the track, the part filled so far and the
 * thumb from it. Both touches and code go through setPercent(), but only touched() compares the
 * old value with the new one and calls the callback.
 */
#include "engine/widgets/Slider.h"

namespace pv {

Slider::Slider(Skin track, Skin fill, Skin thumb) {
  setSkins(std::move(track), std::move(fill), std::move(thumb));
  setTouchEnabled(true);
  setPropagateTouchEvents(false);
}

void Slider::setSkins(Skin track, Skin fill, Skin thumb) {
  track_ = std::move(track);
  fill_ = std::move(fill);
  thumb_ = std::move(thumb);
  // Calls the Node version, since the override would set `ownSize_` and keep later skins from
  // changing the size.
  if (!ownSize_)
    Node::setContentSize({track_.size().width, std::max(track_.size().height, thumb_.size().height)});
}

void Slider::setContentSize(Size size) {
  ownSize_ = true;
  Node::setContentSize(size);
}

void Slider::setPercent(double percent) {
  // Infinity gives 0 too, not 100.
  percent_ = std::isfinite(percent) ? static_cast<int>(std::clamp(percent, 0.0, 100.0)) : 0;
}

void Slider::touched(TouchPhase phase, Touch& touch) {
  // Without a width the division below would have no usable result.
  if (phase == TouchPhase::Cancelled || !(getContentSize().width > 0)) return;
  const int before = percent_;
  // The allowance keeps a finger on the mark of 40 from counting as 39.
  setPercent(convertToNodeSpace(touch.point).x / getContentSize().width * 100 + 1e-6);
  if (percent_ == before) return;
  if (const auto callback = onChange_) callback(*this, percent_);
}

void Slider::draw(Canvas& canvas, const DrawState& state) {
  DrawState own = state;
  own.effect.grey = own.effect.grey || !isEnabled();
  const Size size = getContentSize(), thumb = thumb_.size();
  const double filled = size.width * percent_ / 100;
  // The track is as high as its picture, in the middle of a higher slider.
  const auto strip = [&](const Skin& skin, double width) {
    const double height = std::min(size.height, skin.size().height);
    if (width > 0) skin.draw(canvas, {0, (size.height - height) / 2, width, height}, own);
  };
  strip(track_, size.width);
  strip(fill_, filled);
  const double zoom = isHighlighted() ? 1.2 : 1;
  // The thumb is centred on the end of the fill, so at 0 and 100 half of it lies outside the
  // slider.
  thumb_.draw(canvas,
              {filled - thumb.width * zoom / 2, (size.height - thumb.height * zoom) / 2, thumb.width * zoom,
               thumb.height * zoom},
              own);
}

}  // namespace pv
