#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "schema/binary/comm.h"

/// The red packets of the guild: those that it hands out, those that a member can send, and those to grab.
class GuildRedpocket : public Screen {
 public:
  enum class Update { guildPocket, playerPocket };

  GuildRedpocket();

  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any&) override;
  void selectTab(int tab);
  void buildGuildList();
  void buildSendList();
  void updateGuildList();
  void updateGrabList();
  void updateLog();

  std::vector<Layout> guildRows_;
};
