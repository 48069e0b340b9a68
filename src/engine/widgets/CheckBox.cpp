/*
 * Check boxes that toggle themselves, and groups that keep at most one of theirs selected. A tap
 * on a grouped box goes to `RadioGroup::tapped`, which changes the selection and calls the group's
 * callback, then the box's own. The box knows its group only weakly, while the group owns its
 * boxes.
 */
#include "engine/widgets/CheckBox.h"

namespace pv {

CheckBox::CheckBox(Skins skins) {
  setSkins(std::move(skins));
  setTouchEnabled(true);
}

void CheckBox::setSkins(Skins skins) {
  skins_ = std::move(skins);
  if (!ownSize_) Node::setContentSize(skins_.box.size());
}

void CheckBox::setContentSize(Size size) {
  ownSize_ = true;
  Node::setContentSize(size);
}

void CheckBox::touched(TouchPhase phase, Touch&) {
  if (phase != TouchPhase::Ended) return;
  // The cast holds because only `addRadioButton` sets `group_`. Once the group is gone, the box
  // toggles like a plain one.
  if (const auto group = std::static_pointer_cast<RadioGroup>(group_.lock())) return group->tapped(*this);
  selected_ = !selected_;
  report();
}

void CheckBox::report() {
  // Calls a copy, so that the callback may replace `onChange_` while it runs.
  if (const auto callback = onChange_) callback(*this, selected_);
}

void CheckBox::draw(Canvas& canvas, const DrawState& state) {
  const auto layer = [&](const Skin& normal, const Skin& disabled) {
    DrawState own = state;
    if (!isEnabled() && !disabled) own.effect.grey = true;
    const Skin& skin = !isEnabled() && disabled ? disabled : normal;
    const Size all = getContentSize(), size = skin.size();
    // Pictures of other sizes than the box's keep theirs, in its middle.
    const double scale = skins_.box.size().width > 0 ? all.width / skins_.box.size().width : 1;
    const Size shown = &normal == &skins_.box ? all : Size{size.width * scale, size.height * scale};
    skin.draw(canvas,
              {(all.width - shown.width) / 2, (all.height - shown.height) / 2, shown.width, shown.height},
              own);
  };
  layer(skins_.box, skins_.boxDisabled);
  if (selected_) layer(skins_.cross, skins_.crossDisabled);
}

void RadioGroup::addRadioButton(const std::shared_ptr<CheckBox>& button) {
  if (!button || std::find(buttons_.begin(), buttons_.end(), button) != buttons_.end()) return;
  button->group_ = weak_from_this();
  buttons_.push_back(button);
  // Calls the group's callback at once, so `setAllowedNoSelection` and `onChange` must come before
  // the first button to have an effect here.
  if (!noneAllowed_ && buttons_.size() == 1) setSelectedButton(0);
}

std::shared_ptr<CheckBox> RadioGroup::getRadioButtonByIndex(int index) const {
  return index >= 0 && index < getNumberOfRadioButtons() ? buttons_[static_cast<std::size_t>(index)]
                                                         : nullptr;
}

int RadioGroup::getSelectedButtonIndex() const {
  const auto found =
      std::find_if(buttons_.begin(), buttons_.end(), [](const auto& b) { return b->isSelected(); });
  return found == buttons_.end() ? -1 : static_cast<int>(found - buttons_.begin());
}

void RadioGroup::setSelectedButtonWithoutEvent(int index) {
  const auto chosen = getRadioButtonByIndex(index);
  // An invalid index leaves the selection as it was, rather than clearing it.
  if (!chosen) return;
  for (const auto& button : buttons_) button->setSelected(button == chosen);
}

void RadioGroup::setSelectedButton(int index) {
  const auto chosen = getRadioButtonByIndex(index);
  if (!chosen) return;
  // The selection is complete before the callback runs, so the callback can query the group.
  setSelectedButtonWithoutEvent(index);
  if (const auto callback = onChange_) callback(*chosen, index);
}

void RadioGroup::tapped(const CheckBox& button) {
  // A second tap neither deselects nor reports, even where no selection is allowed.
  if (button.isSelected()) return;
  const auto found =
      std::find_if(buttons_.begin(), buttons_.end(), [&](const auto& b) { return b.get() == &button; });
  // Holds its own pointer, since a callback may add buttons and so make `found` invalid. The
  // search succeeds because buttons are never taken out of a group.
  const auto chosen = *found;
  setSelectedButton(static_cast<int>(found - buttons_.begin()));
  chosen->report();
}

}  // namespace pv
