/*
 * Steps actions by elapsed time. Each step() returns nothing while the action needs more time, or
 * else the seconds it did not use. Sequence feeds that rest to its next member within the same
 * call, so no time is lost between members.
 */
#include "engine/scene/Action.h"

namespace pv::Act {
namespace {

class Delay : public Action {
 public:
  explicit Delay(double seconds) : seconds_(seconds) {}
  void start(Node&) override { passed_ = 0; }
  std::optional<double> step(Node&, double seconds) override {
    passed_ += seconds;
    if (passed_ + 1e-9 < seconds_) return std::nullopt;
    // A delay of 0.3 stepped twice by 0.2 returns 0.1. The max hides the tiny shortfall that the
    // tolerance lets through.
    return std::max(0.0, passed_ - seconds_);
  }

 private:
  double seconds_, passed_ = 0;
};

class Call : public Action {
 public:
  explicit Call(std::function<void()> function) : function_(std::move(function)) {}
  void start(Node&) override {}
  std::optional<double> step(Node&, double seconds) override {
    if (function_) function_();
    // Takes no time itself, so all of it goes on.
    return seconds;
  }

 private:
  std::function<void()> function_;
};

class Sequence : public Action {
 public:
  explicit Sequence(std::vector<Ptr> actions) : actions_(std::move(actions)) {}
  void start(Node&) override { at_ = 0, begun_ = false; }
  std::optional<double> step(Node& node, double seconds) override {
    // begun_ is cleared along with each advance, so the next member gets its start() before its
    // first step.
    for (; at_ < actions_.size(); ++at_, begun_ = false) {
      if (!std::exchange(begun_, true)) actions_[at_]->start(node);
      const auto left = actions_[at_]->step(node, seconds);
      if (!left) return std::nullopt;
      seconds = *left;
    }
    return seconds;
  }

 private:
  std::vector<Ptr> actions_;
  std::size_t at_ = 0;
  bool begun_ = false;
};

}  // namespace

Action::Ptr delay(double seconds) { return std::make_shared<Delay>(seconds); }
Action::Ptr call(std::function<void()> function) { return std::make_shared<Call>(std::move(function)); }
Action::Ptr sequence(std::vector<Action::Ptr> actions) { return std::make_shared<Sequence>(std::move(actions)); }

}  // namespace pv::Act
