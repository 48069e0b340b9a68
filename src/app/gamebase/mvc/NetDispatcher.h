// The message bus: what the game server sends reaches its listeners by the type of the message.
#pragma once

#include "app/gamebase/mvc/Dispatcher.h"

namespace NetDispatcher {

Dispatcher& bus();

constexpr Dispatcher::Key keyOf(int system, int message) {
  return static_cast<Dispatcher::Key>(system) * 10000 + static_cast<Dispatcher::Key>(message);
}

template <class Message>
constexpr Dispatcher::Key keyOf() {
  return keyOf(Message::system, Message::id);
}

template <class Message>
void dispatchEvent(const Message& message) {
  bus().dispatch(keyOf<Message>(), &message);
}

}  // namespace NetDispatcher
