/*
 * Draws the mailbox from the cache. Each update hands the list all the mails again, and a template
 * fills one row for each. Taps raise events for the controller or open a letter on top; the window
 * itself never changes the cache. A letter whose mail has left the cache is removed at the next
 * update.
 */
#include "app/modules/MailBox/MailBoxModule.h"

#include <algorithm>

#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/MailBox/MailBoxCoin/MailBoxOpen.h"
#include "app/modules/MailBox/MailBoxEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/core/Utf8.h"

namespace Protos {

// Two entries are the same mail if their ids match, even if the status has changed. It stands in
// the namespace of the mail type so that templates can find it by argument-dependent lookup.
static bool isSameEntry(const CommSingleMailData& a, const CommSingleMailData& b) { return a.id == b.id; }

}  // namespace Protos

using namespace EventType;
using Cache::mailBoxCache;
using EventDispatcher::dispatchEvent;

namespace {

/// The beginning of a letter, without its line breaks.
std::string previewOf(const std::string& letter) {
  // Counted in code points, not bytes, so no character is cut in half: 40 Chinese characters, 120
  // bytes in UTF-8, become 30. A shorter or empty letter stays whole.
  constexpr std::size_t PREVIEW = 30;  // characters
  std::u32string preview = pv::fromUtf8(letter).substr(0, PREVIEW);
  std::ranges::replace(preview, U'\n', U' ');
  return pv::toUtf8(preview);
}

}  // namespace

MailBoxModule::MailBoxModule() : Screen(ResDefine::MAILBOX_LAYOUT_PATH_MAILBOXLAYER) {}

void MailBoxModule::setUp(const std::any&) {
  addAlertBackground();
  // The list takes its height from the layout's placeholder, which it then fills.
  list_ = PVUI::newTileList<Mail>({.height = ui.get("ScrollView_mailbox")->getContentSize().height,
                                   .colCount = 1,
                                   .itemTemplate = PVUI::rowsFrom<Mail>(
                                       ResDefine::MAILBOX_LAYOUT_PATH_MAILBOXLAYERITEM,
                                       [this](const Layout& row, const Mail& mail) { fillRow(row, mail); })});
  ui.setChild("ScrollView_mailbox", list_);
  ui.onTap("get_btn", [] { dispatchEvent(MAIL_TAKE_ALL_ATTACHMENT_EVENT); });
  ui.onTap("close_btn", [] { closeModule(ModuleType::MAILBOX); });
  // Comes last, because it needs `list_`.
  updateView({});
}

// Ignores its argument and reads everything from the cache, so the cache must be changed before
// the call.
void MailBoxModule::updateView(const std::any&) {
  const auto& mails = mailBoxCache().getData();
  ui.setVisible("unbloodedText", mails.empty());
  ui.setVisible("get_btn", !mails.empty());
  list_->setDataProvider(mails);
  PVUI::showFerryBelow(ui, *list_);
  // It may have been opened again before it was deleted.
  if (openMail_ && !mailBoxCache().find(openMail_->mailId())) openMail_->removeFromParent();
}

// Sets each of these parts to shown or hidden, so a row used before for another mail keeps nothing
// of it.
void MailBoxModule::fillRow(const Layout& row, const Mail& mail) {
  const bool isRead = MailBoxCache::isRead(mail);
  row.setText("title", mail.title);
  row.setText("message_matter", previewOf(mail.contents));
  for (const char* name : {"mailbox_messageBg", "messageNotGet_img"}) row.setVisible(name, !isRead);
  for (const char* name : {"mailbox_messageBgTwo", "messageGet_img", "yetRead"}) row.setVisible(name, isRead);
  row.setVisible("claimed", false);
  // A mail with items shows one of two signs: the button to take them while it is unread, or the
  // waiting sign once it is read. Without items it shows neither.
  row.setVisible("itemsWait", isRead && !mail.attach_list.empty());
  row.setVisible("unclaimed_btn", !isRead && !mail.attach_list.empty());
  // The callbacks keep the id, not the mail, because the reference may no longer hold when the row
  // is tapped.
  row.onTap("unclaimed_btn", [id = mail.id] { dispatchEvent(MAIL_TAKE_ATTACHMENT_EVENT, {id}); });
  row.onTap("touchArea", [this, id = mail.id] { open(id); });
}

/// The list may have changed since the row was filled, so the id decides, not the position.
void MailBoxModule::open(std::int64_t mailId) {
  // Does nothing if the mail has gone. The letter gets a copy, since the pointer ends with the
  // next change of the list.
  if (const Mail* mail = mailBoxCache().find(mailId))
    ui.setChild("openMail", openMail_ = pv::make<MailBoxOpen>(*mail));
}
