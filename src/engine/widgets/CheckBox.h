// Boxes to tick, alone or one of many.
#pragma once

#include "engine/widgets/Skin.h"
#include "engine/widgets/Widget.h"

namespace pv {

class RadioGroup;

/// A tap ticks it or takes the tick away, and is reported; calls are silent.
class CheckBox : public Widget {
 public:
  struct Skins {
    Skin box, cross;                  // the cross lies over the box
    Skin boxDisabled, crossDisabled;  // none: the others, grey
  };
  explicit CheckBox(Skins skins = {});
  void setSkins(Skins skins);
  /// Until a size is set, it is as large as the picture of the box.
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

/// Keeps one of its boxes selected. They count from 0 and may stand anywhere. The first one is selected and
/// reported as soon as it comes, unless none is allowed.
class RadioGroup : public Node {
 public:
  void setAllowedNoSelection(bool on) { noneAllowed_ = on; }
  void addRadioButton(const std::shared_ptr<CheckBox>& button);
  int getNumberOfRadioButtons() const { return static_cast<int>(buttons_.size()); }
  std::shared_ptr<CheckBox> getRadioButtonByIndex(int index) const;

  /// Reported, also when it was selected before. An index that does not exist changes nothing.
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
