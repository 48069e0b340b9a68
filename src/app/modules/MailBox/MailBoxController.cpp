/*
 * Links the mail windows, the server and the cache. Events of the windows go on to the proxy as
 * requests. The answers change the cache first, and then the red dot and, if it is showing, the
 * window are brought up to date from it.
 */
#include "app/modules/MailBox/MailBoxController.h"

#include "app/gamebase/mvc/GameProxy.h"
#include "app/modules/MailBox/MailBoxCache.h"
#include "app/modules/MailBox/MailBoxModule.h"
#include "app/modules/Public/PublicEvents.h"

using namespace EventType;
using Cache::mailBoxCache;
using EventDispatcher::dispatchEvent;

std::shared_ptr<View> MailBoxController::_initViewClass() { return pv::make<MailBoxModule>(); }
Proxy* MailBoxController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::MAILBOX); }

void MailBoxController::_onInit() {
  using Self = MailBoxController;
  forward<&MailBoxProxy::readSend>(MAIL_READ_SEND_EVENT);
  forward<&MailBoxProxy::deleteMail>(MAIL_DELETE_MAIL_EVENT);
  forward<&MailBoxProxy::getAttachment>(MAIL_TAKE_ATTACHMENT_EVENT);
  forward<&MailBoxProxy::getAllAttachment>(MAIL_TAKE_ALL_ATTACHMENT_EVENT);
  // Each handler's parameter type tells which server message it receives.
  listen(&Self::onList);
  listen(&Self::onTaken);
  listen(&Self::onDeleted);
  listen(&Self::onRead);
  listen(&Self::onAllTaken);
  listen(&Self::onNewMail);
  listen(&Self::onFull);
}

// The window keeps its rows until the next answer, so that none moves away under the player's finger.
void MailBoxController::onList(const Protos::ServerGetMailList& list) {
  // Replaces the whole list, so local changes, such as a mail marked read, last only if the
  // server's list agrees.
  mailBoxCache().setData(list.mail_list);
  updatePrompt();
}

// Once its items are taken, the mail itself leaves the cache, just as a deleted one does.
void MailBoxController::onTaken(const Protos::ServerGetMailItem& reply) {
  mailBoxCache().upDeleteMailData(reply.mailId);
  refresh();
}

void MailBoxController::onDeleted(const Protos::ServerDeleteMail& reply) {
  mailBoxCache().upDeleteMailData(reply.mailId);
  refresh();
}

void MailBoxController::onRead(const Protos::ServerReadMail& reply) {
  mailBoxCache().upMailBoxData(reply);
  refresh();
}

// Changes the status of the one mail that the reply names. Its attachments stay in the cache, so
// it still counts for the red dot until it is removed or a new list comes.
void MailBoxController::onAllTaken(const Protos::ServerGetAllMailItem& reply) {
  mailBoxCache().upMailBoxData(reply);
  refresh();
}

// Call it after the cache has changed, since both steps read from there. The dot is updated even
// while the window is closed.
void MailBoxController::refresh() {
  updatePrompt();
  if (isShow()) getView()->updateView({});
}

/// Lights the way to the letters while one is unread or holds items.
void MailBoxController::updatePrompt() {
  const std::string type = MAIL_PROMPT;
  // Raises one of the two events every time, without remembering the last. A read mail that still
  // holds items keeps the dot lit.
  if (mailBoxCache().hasMailUnReadOrAttached())
    dispatchEvent(PUBLIC_ADD_PROMPT, {.promptType = type, .isDot = true});
  else
    dispatchEvent(PUBLIC_REMOVE_PROMPT, {.promptType = type});
}
