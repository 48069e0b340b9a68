// The message bus: what the game server sends reaches its listeners by the type of the message.
#pragma once

#include "app/gamebase/mvc/Dispatcher.h"
#include "engine/net/Record.h"

namespace NetDispatcher {

Dispatcher& bus();

constexpr Dispatcher::Key keyOf(pv::MessageKey message) {
  return Dispatcher::Key{message.system} * 10000 + message.id;
}

template <class Message>
constexpr Dispatcher::Key keyOf() {
  return keyOf(Message::KEY);
}

template <class Message>
void dispatchEvent(const Message& message) {
  bus().dispatch(keyOf<Message>(), &message);
}

}  // namespace NetDispatcher
