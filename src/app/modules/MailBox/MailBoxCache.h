#pragma once

#include <vector>

#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/Cache.h"
#include "schema/binary/mail.h"

/// The player's mails, in the order in which the server has sent them.
class MailBoxCache {
 public:
  using Mail = Protos::CommSingleMailData;

  static bool isRead(const Mail& mail) { return mail.status == Define::MAIL_READ; }

  const std::vector<Mail>& getData() const { return mails_; }
  void setData(std::vector<Mail> mails) { mails_ = std::move(mails); }
  /// Null if the mail has gone.
  const Mail* find(std::int64_t mailId) const;
  /// Whether a mail is unread or still holds items.
  bool hasMailUnReadOrAttached() const;
  void markRead(std::int64_t mailId) { setStatus(mailId, Define::MAIL_READ); }
  void upMailBoxData(const Protos::ServerReadMail& reply) { setStatus(reply.id, reply.status); }
  void upMailBoxData(const Protos::ServerGetAllMailItem& reply) { setStatus(reply.id, reply.status); }
  void upDeleteMailData(std::int64_t mailId);

 private:
  void setStatus(std::int64_t mailId, int status);

  std::vector<Mail> mails_;
};

namespace Cache {
inline MailBoxCache& mailBoxCache() { return ofRole<MailBoxCache>(); }
}  // namespace Cache
