// The events of meditation. ZAZEN_START and ZAZEN_END, which ask for it and end it, have no payload.
#pragma once

#include <cstdint>
#include <string>

#include "app/gamedefine/client/EventType.h"

namespace Proto::Public {
enum class EZazenResult : std::int8_t;
}

/// The player's own meditation has begun, changed or ended.
struct EventType::ZazenStatusChange {
  bool isDouble = false;  // with a partner
  bool isEnd = false;
};
/// Answers an invitation to meditate together.
struct EventType::MeditateReplyPlayerEvent {
  std::string applyId;
  Proto::Public::EZazenResult result = {};
};
