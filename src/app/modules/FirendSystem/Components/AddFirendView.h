#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"

/// The players who ask for friendship, the newest first. Closing it leads to the list of friends.
class AddFirendView : public Screen {
 public:
  AddFirendView();
  void updateView(const std::any& values) override;

 private:
  using Applicant = FirendSystemCache::Applicant;

  void setUp(const std::any& values) override;
  void fillRow(const Layout& row, const Applicant& player);

  std::shared_ptr<pv::Widget> acceptAll_;  // the buttons of the rows have the same name
  std::shared_ptr<PVUI::TileList<Applicant>> list_;
  PVUI::SwipedRows swiped_;
};
