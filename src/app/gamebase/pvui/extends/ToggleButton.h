// A two-state button, made of one button for each state.
#pragma once

#include "app/gamebase/pvui/basic/BaseButton.h"

namespace PVUI {

class ToggleButton;

struct ToggleButtonParams {
  struct Style {
    std::optional<BaseButtonStyle> toggle = {}, distoggle = {};  // replace the default styles
  };
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};
  pv::Point anchorPoint = POINT_CENTER;
  bool isToggle = true;
  bool enabled = true;
  Style style = {};
  pv::Node::Ptr toggleNode = {}, distoggleNode = {};  // shown on the buttons
  bool noAutoChange = false;                          // a tap only calls back; the caller sets the state
  /// Gets the state after the tap, its node, and the other state's node.
  Callback<ToggleButton&, bool, const pv::Node::Ptr&, const pv::Node::Ptr&> onClick = {};
};

class ToggleButton : public pv::Widget {
 public:
  explicit ToggleButton(const ToggleButtonParams& params) : params_(params) {}
  void build() override;

  /// Does not call `onClick`.
  void setToggle(bool isToggle);
  bool getToggle() const { return params_.isToggle; }
  void setToggleEnable(bool isEnable);
  bool getToggleEnable() const { return params_.enabled; }

 private:
  std::shared_ptr<SimpleButton> newItem(const BaseButtonStyle& style, const pv::Node::Ptr& node);
  void tapped();

  ToggleButtonParams params_;
  std::shared_ptr<SimpleButton> on_, off_;
};
std::shared_ptr<ToggleButton> newToggleButton(const ToggleButtonParams& params = {});

}  // namespace PVUI
