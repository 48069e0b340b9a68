// Keeps the states of red points by id, and puts a red point on any node. A view that shows them overrides
// `updateRedPoint`. All red dots of the game are prompts instead: see `UIPublic::newRedDot`.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/scene/Node.h"

namespace RedPointTipsManager {

/// Raises `PUBLIC_RED_POINT_UPDATE`, also if nothing has changed. The event `PUBLIC_RED_POINT_SET` does the
/// same, and refreshes the open views too.
void setRedPointState(int id, bool isOn);
/// Absent for an id that was never set.
std::optional<bool> getRedTip(int id);
const std::map<int, bool>& getRedTipMap();

struct RedPoint {
  pv::Node::Ptr node;
  bool visible = false;
  std::optional<pv::Point> pos = {};  // of a new point; default: the node's upper right corner
  std::optional<std::string> text = {};
};
/// Shows, updates or removes the red point of a node, and returns it while it is shown.
pv::Node::Ptr updateRedPoint(const RedPoint& args);

}  // namespace RedPointTipsManager
