/*
 * Animates nodes over time. Node::runAction() puts a Run into a list in the engine's state, and
 * stepActions() advances the list once a frame, handing each due action the time since its start.
 * Leaf actions turn that time into a share of their duration and apply it to the node, while
 * Sequence, Spawn, Repeat and Eased convert it to the time of the actions they hold. Stopping
 * merely marks a run; marked runs leave the list at the end of stepActions(). Composites ask
 * stopped() between calls, since a callback may have ended their own run.
 */
#include "engine/scene/Action.h"

#include <limits>

#include "engine/core/App.h"

namespace pv {
namespace {

constexpr double allowance = 1e-9;  // 60 frames of 1/60 s make up one second
constexpr double endless = std::numeric_limits<double>::infinity();

// One action at work on one node. The raw pointer serves to compare nodes; held tells whether the
// node still lives.
struct Run {
  Node* node;
  std::weak_ptr<Node> held;
  Action::Ptr action;
  std::int64_t tag;
  std::uint64_t begun;  // frame
  // Negative until the first step, which is when the action's start() is called.
  double passed = -1;
  bool over = false;
};

struct State {
  // Shared pointers keep a run in place while a callback starts another action and the vector
  // grows.
  std::vector<std::shared_ptr<Run>> runs;
  // The run being stepped, null outside stepActions().
  std::shared_ptr<Run> now;
};

template <class Match>
void stop(const Node& node, Match match) {
  // Marks and does not erase, because stepActions() may be walking this list by index right now.
  for (const auto& run : engineState<State>().runs)
    if (run->node == &node && match(*run)) run->over = true;
}

/// A call may stop the very action that makes it.
bool stopped() {
  const auto& now = engineState<State>().now;
  return now && now->over;
}

/// Changes the node gradually.
class Change : public Action {
 public:
  // A negative or NaN duration becomes 0.
  explicit Change(double seconds) : seconds_(seconds > 0 ? seconds : 0) {}
  double duration() const override { return seconds_; }
  void at(Node& node, double seconds) override {
    // The end gives exactly 1, which also avoids 0 / 0 for a duration of 0. Under an overshooting
    // curve the part can leave 0 to 1: second 2.2 of 2 gives 1.1.
    apply(node, std::abs(seconds - seconds_) <= allowance ? 1 : seconds / seconds_);
  }

 protected:
  virtual void apply(Node& node, double part) = 0;

 private:
  double seconds_;
};

class Delay : public Change {
 public:
  using Change::Change;

 protected:
  void apply(Node&, double) override {}
};

/// Changes a value of the node gradually, from what it is at the start to one that is given or computed from
/// that.
template <class Value>
class Tween : public Change {
 public:
  using Get = Value (*)(const Node&);
  using Set = void (*)(Node&, Value);
  Tween(double seconds, Get get, Set set, std::function<Value(Value)> goal)
      : Change(seconds), get_(get), set_(set), goal_(std::move(goal)) {}
  void start(Node& node) override {
    // Read at every start, so a repeated relative change builds on its last result: scaleBy with
    // factor 2 goes from 1 to 2, then to 4.
    from_ = get_(node);
    to_ = goal_(from_);
  }

 protected:
  // The goal itself is set at the end, free of rounding from the interpolation.
  void apply(Node& node, double part) override { set_(node, part == 1 ? to_ : from_ + (to_ - from_) * part); }

 private:
  Get get_;
  Set set_;
  std::function<Value(Value)> goal_;
  Value from_{}, to_{};
};

/// Moves the node along a path from where it stands. What else moves it meanwhile is added.
class Path : public Change {
 public:
  Path(double seconds, std::function<Point(double)> path) : Change(seconds), path_(std::move(path)) {}
  void start(Node& node) override { from_ = last_ = node.getPosition(); }

 protected:
  void apply(Node& node, double part) override {
    // Whatever moved the node since the last step shifts the origin of the path. With from_ 0 and
    // last_ 10, a node found at 15 gets from_ 5, so a path value of 12 puts it at 17.
    if (const Point now = node.getPosition(); now != last_) from_ = from_ + (now - last_);
    last_ = from_ + path_(part);
    node.setPosition(last_);
  }

 private:
  std::function<Point(double)> path_;
  Point from_, last_;
};

// A cubic Bézier curve whose first point is the origin, so that point's term drops out. Callers
// pass points relative to the start. At t = 0.5 the weights are 0.375, 0.375 and 0.125.
Point bezier(Point a, Point b, Point c, double t) {
  return a * (3 * t * (1 - t) * (1 - t)) + b * (3 * t * t * (1 - t)) + c * (t * t * t);
}

class BezierTo : public Change {
 public:
  BezierTo(double seconds, Point a, Point b, Point to) : Change(seconds), a_(a), b_(b), to_(to) {}
  void start(Node& node) override { from_ = node.getPosition(); }

