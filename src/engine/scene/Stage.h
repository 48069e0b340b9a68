// The lists of per-frame updates and of lifted nodes. Internal to the engine.
#pragma once

#include "engine/scene/Node.h"

namespace pv {

struct Stage {
  static void setUpdate(Node& node, std::function<void(double)> update, int priority);
  static void setAfterUpdate(Node& node, std::function<void()> call, int priority);
  /// Calls `animate` of the node in each frame from now on, before all updates, until it leaves the stage.
  static void animate(Node& node);
  static void runAnimations(double seconds);
  /// Ends the updates of a node that is cleaned up.
  static void forget(Node& node);
  /// True if the node is drawn later, above the whole tree.
  static bool lift(Node& node, const DrawState& parent);
};

}  // namespace pv
