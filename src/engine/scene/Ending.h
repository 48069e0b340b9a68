// The end callback of an effect.
#pragma once

#include <limits>

#include "engine/scene/Node.h"

namespace pv {

/// Reports exactly once: when its time is over, or when its node has been cleaned up or dropped before. The
/// time is its own, so it also runs out for a node that is off stage or whose actions were stopped.
///
/// The report comes after the actions of a frame, never inside a call that removes something, and not at all
/// once the game restarts or ends. The node lives until then; anything else that the report touches may be
/// gone, so wrap it in `owned(…)`.
class Ending {
 public:
  enum Cause { TimeOver, Removed };
  using Report = std::function<void(Cause)>;
  static constexpr double NEVER = std::numeric_limits<double>::infinity();

  /// The time starts with the next frame, as that of an action does. Without a node only the time counts.
  static std::weak_ptr<Ending> watch(const Node::Ptr& node, double seconds, Report report);

  /// Sets when the time is over, counted from its start.
  void setSeconds(double seconds) { seconds_ = seconds; }
  void startOver();
  double passed() const { return passed_; }
  /// Reports at once, unless it has already: for an effect that knows by itself when it is over.
  void reportNow();

  /// Makes the reports that are due, oldest first. Called once a frame.
  static void step(double seconds);

 private:
  Node::Ptr node_;
  Report report_;
  double seconds_ = 0, passed_ = 0;
  std::uint64_t begun_ = 0;  // the frame
  bool cleanedUp_ = false;
};

}  // namespace pv
