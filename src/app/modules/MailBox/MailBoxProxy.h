#pragma once

#include <cstdint>

#include "app/gamebase/mvc/Proxy.h"

/// Sends the requests of the mailbox. It checks nothing.
class MailBoxProxy : public Proxy {
 public:
  /// Asks for the list, which the server also sends by itself.
  void openMailModule();
  void readSend(std::int64_t mailId);
  void deleteMail(std::int64_t mailId);
  void getAttachment(std::int64_t mailId);
  void getAllAttachment();
};
