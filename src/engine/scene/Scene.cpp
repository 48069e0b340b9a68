#include "engine/scene/Scene.h"

#include "engine/core/App.h"
#include "engine/scene/Stage.h"

namespace pv {
namespace {

struct Update {
  std::weak_ptr<Node> node;
  std::function<void(double)> call;
  int priority;
};
using Updates = std::vector<std::shared_ptr<Update>>;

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

void replace(Updates& list, Node& node, std::function<void(double)> call, int priority) {
  std::erase_if(
      list, [&](const auto& update) { return update->node.expired() || update->node.lock().get() == &node; });
  if (call)
    list.push_back(std::make_shared<Update>(Update{node.weak_from_this(), std::move(call), priority}));
}

void runUpdates(Updates& list, double seconds) {
  std::stable_sort(list.begin(), list.end(),
                   [](const auto& a, const auto& b) { return a->priority < b->priority; });
  const Updates round = list;
  for (const auto& update : round) {
    const auto node = update->node.lock();
    if (!node || !node->isRunning()) continue;
    if (std::find(list.begin(), list.end(), update) == list.end()) continue;  // replaced during this round
    guard([&] { update->call(seconds); });
  }
}

}  // namespace

void Stage::setUpdate(Node& node, std::function<void(double)> update, int priority) {
  replace(engineState<State>().updates, node, std::move(update), priority);
}

void Stage::setAfterUpdate(Node& node, std::function<void()> call, int priority) {
  std::function<void(double)> wrapped;
  if (call) wrapped = [call = std::move(call)](double) { call(); };
  replace(engineState<State>().afterUpdates, node, std::move(wrapped), priority);
}

void Stage::animate(Node& node) {
  if (!std::exchange(node.animated_, true)) engineState<State>().animated.push_back(node.weak_from_this());
}

void Stage::runAnimations(double seconds) {
  auto& list = engineState<State>().animated;
  for (std::size_t i = 0, count = list.size(); i < count; ++i) {
    const auto node = list[i].lock();
    if (node && node->isRunning()) guard([&] { node->animate(seconds); });
  }
  std::erase_if(list, [](const auto& entry) {
    const auto node = entry.lock();
    return !node || (!node->isRunning() && std::exchange(node->animated_, false));
  });
}

void Stage::forget(Node& node) {
  auto& state = engineState<State>();
  replace(state.updates, node, nullptr, 0);
  replace(state.afterUpdates, node, nullptr, 0);
}

bool Stage::lift(Node& node, const DrawState& parent) {
  if (node.getGlobalZ() == 0) return false;
  auto& state = engineState<State>();
  if (state.drawingLifted) return false;
  state.lifted.push_back({node.shared_from_this(), parent});
  return true;
}

Scene::Scene() { setContentSize(winSize()); }

void Scene::run(const std::shared_ptr<Scene>& scene) {
  auto& state = engineState<State>();
  if (state.running == scene) return;
  if (const auto old = std::exchange(state.running, nullptr)) {
    old->exitBranch();
    old->cleanBranch();
    keepUntilFrameEnd(old);
  }
  state.running = scene;
  if (!scene) return;
  scene->enterBranch();
  if (scene->isRunning()) scene->finishEntering();
}

std::shared_ptr<Scene> Scene::running() { return engineState<State>().running; }

void Scene::update(double seconds) {
  auto& state = engineState<State>();
  Stage::runAnimations(seconds);
  runUpdates(state.updates, seconds);
  runUpdates(state.afterUpdates, seconds);
}

void Scene::drawAll(Canvas& canvas) {
  auto& state = engineState<State>();
  if (!state.running) return;
  state.running->visit(canvas, DrawState{});
  // Kept in a list of its own: drawing must not disturb it.
  auto lifted = std::exchange(state.lifted, {});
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
