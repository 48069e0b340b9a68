#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The bosses of the guild. Nothing tells the client of any yet, so the list is empty.
class GuildBoss : public Screen {
 public:
  struct Boss {
    int monsterId = 0;
    bool isBeaten = false;
  };

  GuildBoss();

  void showBosses(const std::vector<Boss>& bosses);

 private:
  void setUp(const std::any&) override;
};
