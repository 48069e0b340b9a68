/*
 * Combines an engine check box with a clickable caption, so that a tap on either one toggles the
 * same value. The inner box holds the selected state, and both routes end in the caller's
 * `onChange`. The constructor completes the style before `build` uses it. The caption is created
 * with the first text and reused afterwards, and its button must be measured again whenever the
 * text or style changes.
 */
#include "app/gamebase/pvui/basic/CheckBox.h"

#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace PVUI {

CheckBoxStyle CheckBoxStyle::over(const char* uiType, Point usualOffset) const {
  const auto picture = [&](const std::optional<std::string>& own, const char* name) {
    return own ? own : ResManager::getUIRes(uiType, name);
  };
  // The caller's own picture wins over the one looked up for `uiType`. Filling in the offset as
  // well lets `CheckBox::setText` dereference it unchecked.
  return {{picture(skin.bgNormal, "bg_normal"), picture(skin.bgDisabled, "bg_disabled"),
           picture(skin.cross, "cross"), picture(skin.crossDisabled, "cross_disabled")},
          {newTextStyle(label.normal), newTextStyle(label.disabled.over({.color = COLOR_GRAY_9}))},
          labelOffset.value_or(usualOffset)};
}

pv::CheckBox::Skins CheckBoxStyle::skins() const {
  // Call this only on a result of `over`: dereferencing an unset picture is undefined behaviour.
  return {*skin.bgNormal, *skin.cross, *skin.bgDisabled, *skin.crossDisabled};
}

void CheckBoxCaption::setText(const Text& text, const CheckBoxStyle& style, bool enabled,
                              std::function<void()> onClick) {
  // `onClick` is used only when the button is created; later calls just change the text.
  if (!button_) {
    label_ = newLabel({.anchorPoint = POINT_LEFT_CENTER, .style = style.label.normal});
    button_ = newControlButton(
        {.anchorPoint = POINT_LEFT_CENTER, .curFaceNode = label_, .onClick = std::move(onClick)});
    // Has to wait until `button_` exists, as `setEnabled` returns early without it.
    setEnabled(enabled, style);
  }
  label_->setText(text);
  button_->updateContentSize();
}

void CheckBoxCaption::setEnabled(bool value, const CheckBoxStyle& style) {
  // Skipping an unchanged value also keeps the old style passed to `changeStyle` below true to
  // what the label shows.
  if (!button_ || button_->isEnabled() == value) return;
  button_->setEnabled(value);
  const auto& [normal, disabled] = style.label;
  changeStyle(*label_, value ? disabled : normal, value ? normal : disabled);
  button_->updateContentSize();
}

CheckBox::CheckBox(const CheckBoxParams& params) : pv::Box(Row), params_(params) {
  params_.style = params.style.over(UIType::CHECK_BOX, {-5, 0});
}

void CheckBox::build() {
  box_ = make<pv::CheckBox>(params_.style.skins());
  box_->setSelected(params_.selected);
  box_->onChange([this](pv::CheckBox& box, bool selected) { params_.onChange(box, selected); });
  box_->setLayoutParameter(LayoutParameter{.gravity = Gravity::CenterVertical, .right = 8});
  addChild(box_);
  // Only the inner box counts here, which leaves the caption outside the control's size.
  setContentSize(box_->getContentSize());
  if (!params_.text.text().empty()) setText(params_.text);
  setEnabled(params_.enabled);
  forceDoLayout();
}

void CheckBox::setSelected(bool value) {
  if (value == isSelected()) return;
  box_->setSelected(value);
  // The inner setter calls no callback, so it is called here. Taps on the caption come this way
  // too, while taps on the box use the handler set in `build`.
  params_.onChange(*box_, value);
}

void CheckBox::setEnabled(bool value) {
  if (value == isEnabled()) return;
  pv::Box::setEnabled(value);
  box_->setEnabled(value);
  caption_.setEnabled(value, params_.style);
  layOutLater();
}

void CheckBox::setText(const Text& text) {
  // Checked before the call below creates the button, so that it is added as a child only once.
  const bool isNew = !caption_.button();
  caption_.setText(text, params_.style, isEnabled(), [this] { setSelected(!isSelected()); });
  if (isNew) {
    const Point offset = *params_.style.labelOffset;
    caption_.button()->setLayoutParameter(
        LayoutParameter{.gravity = Gravity::CenterVertical, .left = offset.x, .top = offset.y});
    addChild(caption_.button());
  }
  forceDoLayout();
}

void CheckBox::setLabelZoomScale(double value) {
  if (caption_.button()) caption_.button()->setZoomScale(value);
}

std::shared_ptr<CheckBox> newCheckBox(const CheckBoxParams& params) { return newControl<CheckBox>(params); }

}  // namespace PVUI
