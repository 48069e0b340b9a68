/*
 * Shows the rows of a chat in an inner list and keeps an unread count beside it. Each new row
 * passes through addMessage, which jumps to the newest row unless lock_ is set. The list's roll
 * callbacks set lock_ and recount, and reaching the bottom or tapping the tip clears it. rows_
 * mirrors the list's rows, oldest first, and decides whether the quiet label shows. build must run
 * before any row is added, since it creates the list, the label and the tip.
 */
#include "app/modules/Chat/ChatUI/ChatAdaptList.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/modules/Chat/ChatUI/ChatWidgets.h"
#include "app/modules/Chat/MessageChannel.h"

namespace {

void markRead(pv::Node& node) {
  if (auto* mark = dynamic_cast<PVUI::ReadMark*>(&node)) mark->isReaded = true;
}

}  // namespace

ChatAdaptList::ChatAdaptList(const Params& params) {
  setName("messages");
  setPosition(params.x, params.y);
  // The qualified call is needed because this class's own setContentSize forwards to list_, which
  // is still null here.
  Node::setContentSize({params.width, params.height});
}

void ChatAdaptList::build() {
  const pv::Size size = getContentSize();
  list_ = PVUI::newAdaptList({.y = size.height,
                              .width = size.width,
                              .height = size.height,
                              .autoHide = true,
                              .onRollIn = [this](const Ptr& node, int index) { onRollIn(node, index); },
                              .onRollOut = [this](const Ptr& node, int index) { onRollOut(node, index); },
                              .onBottomCallback = [this] { lock_ = false; }});
  addChild(list_);
  addChild(quiet_ = PVUI::newLabel({.x = size.width / 2,
                                    .y = size.height / 2,
                                    .anchorPoint = PVUI::POINT_CENTER,
                                    .text = langReader::getString(103379),  // nobody has spoken yet
                                    .style = {.size = 24, .color = PVUI::htmlColor2Rgb("#c9b98f")}}));
  tip_ = PVUI::newButton(
      {.x = size.width / 2,
       .width = size.width,
       .height = 36,
       .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
       .isTouchAction = false,
       .style = {.normal = {.label = {.size = 20},
                            .skin = {ChatWidgets::chatPicture("tips_bg"), pv::Insets{5, 5, 5, 5}}}},
       .paddingY = 0,
       .onClick = [this] { readAll(); }});
  tip_->setName("unread_tip");
  addChild(tip_);
  // Comes last because it updates tip_; with a count of 0 it hides the tip.
  resetUnreadMsg();
}

// Rows

void ChatAdaptList::addMessage(bool fromSelf, const Ptr& node, bool ignoreCount) {
  // A row that already has a parent is on show somewhere, so adding it twice has no effect.
  if (!node || node->getParent()) return;
  if (!ignoreCount) increaseUnreadMsgNum();
  ChatWidgets::fitWidth(*node, getContentSize().width);  // lines break by characters, not by width
  rows_.push_back(node);
  showQuiet();
  if (fromSelf)
    list_->addItemToRight(node);
  else
    list_->addItemToLeft(node);
  if (!lock_) jumpToBottom();
}

void ChatAdaptList::addRowsOf(const MessageChannel& channel) {
  for (const MessageRow::Ptr& row : channel.getMessageQueue()) {
    row->isReaded = true;
    addMessage(row->fromSelf, row, /*ignoreCount=*/true);
  }
  // The list's own count replaces whatever unReadNum_ held, and the jump that follows also covers
  // a locked list, where addMessage does not scroll.
  reCaculateUnreadMsgNum();
  jumpToBottom();
}

void ChatAdaptList::removeMessage() {
  decreaseUnreadMsgNum();
  if (rows_.empty()) return;
  rows_.pop_front();
  showQuiet();
  list_->deletePos(1);
}

void ChatAdaptList::removeAllItem() {
  // rows_ is emptied before the rows are detached, and they go without cleanup so that they can be
  // added again.
  for (const Ptr& row : std::exchange(rows_, {})) row->removeFromParent(/*cleanup=*/false);
  list_->removeAllItem();
  showQuiet();
}

// The unread count

void ChatAdaptList::onRollIn(const Ptr& node, int index) {
  markRead(*node);
  rollInPos_ = index;
  reCaculateUnreadMsgNum();
}

void ChatAdaptList::onRollOut(const Ptr& node, int index) {
  markRead(*node);
  // A row leaving below the one that last came in means scrolling back. With rollInPos_ at 3, row
  // 8 going out locks; with 9, row 4 going out does not.
  if (rollInPos_ < index) lock_ = true;
  reCaculateUnreadMsgNum();
}

void ChatAdaptList::readAll() {
  resetUnreadMsg();
  list_->setAllReaded();
  jumpToBottom();
}

void ChatAdaptList::increaseUnreadMsgNum() {
  // Without the lock the list follows the newest row, so nothing arrives unseen.
  if (!lock_) return;
  ++unReadNum_;
  updateUnreadMsgNum();
}

void ChatAdaptList::decreaseUnreadMsgNum() {
  if (unReadNum_ > 0) --unReadNum_;
  updateUnreadMsgNum();
}

void ChatAdaptList::updateUnreadMsgNum() {
  tip_->setVisible(unReadNum_ > 0);
  tip_->setText(langReader::getString(103370, unReadNum_));  // %s new messages
}

void ChatAdaptList::reCaculateUnreadMsgNum() {
  unReadNum_ = list_->getUnReadMsgNum();
  updateUnreadMsgNum();
}

void ChatAdaptList::resetUnreadMsg() {
  lock_ = false;
  unReadNum_ = 0;
  updateUnreadMsgNum();
}
