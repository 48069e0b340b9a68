// What other features ask of the chat.
#pragma once

#include <optional>

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "schema/remote/gamepublic.h"

namespace ChatConfig {
// TODO(chat): add the other views.
enum ViewType { privateChatView = 4 };
}  // namespace ChatConfig

struct EventType::OpenChatView {
  ChatConfig::ViewType viewType = {};
  std::optional<Proto::Public::SPublicMiniPlayer> miniPlayer = {};  // the partner of a private chat
};
struct EventType::OpenPrivateChatview {
  Proto::Public::SPublicMiniPlayer miniPlayer = {};
};

/// Sends a line to a channel.
struct EventType::ChatSendMessage {
  Define::EChannelId cId = {};
  std::string content;
  bool isVoice = false;
};
/// The player has picked a channel on the bottom bar.
struct EventType::ChatChannel {
  Define::EChannelId channel = {};
};
