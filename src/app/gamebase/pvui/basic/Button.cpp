/*
 * Draws a captioned picture button and keeps its caption, pictures and size in step with its
 * state. `build` first completes the caller's style, and later changes read from that stored
 * result. Touches, enabling and selecting pick one of three state styles and pass it to
 * `showStyle`, which restyles the caption and lets `fit` enlarge the button. Pictures take a
 * separate path through `showSkins`, and must be in place before `resize` reads the size of the
 * normal one.
 */
#include "app/gamebase/pvui/basic/Button.h"

#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamedefine/client/UIType.h"

using namespace pv;

namespace PVUI {
namespace {

ButtonStyle plainStyle(const char* picture, Color color) {
  const SkinStyle skin = uiSkin(UIType::BUTTON, picture, {30, 30, 12, 17});
  const StateStyle normal{newTextStyle({.color = color}), skin};
  return {
      normal, normal, {newTextStyle({.color = COLOR_GRAY_C}), {.src = "", .scale9Rect = skin.scale9Rect}}};
}

/// The whole style of a button for which the caller gave a part of it.
ButtonStyle completed(const ButtonStyle& given, const ButtonStyle& defaults) {
  // The checks below look at `given`, not `style`, because the merge has already filled the gaps
  // with defaults. A caller who sets only a normal label thus gets that label in all three states,
  // instead of the default gray when disabled.
  ButtonStyle style = given.over(defaults);
  const bool label = given.normal.label != TextStyle{}, skin = given.normal.skin != SkinStyle{};
  // The merge took the insets of the default picture, which don't belong to the caller's own
  // picture.
  if (skin && !given.normal.skin.scale9Rect) style.normal.skin.scale9Rect.reset();
  for (const auto state : {&ButtonStyle::selected, &ButtonStyle::disabled}) {
    if (label && (given.*state).label == TextStyle{}) (style.*state).label = style.normal.label;
    if (skin && (given.*state).skin == SkinStyle{}) (style.*state).skin = style.normal.skin;
  }
  return style;
}

/// The skin of a state. Without insets of its own it is sliced like the normal one.
Skin slicedLike(const SkinStyle& normal, const SkinStyle& own) {
  Skin skin = newSkin(own);
  if (skin.insets.none()) skin.insets = newSkin(normal).insets;
  return skin;
}

}  // namespace

ButtonStyle ButtonStyle::over(const ButtonStyle& defaults) const {
  return {normal.over(defaults.normal), selected.over(defaults.selected), disabled.over(defaults.disabled)};
}

ButtonParams BUTTON_DEFAULT_PARAMS() {
  return {.style = plainStyle("btn_base_blue", htmlColor2Rgba("#b5c8df"))};
}
ButtonStyle OrangeStyle() { return plainStyle("btn_base_orange", htmlColor2Rgba("#ffffeb")); }

void Button::build() {
  params_.style =
      completed(params_.style, params_.isOrangeStyle ? OrangeStyle() : BUTTON_DEFAULT_PARAMS().style);
  const auto& [normal, selected, disabled] = params_.style;
  setZoomScale(params_.isTouchAction ? params_.zoomScale : 0);

  showSkins();
  setSkin(Disabled, slicedLike(normal.skin, disabled.skin));
  // Needs the normal skin set above, whose size stands in for a width or height of 0.
  resize(params_.width, params_.height);

  if (!params_.text.text().empty()) {
    // The text comes first because `showStyle` does nothing while the caption is empty.
    setTitleText(params_.text.text());
    showStyle(normal);
  }
  pv::Button::onTouch([this](pv::Widget&, TouchPhase phase) { touch(phase); });
  setEnabled(params_.enabled);
  if (params_.redDotData && marks().newRedDot) {
    const auto dot = marks().newRedDot(*params_.redDotData);
    // Read only now, after the caption may have enlarged the button. At 100 by 40, the default
    // offset of {-16, -14} puts the dot at {84, 26}.
    const Size size = getContentSize();
    dot->setPosition(Point{size.width, size.height} + params_.redOffsetPos);
    addChild(dot);
  }
}

void Button::touch(TouchPhase phase) {
  pressed_ = phase == TouchPhase::Began || phase == TouchPhase::Moved;
  if (phase == TouchPhase::Began) showStyle(params_.style.selected);
  if (phase == TouchPhase::Ended) params_.onClick(*this, "click");
  // `resting` is evaluated after the click callback, so a button that the callback disabled or
  // selected gets the matching caption.
  if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled) showStyle(resting());
  if (isRunning()) params_.onTouch(phase, *this);  // unless the click closed its window
}

