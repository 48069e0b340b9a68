#pragma once

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/modules/Date/DateCache.h"

/// Cards of the players whom the server proposes, each with an invitation. Further buttons invite friends or
/// the guild, and ask for other players.
class FindPartnerPanel : public pv::Node {
 public:
  void build() override;

  // These show what the cache has: the free refreshes and the cool-down, all players, or the one at `pos`.
  void updateRefreshTimesAndCD();
  /// The cards fade in if the player has asked for them.
  void setDataProvider();
  void updateDataProvider(int pos);

 private:
  void addList();
  void addInvitations();
  void addRefreshes();
  void refresh(Proto::Game::ELoveTaskFindPartnerRecoType type);

  std::shared_ptr<pv::Node> window_;
  std::shared_ptr<PVUI::TileList<DateCache::FoundPartner>> list_;
  std::shared_ptr<PVUI::Button> sameCity_;
  std::shared_ptr<PVUI::Label> refreshes_, vipNote_;
  bool isRefreshing_ = false;
};
