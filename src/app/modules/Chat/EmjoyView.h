#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Chat/ChatEvents.h"

/// The emote picker over the chat strip. A tap sends an emote to the current channel, at most one in four
/// seconds.
class EmjoyView : public Component {
  void setUp() override;
  void toggle();
  void pick(int number);

  pv::Timer sendLock_;
};
