#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Guild/GuildCache.h"

class GuildApplyPage;
class GuildInfoPage;
class GuildLogPage;
class GuildMemberPage;

/// The window of the player's guild: information, members, applications and log. A tab asks for its list each
/// time it is chosen.
class GuildInfo : public Screen {
 public:
  GuildInfo();

  void updateView(const std::any& values) override;
  /// Asks again for what the chosen tab shows.
  void renew() { selectTab(tab_); }

 private:
  void setUp(const std::any&) override;
  void addTouchLayer();
  void selectTab(int tab);
  void showApplyTab();

  std::shared_ptr<GuildInfoPage> info_;
  std::shared_ptr<GuildMemberPage> members_;
  std::shared_ptr<GuildApplyPage> applications_;
  std::shared_ptr<GuildLogPage> log_;
  int tab_ = 0;
  pv::Point applyTabPlace_, logTabPlace_;
};
