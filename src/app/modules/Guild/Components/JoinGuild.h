#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "engine/core/Clock.h"
#include "schema/binary/comm.h"

/// Guilds that can be joined, for a player without one. They can be searched, and refreshed after a wait.
class JoinGuild : public Screen {
 public:
  JoinGuild();

  /// Shows the cache's guilds and begins a new wait.
  void updateView(const std::any&) override;

 private:
  static constexpr int WAIT = 5;  // seconds

  void setUp(const std::any&) override;
  void search();
  void refresh();

  pv::Deadline wait_{WAIT};
};
