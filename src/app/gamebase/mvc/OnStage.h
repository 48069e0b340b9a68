// Widgets listen while they are on stage only, and read their data again when they return.
#pragma once

#include "app/gamebase/mvc/Listener.h"
#include "engine/scene/Node.h"

namespace OnStage {

template <class... Heard>
struct Ear : Listener {
  Ear(pv::Node& owner, std::function<void(Heard...)> function) : node(owner), call(std::move(function)) {}
  void hear(Heard... heard) {
    const auto kept = node.shared_from_this();
    call(heard...);
  }
  pv::Node& node;
  std::function<void(Heard...)> call;
};

/// `hear` takes the event's payload or nothing. It belongs to the node, so it may use it by a plain pointer,
/// and may remove it.
template <class Payload, class Function>
void listen(pv::Node& node, const Event<Payload>& event, Function hear, double priority = 0) {
  using Kind = std::conditional_t<std::invocable<Function&>, Ear<>, Ear<const Payload&>>;
  const auto ear = std::make_shared<Kind>(node, std::move(hear));
  const auto begin = [ear, event, priority] { ear->listen(event, &Kind::hear, priority); };
  node.on(pv::Node::Enter, begin);
  node.on(pv::Node::Exit, [ear] { ear->unlistenAll(); });
  if (node.isRunning()) begin();
}

/// For a value in a cache: `show` is called when the node enters the stage, and at each event while it is
/// there.
template <class Payload>
void follow(pv::Node& node, const Event<Payload>& event, const std::function<void()>& show) {
  listen(node, event, show);
  node.on(pv::Node::Enter, show);
}

}  // namespace OnStage
