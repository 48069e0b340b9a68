// The events of the love date.
#pragma once

#include <optional>

#include "app/gamedefine/client/EventType.h"

/// Answers an invitation.
struct EventType::DatePartnerReply {
  enum Reply { agree = 1, refuse, refuseAll };
  std::optional<int> actorId = {};  // absent for `refuseAll`
  Reply reply = agree;
};
