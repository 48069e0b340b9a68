#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The rites of the guild: each costs something and fills the bar, along which boxes wait.
class GuildFete : public Screen {
 public:
  GuildFete();

  /// Shows what the cache holds.
  void updateView(const std::any&) override;

 private:
  void setUp(const std::any&) override;
  void show(std::int64_t exp, int ritesLeft);
};
