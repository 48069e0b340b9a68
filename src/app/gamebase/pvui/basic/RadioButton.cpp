/*
 * Builds check boxes that a touch can switch on but not off, and groups that select among them. A
 * tap on the box goes through the engine class, while a tap on the caption goes to the group if
 * there is one and otherwise selects the button directly. The engine counts places from 0 and the
 * code here from 1, so every crossing shifts by one. The group owns its buttons as children; they
 * refer back to it weakly.
 */
#include "app/gamebase/pvui/basic/RadioButton.h"

#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamedefine/client/UIType.h"

using namespace pv;

namespace PVUI {

RadioButton::RadioButton(const RadioButtonParams& params) : params_(params) {
  params_.style = params.style.over(UIType::RADIO_BUTTON, {5, 0});
}

void RadioButton::build() {
  setSkins(params_.style.skins());
  // Set before the handler is registered, so the initial state doesn't reach the caller's
  // `onChange`.
  pv::CheckBox::setSelected(params_.selected);
  pv::CheckBox::onChange([this](pv::CheckBox& box, bool selected) { params_.onChange(box, selected); });
  if (!params_.text.text().empty()) setText(params_.text);
  setEnabled(params_.enabled);
}

void RadioButton::setEnabled(bool value) {
  if (value == isEnabled()) return;
  pv::CheckBox::setEnabled(value);
  caption_.setEnabled(value, params_.style);
}

void RadioButton::setText(const Text& text) {
  // Must be read before `caption_.setText`, which creates the button on first use. Later texts
  // keep its position and parent.
  const bool isNew = !caption_.button();
  caption_.setText(text, params_.style, isEnabled(), [this] { captionTapped(); });
  if (!isNew) return;
  const Point offset = *params_.style.labelOffset;
  // A 40 by 40 box with an offset of 5, 0 puts the caption at 45, 20.
  caption_.button()->setPosition(getContentSize().width + offset.x, getContentSize().height / 2 + offset.y);
  addChild(caption_.button());
}

void RadioButton::touched(TouchPhase phase, Touch& touch) {
  if (!isSelected()) pv::CheckBox::touched(phase, touch);
}

void RadioButton::captionTapped() {
  if (const auto group = params_.father.lock(); group && params_.index > 0)
    return group->setSelectedButtonIndex(params_.index);
  if (isSelected()) return;
  setSelected(true);
  params_.onChange(*this, true);
}

void RadioGroup::build() {
  setAllowedNoSelection(params_.allowedNoSelection);
  // Registered before any button is added, because adding the first one can already select it and
  // call back.
  pv::RadioGroup::onChange([this](pv::CheckBox& button, int index) {
    params_.onChange(static_cast<RadioButton&>(button), index + 1, RadioEvent::SelectChanged);
  });
  int index = 0;
  for (const auto& entry : params_.dataProvider) {
    // `shared_from_this` needs a group already owned by a `shared_ptr`, so this can't run from the
    // constructor.
    const auto button = newRadioButton({.x = entry.x,
                                        .y = entry.y,
                                        .enabled = params_.enabled,
                                        .text = entry.text,
                                        .style = params_.style,
                                        .index = ++index,
                                        .father = std::static_pointer_cast<RadioGroup>(shared_from_this())});
    addRadioButton(button);
    addChild(button);
  }
  setSelectedButtonIndex(params_.selectedButtonIndex);
}

void RadioGroup::setSelectedButton(const std::shared_ptr<RadioButton>& button) {
  for (int index = 1; index <= getNumberOfRadioButtons(); ++index)
    if (getRadioButtonByIndex(index) == button) return setSelectedButtonIndex(index);
}

std::shared_ptr<RadioButton> RadioGroup::getRadioButtonByIndex(int index) const {
  return std::static_pointer_cast<RadioButton>(pv::RadioGroup::getRadioButtonByIndex(index - 1));
}

std::shared_ptr<RadioButton> newRadioButton(const RadioButtonParams& params) {
  return newControl<RadioButton>(params);
}

std::shared_ptr<RadioGroup> newRadioGroup(const RadioGroupParams& params) {
  auto group = make<RadioGroup>(params);
  group->setPosition(params.x, params.y);
  return group;
}

}  // namespace PVUI
