#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/MailBox/MailBoxEvents.h"
#include "app/modules/MailBox/MailBoxProxy.h"
#include "schema/binary/mail.h"

/// Sends what the mail windows ask for, and keeps the mails that the server sends.
class MailBoxController : public Controller {
 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;

  void onList(const Protos::ServerGetMailList& list);
  void onTaken(const Protos::ServerGetMailItem& reply);
  void onDeleted(const Protos::ServerDeleteMail& reply);
  void onRead(const Protos::ServerReadMail& reply);
  void onAllTaken(const Protos::ServerGetAllMailItem& reply);
  // The list that comes with each of these two says it all.
  void onNewMail(const Protos::ServerAddNewMail&) {}
  void onFull(const Protos::ServerMailBoxFull&) {}
  void refresh();
  void updatePrompt();
};
