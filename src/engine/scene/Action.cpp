#include "engine/scene/Action.h"

#include "engine/core/App.h"

namespace pv {
namespace {

struct Run {
  std::weak_ptr<Node> node;
  Action::Ptr action;
  std::int64_t tag;
  bool started = false, over = false;
};

struct State {
  std::vector<std::shared_ptr<Run>> runs;
};

template <class Match>
void stop(const Node& node, Match match) {
  auto& runs = engineState<State>().runs;
  for (const auto& run : runs)
    if (run->node.lock().get() == &node && match(*run)) run->over = true;
}

}  // namespace

void Node::runAction(const Action::Ptr& action, std::int64_t tag) {
  if (!action) throw Error("runAction: no action given");
  if (tag != -1) stopActionByTag(tag);
  worked_ = true;
  engineState<State>().runs.push_back(std::make_shared<Run>(Run{weak_from_this(), action, tag}));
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
  return static_cast<std::size_t>(std::count_if(
      runs.begin(), runs.end(), [&](const auto& run) { return !run->over && run->node.lock().get() == this; }));
}

void stepActions(double seconds) {
  auto& state = engineState<State>();
  const std::size_t count = state.runs.size();  // those that begin now wait for the next frame
  for (std::size_t i = 0; i < count; ++i) {
    const auto run = state.runs[i];
    const auto node = run->node.lock();
    if (!node) run->over = true;
    if (run->over || !node->isRunning()) continue;
    guard([&] {
      if (!std::exchange(run->started, true)) run->action->start(*node);
      if (run->action->step(*node, seconds)) run->over = true;
    });
  }
  std::erase_if(state.runs, [](const auto& run) { return run->over; });
}

}  // namespace pv
