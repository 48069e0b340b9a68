#pragma once

#include <map>

#include "app/gamebase/mvc/Screen.h"
#include "app/gamebase/pvui/Marks.h"

/// The rites of the guild: each costs something and fills the bar, along which boxes wait.
class GuildFete : public Screen {
 public:
  GuildFete();

  /// Shows what the cache holds.
  void updateView(const std::any&) override;

 private:
  void setUp(const std::any&) override;
  void show(std::int64_t exp, int ritesLeft);

  std::map<int, PVUI::ButtonEffect> sparks_;  // around the boxes that can be opened, by place
};
