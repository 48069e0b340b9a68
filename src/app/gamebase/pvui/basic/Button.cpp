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
  ButtonStyle style = given.over(defaults);
  const bool label = given.normal.label != TextStyle{}, skin = given.normal.skin != SkinStyle{};
  if (skin && !given.normal.skin.scale9Rect) style.normal.skin.scale9Rect.reset();
  for (const auto state : {&ButtonStyle::selected, &ButtonStyle::disabled}) {
    if (label && (given.*state).label == TextStyle{}) (style.*state).label = style.normal.label;
    if (skin && (given.*state).skin == SkinStyle{}) (style.*state).skin = style.normal.skin;
  }
  return style;
}

}  // namespace

ButtonStyle ButtonStyle::over(const ButtonStyle& defaults) const {
  return {normal.over(defaults.normal), selected.over(defaults.selected), disabled.over(defaults.disabled)};
}

ButtonParams BUTTON_DEFAULT_PARAMS() {
  return {.style = plainStyle("btn_base_blue", htmlColor2C4b("#b5c8df"))};
}
ButtonStyle OrangeStyle() { return plainStyle("btn_base_orange", htmlColor2C4b("#ffffeb")); }

void Button::build() {
  params_.style =
      completed(params_.style, params_.isOrangeStyle ? OrangeStyle() : BUTTON_DEFAULT_PARAMS().style);
  const auto& [normal, selected, disabled] = params_.style;
  setZoomScale(params_.isTouchAction ? params_.zoomScale : 0);

  const Skin skin = newSkin(normal.skin);
  const auto sliced = [&](const SkinStyle& own) {
    Skin other = newSkin(own);
    if (other.insets.none()) other.insets = skin.insets;
    return other;
  };
  setSkin(Normal, skin);
  setSkin(Pressed, sliced(selected.skin));
  setSkin(Disabled, sliced(disabled.skin));
  resize(params_.width, params_.height);

  if (!params_.text.text().empty()) {
    setTitleText(params_.text.text());
    showStyle(normal);
  }
  pv::Button::onTouch([this](pv::Widget&, TouchPhase phase) { touch(phase); });
  setEnabled(params_.enabled);
  if (params_.redDotData && marks().newRedDot) {
    const auto dot = marks().newRedDot(*params_.redDotData);
    const Size size = getContentSize();
    dot->setPosition(Point{size.width, size.height} + params_.redOffsetPos);
    addChild(dot);
  }
}

void Button::touch(TouchPhase phase) {
  if (phase == TouchPhase::Began) showStyle(params_.style.selected);
  if (phase == TouchPhase::Ended) params_.onClick(*this, "click");
  if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled) showStyle(resting());
  if (isRunning()) params_.onTouch(phase, *this);  // unless the click closed its window
}

void Button::exited() {
  pv::Button::exited();
  showStyle(resting());
}

const StateStyle& Button::resting() const {
  const auto& [normal, selected, disabled] = params_.style;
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
  setTitleText(value.text());
  fit();
}

void Button::showStyle(const StateStyle& state) {
  if (getText().empty()) return;
  changeStyle(*getTitleRenderer(), std::exchange(caption_, state.label), state.label);
  fit();
}

void Button::updateTextStyle(const TextStyle& style) {
  if (getText().empty()) return;
  getTitleRenderer()->updateCommomStyle(style);
  fit();
}

void Button::setStyleType(std::string_view type) {
  if (type == "blue") setHSB(0, 0, 0);
  if (type == "orange") setHSB(3.4, 0, 0);
}

void Button::setSkinStyle(bool isOrangeStyle) {
  setSkins((isOrangeStyle ? OrangeStyle() : BUTTON_DEFAULT_PARAMS().style).normal.skin);
  resize(params_.width, params_.height);
  fit();
}

void Button::updateSkinStyle(const ButtonStyle& style) {
  setSkins(style.over(BUTTON_DEFAULT_PARAMS().style).normal.skin);
  resize(0, 0);
  fit();
}

void Button::setSkins(const SkinStyle& skin) {
  setSkin(Normal, newSkin(skin));
  setSkin(Pressed, newSkin(skin));
}

void Button::resize(double width, double height) {
  const Size picture = skin(Normal).size();
  setContentSize({width > 0 ? width : picture.width, height > 0 ? height : picture.height});
}

void Button::fit() {
  if (getText().empty()) return;
  const Size caption = getTitleRenderer()->getContentSize();
  Size size = getContentSize();
  if (caption.width >= size.width) size.width = caption.width + 2 * params_.paddingX;
  if (caption.height >= size.height) size.height = caption.height + 2 * params_.paddingY;
  setContentSize(size);
}

std::shared_ptr<Button> newButton(const ButtonParams& params) { return newControl<Button>(params); }

}  // namespace PVUI
