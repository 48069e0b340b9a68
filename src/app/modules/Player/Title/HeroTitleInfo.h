#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The player's rank and the next one. The game has no ranks on the server, so only the cultivation is live:
/// the rest is the layout's, and the promote button is disabled.
class HeroTitleInfo : public Screen {
 public:
  HeroTitleInfo();

 private:
  void setUp(const std::any&) override;
};
