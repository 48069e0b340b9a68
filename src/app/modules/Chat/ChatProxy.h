#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Chat/ChatEvents.h"
#include "schema/remote/player.h"

/// Sends the player's lines, and asks for lists of players.
class ChatPoxy : public Proxy {
 public:
  /// A line with a partner goes to that player alone. Any other goes to its channel, or is refused with a
  /// tip.
  void sendMessage(const EventType::ChatSendMessage& request);

  void findPlayerInfo(const std::string& name, const RemoteAnswer<Proto::Game::IPlayerProxy::find>& answer);
  // The lists come as pushes.
  void getPlayerInfoInMap(int num);
  void getPlayerInfoInActScene(int recordId);
};
