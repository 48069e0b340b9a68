// A button for each of two states, of which one is there.
#pragma once

#include "app/gamebase/pvui/basic/BaseButton.h"

namespace PVUI {

class ToggleButton;

struct ToggleButtonParams {
  struct Style {
    std::optional<BaseButtonStyle> toggle = {}, distoggle = {};  // instead of the usual looks
  };
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};
  pv::Point anchorPoint = POINT_CENTER;
  bool isToggle = true;
  bool enabled = true;
  Style style = {};
  pv::Node::Ptr toggleNode = {}, distoggleNode = {};  // shown on the buttons
  bool noAutoChange = false;                          // taps only report; the caller changes the state
  /// With the state after the tap, its node and that of the other state.
  Callback<ToggleButton&, bool, const pv::Node::Ptr&, const pv::Node::Ptr&> onClick = {};
};

class ToggleButton : public pv::Widget {
 public:
  explicit ToggleButton(const ToggleButtonParams& params) : params_(params) {}
  void build() override;

  /// Not reported.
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
