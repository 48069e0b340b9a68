// Actions animate a node. `node->runAction(Act::sequence({Act::moveBy(0.3, {0, 40}),
// Act::removeSelf()}))`
#pragma once

#include <vector>

#include "engine/scene/Ease.h"
#include "engine/scene/Node.h"

namespace pv {

/// An action runs on one node at a time.
class Action {
 public:
  using Ptr = std::shared_ptr<Action>;
  virtual ~Action() = default;
  /// The length in seconds; infinite for what never ends by itself.
  virtual double duration() const = 0;
  /// Called before the first `at`, and again each time the action starts over.
  virtual void start(Node&) {}
  /// Leaves the node as it is `seconds` after the start. The last call gets the duration itself.
  virtual void at(Node& node, double seconds) = 0;
};

/// The first step comes in the next frame; with a duration of 0 it is the last. What a long frame leaves over
/// goes to the next member of a sequence. Stopping leaves the node as it is and makes no further call.
namespace Act {

Action::Ptr delay(double seconds);
Action::Ptr moveTo(double seconds, Point to);
/// Moves the node by a distance. Several such actions at once add up.
Action::Ptr moveBy(double seconds, Point by);
/// Moves the node along a cubic curve.
Action::Ptr bezierTo(double seconds, Point control1, Point control2, Point to);
Action::Ptr scaleTo(double seconds, double x, double y);
Action::Ptr scaleTo(double seconds, double scale);
Action::Ptr scaleBy(double seconds, double factor);
/// Turns the node to the angle as given, never the shorter way.
Action::Ptr rotateTo(double seconds, double degrees);
Action::Ptr rotateBy(double seconds, double degrees);
Action::Ptr fadeTo(double seconds, double opacity);
Action::Ptr fadeIn(double seconds);
Action::Ptr fadeOut(double seconds);
Action::Ptr value(double seconds, double from, double to, std::function<void(double)> set);
/// Calls `show(index)` for 0 to count - 1, each for the same time.
Action::Ptr frames(double seconds, int count, std::function<void(int)> show);
Action::Ptr call(std::function<void()> function);
Action::Ptr show();
Action::Ptr hide();
Action::Ptr removeSelf(bool cleanup = true);

Action::Ptr sequence(std::vector<Action::Ptr> actions);
/// Runs all actions at once, and lasts as long as the longest.
Action::Ptr spawn(std::vector<Action::Ptr> actions);
Action::Ptr repeat(Action::Ptr action, int times);
Action::Ptr repeatForever(Action::Ptr action);
/// `Act::ease(Act::moveBy(1, {0, 40}), Ease::expoOut)`
Action::Ptr ease(Action::Ptr action, Ease::Curve curve);

}  // namespace Act

/// Advances all actions. Called once a frame.
void stepActions(double seconds);

}  // namespace pv
