// The requests of the mail windows. Each names a mail by its id.
#pragma once

#include <cstdint>

#include "app/gamedefine/client/EventType.h"

/// The key of the red dots that lead to the mails.
inline constexpr const char* MAIL_PROMPT = "mail";

struct EventType::MailReadSendEvent {
  std::int64_t mailId = 0;
};
struct EventType::MailDeleteMailEvent {
  std::int64_t mailId = 0;
};
struct EventType::MailTakeAttachmentEvent {
  std::int64_t mailId = 0;
};