void Button::exited() {
  pv::Button::exited();
  // No end of the touch has arrived if `pressed_` is still set here, so the pressed caption is
  // undone now.
  if (std::exchange(pressed_, false)) showStyle(resting());
}

const StateStyle& Button::resting() const {
  const auto& [normal, selected, disabled] = params_.style;
  // Disabled wins over selected; `selected_` is kept, so enabling the button again brings the
  // selected look back.
  return !isEnabled() ? disabled : selected_ ? selected : normal;
}

void Button::setEnabled(bool value) {
  if (value == isEnabled()) return;
  pv::Button::setEnabled(value);
  showStyle(resting());
}

void Button::setSelected(bool value) {
  selected_ = value;
  setBrightStyle(value);
  showStyle(resting());
}

void Button::setText(const Text& value) {
  const bool isFirst = getText().empty();
  setTitleText(value.text());
  // A first text has never been styled, because `showStyle` skips empty captions. Later texts keep
  // the style and only need room.
  isFirst ? showStyle(resting()) : fit();
}

void Button::showStyle(const StateStyle& state) {
  if (getText().empty()) return;
  TextStyle label = state.label;
  if (orange_ && isEnabled()) label.color = OrangeStyle().normal.label.color;
  // `caption_` holds the last style applied here, so `changeStyle` gets both the old and the new
  // one. The early return above leaves it untouched for the same reason.
  changeStyle(*getTitleRenderer(), std::exchange(caption_, label), label);
  fit();
}

void Button::updateTextStyle(const TextStyle& style) {
  if (getText().empty()) return;
  getTitleRenderer()->updateCommomStyle(style);
  fit();
}

void Button::setStyleType(std::string_view type) {
  // Turning the hue would make the dark blue olive and the bronze rim blue, so the skins are swapped.
  if (type != (orange_ ? "blue" : "orange")) return;
  orange_ = !orange_;
  showSkins();
  showStyle(resting());
}

void Button::setSkinStyle(bool isOrangeStyle) {
  // Written into the stored style, so this choice outlasts a later switch to orange and back by
  // `setStyleType`.
  setSkins((isOrangeStyle ? OrangeStyle() : BUTTON_DEFAULT_PARAMS().style).normal.skin);
  resize(params_.width, params_.height);
  fit();
}

void Button::updateSkinStyle(const ButtonStyle& style) {
  setSkins(style.over(BUTTON_DEFAULT_PARAMS().style).normal.skin);
  // Zeros ignore the width and height from the parameters and take the picture's size.
  resize(0, 0);
  fit();
}

void Button::setSkins(const SkinStyle& skin) {
  params_.style.normal.skin = skin;
  params_.style.selected.skin = skin;
  showSkins();
}

void Button::showSkins() {
  // Either branch yields a temporary here, a copy in the case of `params_.style`; the const
  // reference keeps it alive until the function returns.
  const ButtonStyle& style = orange_ ? OrangeStyle() : params_.style;
  setSkin(Normal, newSkin(style.normal.skin));
  setSkin(Pressed, slicedLike(style.normal.skin, style.selected.skin));
}

void Button::resize(double width, double height) {
  const Size picture = skin(Normal).size();
  setContentSize({width > 0 ? width : picture.width, height > 0 ? height : picture.height});
}

void Button::fit() {
  if (getText().empty()) return;
  const Size caption = getTitleRenderer()->getContentSize();
  Size size = getContentSize();
  // Padding is added only once the caption reaches the button's edge. With width 100 and
  // `paddingX` 10, a caption of 95 changes nothing, while one of 120 widens the button to 140.
  if (caption.width >= size.width) size.width = caption.width + 2 * params_.paddingX;
  if (caption.height >= size.height) size.height = caption.height + 2 * params_.paddingY;
  setContentSize(size);
}

std::shared_ptr<Button> newButton(const ButtonParams& params) { return newControl<Button>(params); }

}  // namespace PVUI
