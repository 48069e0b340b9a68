// What the player can do with another player, from a menu or a tooltip.
#pragma once

#include <string>
#include <variant>

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/MenuTipType.h"
#include "schema/remote/broadcast.h"

/// The chosen entry of a menu about another player. The player controller carries it out.
struct EventType::ManuItemTip {
  MenuTipType type = {};
  std::variant<std::monostate, Proto::BroadCast::SEntityInfo, Proto::Public::SPublicMiniPlayer> data = {};
};

struct EventType::LookInfoOpenModuleEvent {
  Proto::Public::SEntityId entityId = {};
  std::int64_t actorId = 0;
  int level = 0;
  bool online = false;
};
/// Asks for a player's looks. The answer is the push `ECmdGateLookUpPlayerReply`.
struct EventType::LookSendLookinfoEvent {
  Proto::Public::SEntityId toEntityId = {};
};
struct EventType::MailOutWriteEvent {
  std::string name = {};
};
struct EventType::TeamInvitePlayerEvent {
  Proto::Public::SEntityId entityId = {};
  int type = 0;
};
struct EventType::TeamApplyTeamEvent {
  Proto::Public::SEntityId entityId = {};
};
struct EventType::FriendApplyFriend {
  std::string name = {};
};
struct EventType::FriendAddInBackList {
  std::string name = {};
};
struct EventType::MarryProposeOpen {
  Proto::Public::SPublicMiniPlayer miniPlayer = {};
};
