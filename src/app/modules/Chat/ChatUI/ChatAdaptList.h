#pragma once

#include <deque>

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/extends/AdaptList.h"

class MessageChannel;

/// The messages of a chat window. It follows the newest until the reader scrolls back. From then on it stands
/// still, and a tip counts the messages that arrive unseen.
class ChatAdaptList : public pv::Node {
 public:
  struct Params {
    double x = 0, y = 0, width = 300, height = 100;
  };

  static std::shared_ptr<ChatAdaptList> create(const Params& params) {
    return pv::make<ChatAdaptList>(params);
  }
  explicit ChatAdaptList(const Params& params);
  void build() override;

  void addMessageToLeft(const Ptr& node, bool ignoreCount = false) { addMessage(false, node, ignoreCount); }
  void addMessageToRight(const Ptr& node, bool ignoreCount = false) { addMessage(true, node, ignoreCount); }
  /// Adds a message: the player's own at the right, all others at the left. Null is ignored.
  void addMessage(bool fromSelf, const Ptr& node, bool ignoreCount = false);
  /// Adds the rows that the channel has built, all as read, and shows the newest.
  void addRowsOf(const MessageChannel& channel);
  std::size_t getItemNum() const { return rows_.size(); }
  /// Removes the oldest message.
  void removeMessage();
  /// Leaves the count and the lock. Call it before the list is removed: the channel may show its rows again.
  void removeAllItem();
  void jumpToBottom() { list_->jumpToBottom(); }

  void increaseUnreadMsgNum();
  void decreaseUnreadMsgNum();
  void updateUnreadMsgNum();
  void reCaculateUnreadMsgNum();
  void resetUnreadMsg();

  /// Resizes the inner list only.
  void setContentSize(pv::Size size) override { list_->setContentSize(size); }

 private:
  void showQuiet() { quiet_->setVisible(rows_.empty()); }
  void onRollIn(const Ptr& node, int index);
  void onRollOut(const Ptr& node, int index);
  void readAll();

  std::shared_ptr<PVUI::AdaptList> list_;
  Ptr quiet_;  // says that nobody has spoken yet
  std::shared_ptr<PVUI::Button> tip_;
  std::deque<Ptr> rows_;  // oldest first
  int unReadNum_ = 0;
  bool lock_ = false;  // the reader has scrolled back
  int rollInPos_ = 0;  // of the row that last came into view
};
