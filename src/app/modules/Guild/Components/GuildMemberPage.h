#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/modules/Guild/GuildCache.h"

/// The members of the guild. A tap on another member opens the menu of what the player may do with them.
class GuildMemberPage : public Component {
 public:
  GuildMemberPage();

  /// Shows the cache's list, in its order. The view stays where it was scrolled to.
  void refill();

 private:
  void setUp() override;
  void fillRow(const Layout& row, const GuildCache::Member& member) const;

  std::shared_ptr<PVUI::TileList<GuildCache::Member>> list_;
};
