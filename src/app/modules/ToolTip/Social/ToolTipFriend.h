#pragma once

#include <set>

#include "app/gamedefine/client/MenuTipType.h"
#include "app/modules/ToolTip/ToolTipBase.h"
#include "schema/remote/gamepublic.h"

struct FriendTip {
  Proto::Public::SPublicMiniPlayer miniPlayer = {};
  std::set<MenuTipType> buttons = {};  // mail, befriending, blocking and the guild have no button here
};

/// A column of buttons for what the player can do with a friend.
class ToolTipFriend : public ToolTipFor<FriendTip> {
 public:
  ToolTipFriend() : ToolTipFor({.minWidth = 155, .paddingLeft = 10, .paddingRight = 10}) {}

 private:
  void fill(const FriendTip& input, ToolTipProvider& tip) override;
};
