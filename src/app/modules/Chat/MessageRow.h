#pragma once

#include "app/gamebase/pvui/basic/Widget.h"

/// One message in a chat window, anchored at its lower left corner. `MessageChannel` builds it.
class MessageRow : public PVUI::Widget {
 public:
  using Ptr = std::shared_ptr<MessageRow>;

  bool fromSelf = false;
  double height() const { return getContentSize().height; }

  /// Removes the unread mark of its voice bar, if it has one.
  void removeUnreadMark();
};
