#pragma once

#include "app/modules/Activity/Kit/ActivityPage.h"

/// Staged rewards: one for each level, amount or stage that the player reaches.
class ActivityLevelLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override;
  void shown() override;
  void refresh() override;
  std::vector<ActivityRow> newRows();
  Ptr newAmountLine();

  std::shared_ptr<PVUI::Label> amount_;  // that the player has recharged or spent so far; null for others
};
