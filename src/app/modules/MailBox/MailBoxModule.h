#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/modules/MailBox/MailBoxCache.h"

class MailBoxOpen;

/// The mailbox: a list of the mails. A tap opens one on top of it.
class MailBoxModule : public Screen {
 public:
  MailBoxModule();
  void updateView(const std::any& values) override;

 private:
  using Mail = MailBoxCache::Mail;

  void setUp(const std::any& values) override;
  void fillRow(const Layout& row, const Mail& mail);
  void open(std::int64_t mailId);

  std::shared_ptr<PVUI::TileList<Mail>> list_;
  std::shared_ptr<MailBoxOpen> openMail_;
};
