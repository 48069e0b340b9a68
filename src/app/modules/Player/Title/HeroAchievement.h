#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The player's achievements in two tabs, the open ones and the achieved ones, with their rewards.
class HeroAchievement : public Screen {
 public:
  HeroAchievement();

  /// Rebuilds the current tab from the cache.
  void updateView(const std::any&) override;

 private:
  enum Tab { UNMET = 1, ACHIEVED };

  void setUp(const std::any&) override;
  void selectTab(int tab);

  int tab_ = UNMET;
};
