#include "app/managers/MessageHandler.h"

#include "app/gamebase/mvc/EventDispatcher.h"

void MessageHandler::onMessage(int command, const pv::AnyRecord& message) {
  if (command < 0 || command >= FIRST_EVENT) return;  // no server raises events of ours
  const auto key = static_cast<Dispatcher::Key>(command);
  if (!message) return EventDispatcher::bus().dispatch(key, nullptr);
  const pv::RecordRef record = *message;
  EventDispatcher::bus().dispatch(key, &record);
}
