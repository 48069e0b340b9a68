/*
 * Shows one letter from its own copy of the mail, so the letter stays readable when the cached
 * list is replaced. Each of its buttons raises one event with the mail's id and then removes the
 * letter; the controller passes the event on to the server.
 */
#include "app/modules/MailBox/MailBoxCoin/MailBoxOpen.h"

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/MailBox/MailBoxEvents.h"
#include "engine/widgets/ScrollView.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;

MailBoxOpen::MailBoxOpen(MailBoxCache::Mail mail)
    : Component(ResDefine::MAILBOX_LAYOUT_PATH_MAILBOXMATTERLAYER), mail_(std::move(mail)) {}

void MailBoxOpen::setUp() {
  // Marks the mail in the cache at once. The server is told only when the letter is left by the
  // close or back button.
  Cache::mailBoxCache().markRead(mail_.id);
  ui.setText("name_text", mail_.sendName);
  ui.setText("matterTitle_text", mail_.title);
  showLetter();
  showAttachments();

  // With items the player can go back or take them; without any, only deletion is offered beside
  // the close button.
  const bool isEmpty = mail_.attach_list.empty();
  ui.setVisible("back_btn", !isEmpty);
  ui.setVisible("get_btn", !isEmpty);
  ui.setVisible("delete_btn", isEmpty);
  // The event goes out before the removal, because `mail_` belongs to this component and may be
  // destroyed with it. The callback keeps a reference to the event, so pass one that outlives the
  // letter.
  const auto endWith = [this](const char* button, const auto& event) {
    ui.onTap(button, [this, &event] {
      dispatchEvent(event, {mail_.id});
      removeFromParent();
    });
  };
  endWith("close_btn", MAIL_READ_SEND_EVENT);
  endWith("back_btn", MAIL_READ_SEND_EVENT);
  endWith("get_btn", MAIL_TAKE_ATTACHMENT_EVENT);
  endWith("delete_btn", MAIL_DELETE_MAIL_EVENT);
}

/// Shows the text of the mail. A long one scrolls.
void MailBoxOpen::showLetter() {
  ui.setText("titleMatter_text", mail_.contents);
  const auto text = ui.get("titleMatter_text");
  const auto view = ui.get<pv::ScrollView>("letter");
  // The inner area becomes as high as the text. The text is then placed at the top edge, using the
  // height read back from the view, in case that differs from the one asked for.
  view->setInnerContainerSize({view->getContentSize().width, text->getContentSize().height});
  text->setPositionY(view->getInnerContainerSize().height);
}

void MailBoxOpen::showAttachments() {
  constexpr double CELL = 106;
  const auto strip = ui.get<pv::ScrollView>("ScrollView_mailboxMatter");
  const pv::Size view = strip->getContentSize();
  strip->setDirection(pv::ScrollView::Horizontal);
  // One cell for each item, but never narrower than the view. Three items need 318, with their
  // centres at 53, 159 and 265.
  strip->setInnerContainerSize(
      {std::max(view.width, CELL * static_cast<double>(mail_.attach_list.size())), view.height});
  double x = CELL / 2;
  for (const auto& attachment : mail_.attach_list) {
    const auto frame = PVUI::newSprite({.x = x, .y = view.height / 2, .src = ResDefine::BAG_FRAME_ICON_BG});
    const pv::Size size = frame->getContentSize();
    frame->addChild(PVUI::newSprite(
        {.x = size.width / 2, .y = size.height / 2, .src = ResDefine::getItemPath(attachment.id)}));
    strip->addChild(frame);
    x += CELL;
  }
}
