/*
 * Holds the running scene and drives it frame by frame. `Scene::update` runs the animations, then
 * the updates, then the after-updates; `Scene::drawAll` draws the tree and after it the nodes that
 * `Stage::lift` has put aside on the way. Callbacks may add or end updates at any time, so new
 * ones wait in a second list and ended ones are only marked until the round is over.
 */
#include "engine/scene/Scene.h"

#include <unordered_map>

#include "engine/core/App.h"
#include "engine/scene/Stage.h"

namespace pv {
namespace {

struct Update {
  // Only a key for the map. It is never followed, since the node may be gone.
  const Node* key;
  std::weak_ptr<Node> node;
  std::function<void(double)> call;
  int priority;
  bool ended = false;
};

/// At most one update for each node. Every figure of a crowd has one, so nothing here searches the list.
class Updates {
 public:
  void replace(Node& node, std::function<void(double)> call, int priority) {
    // Only marked, because `run` may be walking over it right now.
    if (const auto old = byNode_.extract(&node)) old.mapped()->ended = true;
    if (!call) return;
    added_.push_back(
        std::make_unique<Update>(Update{&node, node.weak_from_this(), std::move(call), priority}));
    byNode_[&node] = added_.back().get();
  }

  /// Updates that are added meanwhile wait for the next round.
  void run(double seconds) {
    if (!added_.empty()) {
      std::ranges::move(added_, std::back_inserter(list_));
      added_.clear();
      // Lower priorities run first; equal ones keep the order in which they were set.
      std::ranges::stable_sort(list_, {}, [](const auto& update) { return update->priority; });
    }
    for (const auto& update : list_) {
      // Needed for the `erase` below too: a replaced entry must not take its successor out of the
      // map.
      if (update->ended) continue;
      const auto node = update->node.lock();
      if (!node) {
        update->ended = true;
        byNode_.erase(update->key);
      } else if (node->isRunning()) {
        guard([&] { update->call(seconds); });
      }
    }
    std::erase_if(list_, [](const auto& update) { return update->ended; });
  }

 private:
  // Held by pointer, so that the addresses in `byNode_` stay valid when entries move between the
  // lists or are sorted.
  std::vector<std::unique_ptr<Update>> list_, added_;
  std::unordered_map<const Node*, Update*> byNode_;
};

struct Lifted {
  Node::Ptr node;
  DrawState parent;
};

struct State {
  std::shared_ptr<Scene> running;
  Size size = App::current().options().size;
  Updates updates, afterUpdates;
  std::vector<std::weak_ptr<Node>> animated;
  std::vector<Lifted> lifted;
  bool drawingLifted = false;

  ~State() {
    // Exit and clean-up handlers run while the engine still exists.
    if (running) Scene::run(nullptr);
  }
};

}  // namespace

void Stage::setUpdate(Node& node, std::function<void(double)> update, int priority) {
  engineState<State>().updates.replace(node, std::move(update), priority);
}

void Stage::setAfterUpdate(Node& node, std::function<void()> call, int priority) {
  std::function<void(double)> wrapped;
  // Wrapped to fit the same kind of list. An empty `call` leaves `wrapped` empty, which `replace`
  // takes as the end of the update.
  if (call) wrapped = [call = std::move(call)](double) { call(); };
  engineState<State>().afterUpdates.replace(node, std::move(wrapped), priority);
}

void Stage::animate(Node& node) {
  // The flag keeps a node from standing in the list twice.
  if (!std::exchange(node.animated_, true)) engineState<State>().animated.push_back(node.weak_from_this());
}

void Stage::runAnimations(double seconds) {
  auto& list = engineState<State>().animated;
  // `animate` may add nodes and so move the list: hence the index, and the count taken beforehand,
  // which leaves new ones to the next frame.
  for (std::size_t i = 0, count = list.size(); i < count; ++i) {
    const auto node = list[i].lock();
    if (node && node->isRunning()) guard([&] { node->animate(seconds); });
  }
  std::erase_if(list, [](const auto& entry) {
    const auto node = entry.lock();
    // Clearing the flag lets the node sign up again when it comes back on stage.
    return !node || (!node->isRunning() && std::exchange(node->animated_, false));
  });
}

void Stage::forget(Node& node) {
  auto& state = engineState<State>();
  state.updates.replace(node, nullptr, 0);
  state.afterUpdates.replace(node, nullptr, 0);
}

bool Stage::lift(Node& node, const DrawState& parent) {
  if (node.getGlobalZ() == 0) return false;
  auto& state = engineState<State>();
  // In the second pass nodes are drawn in place, also those with a global z inside a lifted
  // branch.
  if (state.drawingLifted) return false;
  state.lifted.push_back({node.shared_from_this(), parent});
  return true;
}

Scene::Scene() { setContentSize(winSize()); }

void Scene::run(const std::shared_ptr<Scene>& scene) {
  auto& state = engineState<State>();
  if (state.running == scene) return;
  // The old scene is no longer `running()` while its exit and clean-up handlers are at work.
  if (const auto old = std::exchange(state.running, nullptr)) {
    old->exitBranch();
    old->cleanBranch();
    keepUntilFrameEnd(old);
  }
  state.running = scene;
  if (!scene) return;
  scene->enterBranch();
  // An enter handler may have started another scene already.
  if (scene->isRunning()) scene->finishEntering();
}

std::shared_ptr<Scene> Scene::running() { return engineState<State>().running; }

void Scene::update(double seconds) {
  auto& state = engineState<State>();
  Stage::runAnimations(seconds);
  state.updates.run(seconds);
  state.afterUpdates.run(seconds);
}

void Scene::drawAll(Canvas& canvas) {
  auto& state = engineState<State>();
  if (!state.running) return;
  state.running->visit(canvas, DrawState{});
  // Kept in a list of its own: drawing must not disturb it.
  auto lifted = std::exchange(state.lifted, {});
  // The highest global z is drawn last; equal ones keep the order of the tree.
  std::stable_sort(lifted.begin(), lifted.end(), [](const Lifted& a, const Lifted& b) {
    return a.node->getGlobalZ() < b.node->getGlobalZ();
  });
  state.drawingLifted = true;
  for (const auto& [node, parent] : lifted) node->visit(canvas, parent);
  state.drawingLifted = false;
}

Size winSize() { return engineState<State>().size; }

void setWinSize(Size size) {
  auto& state = engineState<State>();
  state.size = size;
  if (state.running) state.running->setContentSize(size);
}

}  // namespace pv
