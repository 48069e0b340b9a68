#pragma once

#include "app/gamebase/mvc/Component.h"

/// What has happened in the guild, the newest first.
class GuildLogPage : public Component {
 public:
  GuildLogPage() : Component("0_UIEdit/guild_log_page.layout") {}

  void rebuild();

 private:
  void setUp() override { rebuild(); }
};
