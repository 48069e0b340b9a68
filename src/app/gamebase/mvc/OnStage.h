// Event listeners of nodes. They are registered only while the node is on stage.
#pragma once

#include "app/gamebase/mvc/Listener.h"
#include "engine/scene/Node.h"

namespace OnStage {

/// Forwards an event to a node's callback.
template <class... Payload>
struct NodeListener : Listener {
  explicit NodeListener(std::function<void(Payload...)> function) : callback(std::move(function)) {}
  void onEvent(Payload... payload) { callback(payload...); }
  std::function<void(Payload...)> callback;
};

/// `callback` takes the event's payload or nothing. It may capture the node by a plain pointer, and may
/// remove it.
template <class Payload, class Function>
void listen(pv::Node& node, const Event<Payload>& event, Function callback, double priority = 0) {
  using Kind = std::conditional_t<std::invocable<Function&>, NodeListener<>, NodeListener<const Payload&>>;
  const auto listener = std::make_shared<Kind>(std::move(callback));
  const auto begin = [listener, event, priority] { listener->listen(event, &Kind::onEvent, priority); };
  node.on(pv::Node::Enter, begin);
  node.on(pv::Node::Exit, [listener] { listener->unlistenAll(); });
  if (node.isRunning()) begin();
}

/// Keeps a node up to date with a value in a cache: `show` is called when the node enters the stage, and at
/// each event while it is there.
template <class Payload>
void follow(pv::Node& node, const Event<Payload>& event, const std::function<void()>& show) {
  listen(node, event, show);
  node.on(pv::Node::Enter, show);
}

}  // namespace OnStage
