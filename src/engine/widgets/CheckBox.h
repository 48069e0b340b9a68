// Check boxes and radio groups.
#pragma once

#include "engine/widgets/Skin.h"
#include "engine/widgets/Widget.h"

namespace pv {

class RadioGroup;

/// A tap toggles it and calls `onChange`. `setSelected` does not call it.
class CheckBox : public Widget {
 public:
  struct Skins {
    Skin box, cross;                  // the cross lies over the box
    Skin boxDisabled, crossDisabled;  // default: the normal ones in grey
  };
  explicit CheckBox(Skins skins = {});
  void setSkins(Skins skins);
  /// The default size is that of the box picture.
  void setContentSize(Size size) override;

  void setSelected(bool on) { selected_ = on; }
  bool isSelected() const { return selected_; }
  void onChange(std::function<void(CheckBox&, bool selected)> callback) { onChange_ = std::move(callback); }

  void draw(Canvas& canvas, const DrawState& state) override;
  bool reacts() const override { return true; }

 protected:
  void touched(TouchPhase phase, Touch& touch) override;

 private:
  friend class RadioGroup;
  void report();

  Skins skins_;
  std::function<void(CheckBox&, bool)> onChange_;
  std::weak_ptr<Node> group_;
  bool selected_ = false, ownSize_ = false;
};

/// Keeps one of its check boxes selected. They are indexed from 0 and may have any parent. The first one
/// added is selected, with a call of `onChange`, unless no selection is allowed.
class RadioGroup : public Node {
 public:
  void setAllowedNoSelection(bool on) { noneAllowed_ = on; }
  void addRadioButton(const std::shared_ptr<CheckBox>& button);
  int getNumberOfRadioButtons() const { return static_cast<int>(buttons_.size()); }
  std::shared_ptr<CheckBox> getRadioButtonByIndex(int index) const;

  /// Calls `onChange`, even if the button was already selected. An invalid index is ignored.
  void setSelectedButton(int index);
  void setSelectedButtonWithoutEvent(int index);
  int getSelectedButtonIndex() const;  // -1: none
  void onChange(std::function<void(CheckBox&, int index)> callback) { onChange_ = std::move(callback); }

 private:
  friend class CheckBox;
  void tapped(const CheckBox& button);

  std::vector<std::shared_ptr<CheckBox>> buttons_;
  std::function<void(CheckBox&, int)> onChange_;
  bool noneAllowed_ = false;
};

}  // namespace pv
