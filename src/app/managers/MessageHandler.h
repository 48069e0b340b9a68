// From the remote layer to the global bus.
#pragma once

#include "engine/net/Record.h"

namespace MessageHandler {

/// Raises a pushed message under the number of its command. Give it to
/// `MessageManager::setOnMessageCallback`.
void onMessage(int command, const pv::AnyRecord& message);

}  // namespace MessageHandler
