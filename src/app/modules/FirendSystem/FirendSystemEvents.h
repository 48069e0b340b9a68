// The events of the friends. Most are requests that the friend controller sends.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "app/gamedefine/client/EventType.h"
#include "schema/binary/comm.h"

struct EventType::DeleteFirend {
  std::int64_t actorId = 0;
};
struct EventType::SearchFirend {
  std::string name = {};     // empty: by id
  std::int64_t actorId = 0;  // 0: by name
};
/// The player is named by id, or by name if the id is 0.
struct EventType::AddFirend {
  std::int64_t actorId = 0;
  std::string name = {};
};
struct EventType::AddblackFirend {
  std::int64_t actorId = 0;
  std::string name = {};
};
struct EventType::DelblackFirend {
  std::int64_t actorId = 0;
};
/// Answers an application.
struct EventType::AddresbackFirend {
  std::int64_t actorId = 0;
  bool agree = false;
};
struct EventType::Sendlikeid {
  std::int64_t actorId = 0;
};
/// Asks for the details of a role.
struct EventType::Searchfriend {
  std::int64_t actorId = 0;
};
/// Sends a private line.
struct EventType::Chatwithfirend {
  std::int64_t actorId = 0;  // the partner, as are the name, the icon and the sex
  std::string actorName = {};
  int actorServerId = 0;  // the player's own server
  bool isVoice = false;
  std::string mjsonData = {};  // the line
  int icon = 0, sex = 0;
};

/// The lines of a conversation have changed.
FEATURE_EVENT(FIREND_CHAT_LINE, FirendChatLine);
struct EventType::FirendChatLine {
  std::int64_t partnerId = 0;                        // 0: of any
  std::optional<Protos::CommChatContent> line = {};  // the new one; absent: read them all again
};
