// Connects the remote layer to the game: calls go out on the game socket, pushes go to the global event bus.
#pragma once

#include "engine/net/Record.h"

namespace MessageHandler {

/// Installs the transport. Until then no remote call is sent.
void init();
/// Dispatches a pushed message with its command number as the key.
void onMessage(int command, const pv::AnyRecord& message);

}  // namespace MessageHandler