 protected:
  void apply(Node& node, double part) override {
    // Sets an absolute position, so unlike Path it overwrites what other actions moved meanwhile.
    node.setPosition(part == 1 ? to_ : from_ + bezier(a_ - from_, b_ - from_, to_ - from_, part));
  }

 private:
  Point a_, b_, to_, from_;
};

/// Calls a function with the part of the time that is over.
class Report : public Change {
 public:
  Report(double seconds, std::function<void(double)> report) : Change(seconds), report_(std::move(report)) {}

 protected:
  void apply(Node&, double part) override {
    guard([&] { report_(part); });
  }

 private:
  std::function<void(double)> report_;
};

// Calls show_ when the index changes; indexes that a long frame jumps over are left out.
class Frames : public Change {
 public:
  Frames(double seconds, int count, std::function<void(int)> show)
      : Change(seconds), count_(count), show_(std::move(show)) {}
  // Forgets the last index, so that a repetition shows index 0 again even with a single frame.
  void start(Node&) override { shown_ = -1; }

 protected:
  void apply(Node&, double part) override {
    // With a count of 4, part 0.5 gives 2, and part 1 gives 4, which is clamped to 3. The inner
    // max keeps the upper bound from falling below 0, which std::clamp does not allow.
    const int index = std::clamp(static_cast<int>(part * count_ + allowance), 0, std::max(count_ - 1, 0));
    if (std::exchange(shown_, index) == index) return;
    guard([&] { show_(index); });
  }

 private:
  int count_, shown_ = -1;
  std::function<void(int)> show_;
};

// Its duration of 0 makes the first call the last one too, so the function runs once per start.
class Once : public Action {
 public:
  explicit Once(std::function<void(Node&)> function) : function_(std::move(function)) {}
  double duration() const override { return 0; }
  void at(Node& node, double) override {
    guard([&] { function_(node); });
  }

 private:
  std::function<void(Node&)> function_;
};

class Sequence : public Action {
 public:
  explicit Sequence(std::vector<Ptr> actions) : actions_(std::move(actions)) {}
  double duration() const override {
    double sum = 0;
    for (const auto& action : actions_) sum += action->duration();
    return sum;
  }
  // Starts no member yet: each is started when its turn comes, so that it reads the values its
  // predecessor left on the node.
  void start(Node&) override {
    index_ = 0;
    begin_ = 0;
    started_ = false;
  }
  // Finishes the members whose time is over and hands the rest on. With lengths 0.3 and 0.5,
  // at(0.4) gives the first its final 0.3, then starts the second and gives it 0.1.
  void at(Node& node, double seconds) override {
    while (index_ < actions_.size() && !stopped()) {
      Action& now = *actions_[index_];
      if (!std::exchange(started_, true)) now.start(node);
      const double length = now.duration();
      // A curve may lead the last action beyond its end and back.
      const bool last = index_ + 1 == actions_.size();
      if (length > 0 && (last || seconds - begin_ + allowance < length))
        return now.at(node, seconds - begin_);
      // Moves on before the call, so a member that throws is not called again. A last member of
      // length 0 is passed too, and later calls then do nothing.
      ++index_;
      begin_ += length;
      started_ = false;
      now.at(node, length);
    }
  }

 private:
  std::vector<Ptr> actions_;
  std::size_t index_ = 0;
  double begin_ = 0;
  bool started_ = false;
};

class Spawn : public Action {
 public:
  explicit Spawn(std::vector<Ptr> actions) : actions_(std::move(actions)) {}
  double duration() const override {
    double longest = 0;
    for (const auto& action : actions_) longest = std::max(longest, action->duration());
    return longest;
  }
  void start(Node& node) override {
    // Cleared at each start, as a repetition needs every member again.
    over_.assign(actions_.size(), false);
    for (const auto& action : actions_) action->start(node);
  }
  void at(Node& node, double seconds) override {
    const double whole = duration();
    for (std::size_t i = 0; i < actions_.size() && !stopped(); ++i) {
      if (over_[i]) continue;
      const double length = actions_[i]->duration();
      // A shorter member gets its exact length once and is then left alone: of lengths 0.2 and 1,
      // at(0.25) gives 0.2 and 0.25. The longest are not marked, so an overshooting curve can
      // carry them beyond the end and back.
      over_[i] = (length == 0 || length < whole) && seconds + allowance >= length;
      actions_[i]->at(node, over_[i] ? length : seconds);
    }
  }

