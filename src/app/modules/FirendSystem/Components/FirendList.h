#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"

/// The main window of the friends: one tab lists them, the other one players to get to know.
class FirendList : public Screen {
 public:
  FirendList();
  /// Shows the cache's `ListUpdate` again.
  void updateView(const std::any& values) override;

 private:
  using Friend = FirendSystemCache::Friend;
  using Applicant = FirendSystemCache::Applicant;
  enum Tab { FRIENDS = 1, RECOMMENDED };

  void setUp(const std::any& values) override;
  void selectTab(int tab);
  void rebuild();
  void showCountDown();
  void fillRecommended(const Layout& row, const Applicant& player);
  void fillFriend(const Layout& row, const Friend& who);
  void talkTo(const Friend& who);

  int tab_ = FRIENDS;
  std::shared_ptr<PVUI::TileList<Friend>> friends_;
  std::shared_ptr<PVUI::TileList<Applicant>> recommended_;
  PVUI::SwipedRows swiped_;
};
