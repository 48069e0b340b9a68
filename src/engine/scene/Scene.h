// The running scene and the screen.
#pragma once

#include "engine/scene/Node.h"

namespace pv {

/// A root node of the screen's size.
class Scene : public Node {
 public:
  Scene();

  /// Swaps inside the call: the old scene exits and is cleaned up, the new one enters. Null leaves no
  /// running scene.
  static void run(const std::shared_ptr<Scene>& scene);
  static std::shared_ptr<Scene> running();

  /// Runs the nodes' animations, updates and after-updates. Called once a frame.
  static void update(double seconds);
  /// Draws the running scene, then the nodes with a global z.
  static void drawAll(Canvas& canvas);
};

/// The screen in design pixels: 750 wide, 1334 high or more.
Size winSize();
void setWinSize(Size size);

}  // namespace pv