 private:
  std::vector<Ptr> actions_;
  std::vector<bool> over_;
};

class Repeat : public Action {
 public:
  Repeat(Ptr action, double times) : action_(std::move(action)), times_(times) {}
  double duration() const override {
    const double length = action_->duration();
    // Infinity times a length of 0 would be NaN, which would break the comparisons in
    // stepActions().
    return times_ == endless ? endless : length * times_;
  }
  void start(Node& node) override {
    left_ = times_;
    begin_ = 0;
    action_->start(node);
  }
  void at(Node& node, double seconds) override {
    const double length = action_->duration();
    // Completes all passes but the last. With length 0.5 and 3 times, at(1.2) finishes two passes,
    // sets begin_ to 1.0 and leaves 0.2 for the third, which the call below the loop makes.
    while (left_ > 1 && seconds - begin_ + allowance >= length && !stopped()) {
      action_->at(node, length);
      // The pass may have stopped this run, and then the action must not start again.
      if (stopped()) return;
      --left_;
      begin_ += length;
      action_->start(node);
      // Without this return, an endless repetition of a zero-length action would never leave the
      // loop.
      if (length <= allowance && left_ == endless) return;  // once a frame
    }
    // With 0 times the action is started but never applied.
    if (left_ >= 1 && !stopped()) action_->at(node, seconds - begin_);
  }

 private:
  Ptr action_;
  double times_, left_ = 0, begin_ = 0;
};

// Bends the time of the inner action and leaves its duration as it is.
class Eased : public Action {
 public:
  Eased(Ptr action, Ease::Curve curve) : action_(std::move(action)), curve_(std::move(curve)) {}
  double duration() const override { return action_->duration(); }
  void start(Node& node) override { action_->start(node); }
  void at(Node& node, double seconds) override {
    const double length = duration();
    const bool last = seconds + allowance >= length;
    // A sequence may hand on a hair less than nothing, which no curve is made for.
    const double share = std::max(seconds, 0.0) / length;
    // With easeIn(2), second 1 of 2 is a share of 0.5, the curve gives 0.25, and the action gets
    // second 0.5. The last call bypasses the curve, so the action ends exactly on its length. So
    // does an endless action, whose share of 0 times infinity could be NaN.
    action_->at(node, last || length == endless ? std::min(seconds, length) : curve_(share) * length);
  }

