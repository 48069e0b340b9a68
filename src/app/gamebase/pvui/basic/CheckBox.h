// A check box with a caption that also toggles it.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Box.h"
#include "engine/widgets/CheckBox.h"

namespace PVUI {

class ControlButton;
class Label;

/// The look of a check box or a radio button.
struct CheckBoxStyle {
  struct Skins {
    std::optional<std::string> bgNormal = {}, bgDisabled = {}, cross = {}, crossDisabled = {};
  };
  struct Labels {
    TextStyle normal = {}, disabled = {};
  };
  Skins skin = {};
  Labels label = {};
  std::optional<pv::Point> labelOffset = {};

  /// This style, with unset pictures taken from the defaults of `uiType`.
  CheckBoxStyle over(const char* uiType, pv::Point usualOffset) const;
  pv::CheckBox::Skins skins() const;
};

/// The caption of a check box or radio button. It lies beside the box and is not part of its size.
class CheckBoxCaption {
 public:
  /// Null until a text is set.
  const std::shared_ptr<ControlButton>& button() const { return button_; }
  void setText(const Text& text, const CheckBoxStyle& style, bool enabled, std::function<void()> onClick);
  void setEnabled(bool value, const CheckBoxStyle& style);

 private:
  std::shared_ptr<ControlButton> button_;
  std::shared_ptr<Label> label_;
};

struct CheckBoxParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = POINT_CENTER;
  bool selected = false, enabled = true;
  Text text = "";
  CheckBoxStyle style = {};
  /// Gets the inner box, whose `setSelected` calls no callback and so can undo the change.
  Callback<pv::CheckBox&, bool> onChange = {};
};

class CheckBox : public pv::Box {
 public:
  explicit CheckBox(const CheckBoxParams& params);
  void build() override;

  /// Calls `onChange` if the value changes.
  void setSelected(bool value);
  bool isSelected() const { return box_->isSelected(); }
  void setEnabled(bool value) override;
  void setText(const Text& text);
  /// How much the caption grows while pressed.
  void setLabelZoomScale(double value);

 private:
  CheckBoxParams params_;
  std::shared_ptr<pv::CheckBox> box_;
  CheckBoxCaption caption_;
};
std::shared_ptr<CheckBox> newCheckBox(const CheckBoxParams& params = {});

}  // namespace PVUI
