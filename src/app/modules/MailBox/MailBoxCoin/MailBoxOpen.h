#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/MailBox/MailBoxCache.h"

/// An opened mail with its attachments. It can only be deleted once it has none.
class MailBoxOpen : public Component {
 public:
  explicit MailBoxOpen(MailBoxCache::Mail mail);
  std::int64_t mailId() const { return mail_.id; }

 private:
  void setUp() override;
  void showLetter();
  void showAttachments();

  MailBoxCache::Mail mail_;
};