 private:
  Ptr action_;
  Ease::Curve curve_;
};

template <class Value>
Action::Ptr tween(double seconds, Value (*get)(const Node&), void (*set)(Node&, Value),
                  std::function<Value(Value)> goal) {
  return std::make_shared<Tween<Value>>(seconds, get, set, std::move(goal));
}

// Free functions, because Tween keeps its getter and setter as plain function pointers.
Point position(const Node& node) { return node.getPosition(); }
void setPosition(Node& node, Point position) { node.setPosition(position); }
Point scale(const Node& node) { return {node.getScaleX(), node.getScaleY()}; }
void setScale(Node& node, Point scale) {
  node.setScaleX(scale.x);
  node.setScaleY(scale.y);
}
double rotation(const Node& node) { return node.getRotation(); }
void setRotation(Node& node, double degrees) { node.setRotation(degrees); }
double opacity(const Node& node) { return node.getOpacity(); }
void setOpacity(Node& node, double opacity) { node.setOpacity(opacity); }

// Rejects null when a composite is built, so the composites can call their members untested.
void check(const std::vector<Action::Ptr>& actions) {
  if (std::find(actions.begin(), actions.end(), nullptr) != actions.end())
    throw Error("an action is missing");
}

}  // namespace

namespace Act {

Action::Ptr delay(double seconds) { return std::make_shared<Delay>(seconds); }
Action::Ptr moveTo(double seconds, Point to) {
  return tween<Point>(seconds, position, setPosition, [to](Point) { return to; });
}
Action::Ptr moveBy(double seconds, Point by) {
  // A Path and not a tween, so that several moves at once add up.
  return std::make_shared<Path>(seconds, [by](double part) { return by * part; });
}
Action::Ptr bezierTo(double seconds, Point control1, Point control2, Point to) {
  return std::make_shared<BezierTo>(seconds, control1, control2, to);
}
Action::Ptr scaleTo(double seconds, double x, double y) {
  return tween<Point>(seconds, scale, setScale, [x, y](Point) { return Point{x, y}; });
}
Action::Ptr scaleTo(double seconds, double scale) { return scaleTo(seconds, scale, scale); }
Action::Ptr scaleBy(double seconds, double factor) {
  return tween<Point>(seconds, scale, setScale, [factor](Point from) { return from * factor; });
}
Action::Ptr rotateTo(double seconds, double degrees) {
  return tween<double>(seconds, rotation, setRotation, [degrees](double) { return degrees; });
}
Action::Ptr rotateBy(double seconds, double degrees) {
  return tween<double>(seconds, rotation, setRotation, [degrees](double from) { return from + degrees; });
}
Action::Ptr fadeTo(double seconds, double value) {
  return tween<double>(seconds, opacity, setOpacity, [value](double) { return value; });
}
Action::Ptr fadeIn(double seconds) { return fadeTo(seconds, 255); }
Action::Ptr fadeOut(double seconds) { return fadeTo(seconds, 0); }
Action::Ptr value(double seconds, double from, double to, std::function<void(double)> set) {
  return std::make_shared<Report>(
      seconds, [=, set = std::move(set)](double part) { set(part == 1 ? to : from + (to - from) * part); });
}
Action::Ptr frames(double seconds, int count, std::function<void(int)> show) {
  return std::make_shared<Frames>(seconds, count, std::move(show));
}
Action::Ptr call(std::function<void()> function) {
  // An empty function is accepted and does nothing.
  return std::make_shared<Once>([function = std::move(function)](Node&) {
    if (function) function();
  });
}
Action::Ptr show() {
  return std::make_shared<Once>([](Node& node) { node.setVisible(true); });
}
Action::Ptr hide() {
  return std::make_shared<Once>([](Node& node) { node.setVisible(false); });
}
Action::Ptr removeSelf(bool cleanup) {
  // The node outlives this call, as stepActions() holds a shared pointer to it during the step.
  return std::make_shared<Once>([cleanup](Node& node) { node.removeFromParent(cleanup); });
}

Action::Ptr sequence(std::vector<Action::Ptr> actions) {
  check(actions);
  return std::make_shared<Sequence>(std::move(actions));
}
Action::Ptr spawn(std::vector<Action::Ptr> actions) {
  check(actions);
  return std::make_shared<Spawn>(std::move(actions));
}
Action::Ptr repeat(Action::Ptr action, int times) {
  check({action});
  // A negative count becomes 0, which ends the run at its first step.
  return std::make_shared<Repeat>(std::move(action), std::max(times, 0));
}
Action::Ptr repeatForever(Action::Ptr action) {
  check({action});
  return std::make_shared<Repeat>(std::move(action), endless);
}
Action::Ptr ease(Action::Ptr action, Ease::Curve curve) {
  check({action});
  return std::make_shared<Eased>(std::move(action), std::move(curve));
}

}  // namespace Act

void Node::runAction(const Action::Ptr& action, std::int64_t tag) {
  if (!action) throw Error("runAction: no action given");
  // A tag other than -1 is exclusive: an earlier run on this node with the same tag stops.
  if (tag != -1) stopActionByTag(tag);
  worked_ = true;
  // The node must already be owned by a shared_ptr; otherwise held stays empty and the next
  // stepActions() drops the run.
  engineState<State>().runs.push_back(
      std::make_shared<Run>(Run{this, weak_from_this(), action, tag, App::current().frame()}));
}

void Node::stopAction(const Action::Ptr& action) {
  stop(*this, [&](const Run& run) { return run.action == action; });
}

void Node::stopActionByTag(std::int64_t tag) {
  stop(*this, [&](const Run& run) { return run.tag == tag; });
}

void Node::stopAllActions() {
  stop(*this, [](const Run&) { return true; });
}

std::size_t Node::runningActions() const {
  const auto& runs = engineState<State>().runs;
  return static_cast<std::size_t>(std::count_if(runs.begin(), runs.end(), [&](const auto& run) {
    // Stopped runs can still be in the list until the frame's step ends, so they are left out.
    // Runs waiting for an off-stage node count.
    return !run->over && run->node == this && !run->held.expired();
  }));
}

void stepActions(double seconds) {
  auto& state = engineState<State>();
  const std::uint64_t frame = App::current().frame();
  const auto step = [&] {
    Run& run = *state.now;
    if (run.passed < 0) {
      run.passed = 0;
      // Starting here and not in runAction() lets the action read the node's values as of its
      // first step.
      run.action->start(*run.node);
    }
    run.passed += seconds;
    const double length = run.action->duration();
    const bool last = run.passed + allowance >= length;
    // The last step gets the exact length, however far the frame went past it.
    run.action->at(*run.node, last ? length : run.passed);
    // Set after the call: set earlier, stopped() would be true and a composite would skip its
    // remaining members.
    if (last) run.over = true;
  };
  // By index, with the size read anew, since callbacks can append runs. Those carry the current
  // frame in begun and wait for the next one.
  for (std::size_t i = 0; i < state.runs.size(); ++i) {
    state.now = state.runs[i];
    const auto node = state.now->held.lock();
    if (!node) state.now->over = true;
    // A node that is not running keeps its runs, and their time stands still.
    if (state.now->over || state.now->begun == frame || !node->isRunning()) continue;
    guard(std::ref(step));
  }
  // Cleared so that stopped() does not answer for a finished step.
  state.now = nullptr;
  std::erase_if(state.runs, [](const auto& run) { return run->over; });
}

}  // namespace pv
