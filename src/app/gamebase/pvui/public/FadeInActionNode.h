// A banner that swings in from the left, rests, and leaves to the right.
#pragma once

#include "app/gamebase/pvui/basic/Node.h"

namespace UIPublic {

struct FadeInActionParams {
  double x = 0, y = 0, width = 0, height = 0;  // of the strip in which it is seen
  std::optional<pv::Point> anchorPoint = {};
  std::function<pv::Node::Ptr()> itemTemplate = {};
  PVUI::Callback<> onEnd = {};  // after it has removed itself
};
std::shared_ptr<pv::ClippingRectangleNode> newFadeInActionNode(const FadeInActionParams& params);

}  // namespace UIPublic
