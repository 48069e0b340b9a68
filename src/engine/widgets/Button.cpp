/*
 * Draws a button from up to three skins and zooms it while it is held. A change of highlight
 * starts the animation, which moves `held_` between 0 and 1; `draw` scales the picture by it and
 * `animate` the title. The title label is made on demand and is kept centred by `sizeChanged`.
 */
#include "engine/widgets/Button.h"

#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

namespace pv {
namespace {

constexpr double zoomTime = 0.05;

}  // namespace

Button::Button(Skin normal, Skin pressed, Skin disabled)
    : skins_{std::move(normal), std::move(pressed), std::move(disabled)} {
  // Goes past the button's own `setContentSize`, which would set `ownSize_` and stop later normal
  // skins from changing the size.
  Node::setContentSize(skins_[Normal].size());
  setTouchEnabled(true);
}

void Button::setSkin(State state, Skin skin) {
  skins_[state] = std::move(skin);
  if (state == Normal && !ownSize_) Node::setContentSize(skins_[Normal].size());
}

void Button::setContentSize(Size size) {
  ownSize_ = true;
  Node::setContentSize(size);
}

const std::shared_ptr<Label>& Button::getTitleRenderer() {
  if (!title_) {
    title_ = make<Label>();
    title_->setAnchorPoint({0.5, 0.5});
    // A label made late must catch up with the state that `setEnabled` passes on to an existing
    // one.
    title_->setDiscolored(!isEnabled() && !skins_[Disabled]);
    addProtectedChild(title_);
    sizeChanged();
  }
  return title_;
}

void Button::setTitleText(const std::string& text) {
  // An empty text creates no label but does clear an existing one.
  if (title_ || !text.empty()) getTitleRenderer()->setString(text);
}

std::string Button::getTitleText() const { return title_ ? title_->getString() : std::string(); }

void Button::sizeChanged() {
  if (title_) title_->setPosition(getContentSize().width / 2, getContentSize().height / 2);
}

void Button::setEnabled(bool on) {
  Widget::setEnabled(on);
  if (title_) title_->setDiscolored(!on && !skins_[Disabled]);
}

void Button::highlightChanged() { Stage::animate(*this); }

void Button::exited() {
  Widget::exited();
  // A full step ends the zoom at once instead of leaving it halfway.
  animate(zoomTime);
}

void Button::animate(double seconds) {
  const double step = seconds / zoomTime;
  // Half of `zoomTime` moves this by 0.5, so a release midway shrinks from the size reached.
  held_ = std::clamp(held_ + (isHighlighted() ? step : -step), 0.0, 1.0);
  if (title_) title_->setScale(1 + held_ * zoomScale_);
}

void Button::draw(Canvas& canvas, const DrawState& state) {
  // The bright style wins even over disabled, but does not zoom.
  const State looks = brightStyle_ == 1 ? Pressed
                      : !isEnabled()    ? Disabled
                      : isHighlighted() ? Pressed
                                        : Normal;
  const Skin& skin = skins_[looks] ? skins_[looks] : skins_[Normal];
  const Size size = getContentSize();
  DrawState own = state;
  const double grown = held_ * zoomScale_;
  // The shift keeps the middle in place: at a width of 100 and 0.1 growth, the picture reaches
  // from -5 to 105.
  own.transform = state.transform *
                  Transform{1 + grown, 0, 0, 1 + grown, -grown * size.width / 2, -grown * size.height / 2};
  if (looks == Disabled && !skins_[Disabled]) own.effect.grey = true;
  if (looks == Pressed && skin.texture == skins_[Normal].texture)
    for (double* channel : {&own.red, &own.green, &own.blue}) *channel *= 0.8;
  skin.draw(canvas, {0, 0, size.width, size.height}, own);
}

}  // namespace pv
