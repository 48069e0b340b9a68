// What the test module asks of the game server.
#pragma once

#include "app/gamebase/mvc/Proxy.h"

class TestProxy : public Proxy {
 public:
  /// All accepted quests.
  void questQuery();
};
