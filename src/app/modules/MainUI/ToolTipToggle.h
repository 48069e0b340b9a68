#pragma once

#include <string>

#include "app/managers/ToolTipTypes.h"
#include "engine/scene/Node.h"

/// The tooltip of a button: one tap opens it, the next closes it.
class ToolTipToggle {
 public:
  /// `corner` is the point of the button beside which the tooltip opens.
  ToolTipToggle(const std::string& idPrefix, ToolTipType tipType, pv::Point corner);
  /// Without a `father` the tooltip lies in the top layer.
  void toggle(pv::Node& button, const pv::Node::Ptr& father = {}) const;

 private:
  std::string id_;
  ToolTipType tipType_;
  pv::Point corner_;
};
