#pragma once

#include "app/modules/Activity/Kit/ActivityPage.h"

/// Staged rewards: one for each level, amount or stage that the player reaches.
class ActivityLevelLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override;
  void shown() override;
  std::vector<ActivityRow> newRows() const;
};
