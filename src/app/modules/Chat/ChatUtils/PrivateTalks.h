// Fills the private channels of the chat windows. The friends' cache keeps what was said.
#pragma once

#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"

namespace PrivateTalks {

/// Lists a conversation with that player, with the lines said before.
void addChannel(const ChatUtil::MiniPlayer& partner);
/// The same for all partners who have said or heard something.
void addAllChannels();
void onLine(const EventType::FirendChatLine& event);

}  // namespace PrivateTalks
