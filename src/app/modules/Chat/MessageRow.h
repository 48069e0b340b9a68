#pragma once

#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/extends/AdaptList.h"

/// One message in a chat window, anchored at its lower left corner. `MessageChannel` builds it.
class MessageRow : public PVUI::Widget, public PVUI::ReadMark {
 public:
  using Ptr = std::shared_ptr<MessageRow>;

  /// The name of the mark on a voice message that has not been heard.
  static constexpr const char* UNREAD_MARK = "unread";

  bool fromSelf = false;
  double height() const { return getContentSize().height; }

  void removeUnreadMark() {
    if (const auto mark = findByName(UNREAD_MARK)) mark->removeFromParent();
  }
};
