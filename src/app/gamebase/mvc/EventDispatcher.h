// The global event bus, for features that do not call each other directly.
#pragma once

#include <type_traits>

#include "app/gamebase/mvc/Dispatcher.h"
#include "app/managers/Event.h"
#include "engine/net/Record.h"

namespace EventDispatcher {

Dispatcher& bus();

template <class Payload>
constexpr Dispatcher::Key keyOf(const Event<Payload>& event) {
  return static_cast<Dispatcher::Key>(event.id);
}

/// `dispatchEvent(EventType::PACK_QUERY_ITEM, {.type = EBagType::ipFish})`
template <class Payload>
void dispatchEvent(const Event<Payload>& event, const std::type_identity_t<Payload>& payload) {
  bus().dispatch(keyOf(event), &payload);
}
/// Without a payload. Listeners that take one get its default values.
template <class Payload>
void dispatchEvent(const Event<Payload>& event) {
  bus().dispatch(keyOf(event), nullptr);
}

/// Commands that the server pushes share the bus; their numbers lie below those of events.
template <pv::SchemaEnum Command>
constexpr Dispatcher::Key keyOf(Command command) {
  return static_cast<Dispatcher::Key>(command);
}
template <pv::SchemaEnum Command>
void dispatchEvent(Command command, const pv::RecordRef& record) {
  bus().dispatch(keyOf(command), &record);
}

template <class Payload>
bool hasEventListener(const Event<Payload>& event) {
  return bus().has(keyOf(event));
}

inline void clear() { bus().clear(); }

}  // namespace EventDispatcher
