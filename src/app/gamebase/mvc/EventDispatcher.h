// The global bus, over which features talk that do not call each other.
#pragma once

#include <type_traits>

#include "app/gamebase/mvc/Dispatcher.h"
#include "app/managers/Event.h"

namespace EventDispatcher {

Dispatcher& bus();

/// `dispatchEvent(EventType::PACK_QUERY_ITEM, {.type = EBagType::ipFish})`
template <class Payload>
void dispatchEvent(const Event<Payload>& event, const std::type_identity_t<Payload>& payload = {}) {
  bus().dispatch(event.key(), &payload);
}

template <class Payload>
bool hasEventListener(const Event<Payload>& event) {
  return bus().has(event.key());
}

inline void clear() { bus().clear(); }

}  // namespace EventDispatcher
