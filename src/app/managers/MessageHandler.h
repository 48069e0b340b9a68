// Joins the remote layer to the game: its calls leave by the game socket, its pushes go to the global bus.
#pragma once

#include "engine/net/Record.h"

namespace MessageHandler {

/// Without this no remote call leaves the client.
void init();
/// Raises a pushed message under the number of its command.
void onMessage(int command, const pv::AnyRecord& message);

}  // namespace MessageHandler
