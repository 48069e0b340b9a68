// Fingers and those who listen to them. The mouse is one finger.
#pragma once

#include "engine/scene/Node.h"

namespace pv {

struct Touch {
  int finger = 0;
  Point start, previous, point;  // on the screen
  /// Turns the rest of this touch into `cancelled` for all listeners beneath the one that is being called.
  void stopPropagation() { stopped = true; }
  bool stopped = false;
};

/// Set on a node by `setTouchListener`. Asked from front to back as drawn, children before their parents; a claim that
/// swallows ends the search, after any other those beneath are asked too. Hidden branches, points cut off by a clip and
/// nodes that hold another finger are not asked.
struct TouchListener {
  std::function<bool(Touch&)> began;  // answers whether the touch is claimed; may change `swallow` for it
  std::function<void(Touch&)> moved, ended, cancelled;
  bool swallow = true;
};

namespace TouchDispatch {
void down(int finger, Point onScreen);
void move(int finger, Point onScreen);
void up(int finger, Point onScreen);
void cancelAll();  // the window lost the focus
/// The wheel scrolls what lies under the pointer.
void wheel(Point onScreen, Point steps);
/// What would be asked for a touch at this place, from front to back.
std::vector<Node::Ptr> listenersAt(Point onScreen);
}  // namespace TouchDispatch

}  // namespace pv
