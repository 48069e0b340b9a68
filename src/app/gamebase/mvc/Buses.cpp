/*
 * Gives the event bus and the message bus a wrapper type each, so that moduleState keeps two
 * separate dispatchers.
 */
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/NetDispatcher.h"
#include "engine/core/Runtime.h"

namespace {
struct GlobalBus {
  Dispatcher dispatcher;
};
struct MessageBus {
  Dispatcher dispatcher;
};
}  // namespace

Dispatcher& EventDispatcher::bus() { return pv::moduleState<GlobalBus>().dispatcher; }
Dispatcher& NetDispatcher::bus() { return pv::moduleState<MessageBus>().dispatcher; }
