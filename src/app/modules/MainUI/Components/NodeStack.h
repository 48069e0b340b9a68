#pragma once

#include <vector>

#include "app/gamebase/mvc/Component.h"
#include "app/modules/MainUI/NodeTipEvents.h"

/// Shows the pop-up panels of `PUBLIC_SHOW_NODE_TIP` one after another. The group with the lowest id is
/// served first, and hides an open panel of a higher one until it is done.
class NodeStack : public Component {
 private:
  struct Entry {
    EventType::PublicShowNodeTip request;
    Ptr panel = {};  // null while it waits
  };
  using Entries = std::vector<Entry>;

  void setUp() override;
  void push(const EventType::PublicShowNodeTip& request);
  void remove(const std::string& key);
  /// Called when a panel has closed.
  void pop(const std::string& key);
  void showNode();

  Entries::iterator find(const std::string& key);
  /// The oldest entry of the lowest group.
  Entries::iterator head();
  Ptr group(int id);

  Entries entries_;
};
