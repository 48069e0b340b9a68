// Shows what the chat controller receives.
#pragma once

#include "schema/binary/chat.h"

namespace ChatMessageReceiver {

/// Floats the tip. It is dropped while the chat module is not shown, which is outside the game.
void receiveMessage(const Protos::ServerSendTipMsg& message);

}  // namespace ChatMessageReceiver
