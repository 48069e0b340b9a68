// Routes the server's notices to the areas of the screen and to the chat, four a second at most.
#pragma once

#include "app/modules/Chat/ChatEvents.h"

namespace ChatBroadcastHandler {

/// By its `area`, a notice gets at most one place on the screen, and besides that a line in the chat.
void handleBroadCast(Proto::Public::SPublicNotice notice);
/// Drops the waiting notices with these keys, and raises `MSG_REMOVE_BROADCAST`.
void removeBroadcast(const std::vector<EventType::MsgRemoveBroadcast::Key>& keys);
/// Drops all notices, also those on the screen.
void cleanup();

}  // namespace ChatBroadcastHandler
