// The running scene and the screen.
#pragma once

#include "engine/scene/Node.h"

namespace pv {

/// A root node of the screen's size.
class Scene : public Node {
 public:
  Scene();

  /// Swaps inside the call: the old scene exits and is cleaned up, the new one enters. An empty one leaves
  /// none.
  static void run(const std::shared_ptr<Scene>& scene);
  static std::shared_ptr<Scene> running();

  /// The frame's phases of node updates and of what comes after them.
  static void update(double seconds);
  /// Draws the running scene, then what is lifted above it.
  static void drawAll(Canvas& canvas);
};

/// The screen in design pixels: 750 wide, 1334 high or more.
Size winSize();
void setWinSize(Size size);

}  // namespace pv
