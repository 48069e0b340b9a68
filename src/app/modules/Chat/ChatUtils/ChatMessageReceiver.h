// Shows what the chat controller receives.
#pragma once

#include "app/modules/Chat/ChatRecord.h"

namespace ChatMessageReceiver {

/// Puts every kind of record into the world channel of the chat windows, and floats the server's tips.
/// Outside the game there are no channels, and it does neither.
void receiveMessage(const ChatRecord& message);

}  // namespace ChatMessageReceiver
