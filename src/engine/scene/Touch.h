// Touch listeners and touch dispatch. The mouse is one finger.
#pragma once

#include <functional>

#include "engine/scene/Node.h"

namespace pv {

struct Touch {
  int finger = 0;
  Point start, previous, point;  // on the screen
  /// Whether a claim keeps the touch from those beneath: the listener's own setting, which `began` may
  /// change.
  bool swallow = true;
  std::weak_ptr<Node> scroller;  // the view that scrolls with this touch
  /// Turns the rest of this touch into `cancelled` for all listeners beneath the one that is being called.
  void stopPropagation() { stopped = true; }
  bool stopped = false;
};

/// Set on a node by `setTouchListener`. `began` is called from front to back as drawn, wherever the touch is,
/// until a listener claims and swallows it. Hidden branches and clipped points are skipped, and so are nodes
/// that hold another finger, though they keep the touch from those beneath. A listener that claimed the touch
/// gets its later phases, wherever the finger goes, as long as its node is on stage. Hiding the node or
/// removing the listener cancels the touch.
struct TouchListener {
  std::function<bool(Touch&)> began;  // returns whether the touch is claimed
  std::function<void(Touch&)> moved, ended, cancelled;
  std::function<bool(Point steps)> wheel;  // returns whether it could scroll
  bool swallow = true;
  bool steers = false;   // acts while the finger is down, not at its end
  bool scrolls = false;  // takes fingers from what lies in it, and does nothing at a tap
};

/// The window calls these in the frame's input phase, and so does `Headless`.
namespace TouchDispatch {
void down(int finger, Point onScreen);
void move(int finger, Point onScreen);
void up(int finger, Point onScreen);
void cancelAll();  // the window lost the focus
/// The wheel scrolls what lies under the pointer.
void wheel(Point onScreen, Point steps);
/// Asks `node` to claim the touch too, though it may lie beneath and the touch be swallowed. Only a claimant
/// calls it, from its `began`.
void join(Touch& touch, const Node::Ptr& node);
/// Cancels the touch for `node` alone.
void leave(Touch& touch, const Node::Ptr& node);
/// Cancels all touches that a node and those below it hold: what they show now is not what was pressed.
void leaveBranch(const Node& top);
/// Cancels all touches but those that steer, so that no finger that is down acts when it is lifted.
void leaveAll();
/// Call it when `top` has come to lie where something else was: a question has opened, or a row shows another
/// item. Cancels its touches like `leaveBranch`. If this is not the player's own doing, `top` and those below
/// it also take no new touch for 0.4 seconds, since a finger on its way was meant for what lay there before.
/// Views around them still scroll. His doing is what comes in the same frame as a touch or in the next, or
/// while a request of his tap is answered, for 0.3 seconds at most.
void noteChange(const Node& top);
/// The same for a row of a list. The player's own tap may have moved it beneath the finger that he has aimed
/// at another, so even then it takes no touch until 0.3 seconds after that tap.
void noteRow(const Node& row);
/// Whether the node takes no new touch because of that.
bool isSurprise(const Node& node);
/// Lets the fingers that press something in `before` go on in `now`, which has taken its place and shows the
/// same. What keeps new touches from the one keeps them from the other, too.
void handOver(const Node& before, const Node::Ptr& now);
/// The number of the tap while a finger is being lifted, else 0.
int currentTap();
/// Call it for what a double tap must not do twice. While a finger is being lifted, it keeps touches away
/// from the place of that tap for 0.3 seconds, whatever lies there by then. Changes in that time are taken
/// for the player's doing.
void guardTap();
/// Call it when the answer to that tap has come, which changes the screen there. Keeps touches away from the
/// same place for another 0.3 seconds; a touch elsewhere ends that. Whoever has touched something else since
/// then is still tapping about if he had to wait, so they are kept away everywhere. If he could go on, he
/// has, and none is kept away.
void guardAnswer(bool hadToWait);
/// Call it when the screen changes under a finger that may be tapping on, as at the end of a dialog. Keeps
/// touches away from around a tap of the last 0.6 seconds for as long again: the pause between such taps is
/// shorter.
void ignoreHaste();
/// Detects double taps. Call it at each tap, with a time that starts as 0. True for the second of two taps
/// within 260 ms; a third starts over.
bool isDoubleTap(double& lastTap);
/// All visible nodes that no clip cuts off at this place, whatever their size, from front to back.
std::vector<Node::Ptr> frontToBack(Point onScreen);
/// The node in front of `node` that keeps touches at this place from it; null when it can be reached.
Node::Ptr coverOf(const Node& node, Point onScreen);
}  // namespace TouchDispatch

}  // namespace pv
