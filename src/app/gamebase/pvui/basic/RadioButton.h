// Radio buttons and their groups.
#pragma once

#include "app/gamebase/pvui/basic/CheckBox.h"

namespace PVUI {

class RadioGroup;

struct RadioButtonParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = POINT_CENTER;
  bool selected = false, enabled = true;
  Text text = "";
  CheckBoxStyle style = {};
  Callback<pv::CheckBox&, bool> onChange = {};  // for a button without a group
  int index = 0;                                // its position in the group, from 1
  std::weak_ptr<RadioGroup> father = {};
};

class RadioButton : public pv::CheckBox {
 public:
  explicit RadioButton(const RadioButtonParams& params);
  void build() override;

  void setEnabled(bool value) override;
  void setText(const Text& text);

 protected:
  void touched(pv::TouchPhase phase, pv::Touch& touch) override;

 private:
  void captionTapped();

  RadioButtonParams params_;
  CheckBoxCaption caption_;
};
std::shared_ptr<RadioButton> newRadioButton(const RadioButtonParams& params = {});

/// The event passed to a group's `onChange`.
enum class RadioEvent { SelectChanged };

struct RadioGroupParams {
  struct Entry {
    double x = 0, y = 0;
    Text text = "";
  };
  double x = 0, y = 0;
  std::vector<Entry> dataProvider = {};
  int selectedButtonIndex = 0;  // 0: no initial selection
  bool enabled = true;
  bool allowedNoSelection = false;  // false: the first button is selected, and calls back
  CheckBoxStyle style = {};
  Callback<RadioButton&, int, RadioEvent> onChange = {};
};

/// Positions count from 1; 0 is none. Code can still change the selection of a disabled group.
class RadioGroup : public pv::RadioGroup {
 public:
  explicit RadioGroup(const RadioGroupParams& params) : params_(params) {}
  void build() override;

  // Calls `onChange`, even if the button was already selected. A button outside the group is ignored.
  void setSelectedButton(int index) { setSelectedButtonIndex(index); }
  void setSelectedButton(const std::shared_ptr<RadioButton>& button);
  void setSelectedButtonIndex(int index) { pv::RadioGroup::setSelectedButton(index - 1); }
  int getSelectedButtonIndex() const { return pv::RadioGroup::getSelectedButtonIndex() + 1; }
  void setSelectedButtonWithoutEvent(int index) { pv::RadioGroup::setSelectedButtonWithoutEvent(index - 1); }
  std::shared_ptr<RadioButton> getRadioButtonByIndex(int index) const;

 private:
  RadioGroupParams params_;
};
std::shared_ptr<RadioGroup> newRadioGroup(const RadioGroupParams& params);

}  // namespace PVUI
