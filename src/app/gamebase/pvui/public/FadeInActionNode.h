// A banner that swings in from the left, rests, and leaves to the right.
#pragma once

#include "app/gamebase/pvui/basic/Node.h"
#include "engine/scene/Ending.h"

namespace UIPublic {

struct FadeInActionParams {
  double x = 0, y = 0, width = 0, height = 0;  // of the clipping area
  std::optional<pv::Point> anchorPoint = {};
  std::function<pv::Node::Ptr()> itemTemplate = {};
  /// Called once, after it has removed itself or was removed.
  pv::OwnedCallback<pv::Ending::Cause> onEnd = {};
};
std::shared_ptr<pv::ClippingRectangleNode> newFadeInActionNode(const FadeInActionParams& params);

}  // namespace UIPublic
