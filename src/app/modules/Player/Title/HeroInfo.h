#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/gamedefine/client/UIMap.h"

/// The player's own character: head, name, title and five figures, and the way to the windows for rank,
/// titles, renown and achievements.
class HeroInfo : public Screen {
 public:
  HeroInfo();

  /// Takes a `HeroInfoUpdate`.
  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any&) override;
  void showOtherInfo();
  void showValues();
  void openTitles();
  void leaveFor(UIMap viewPath);

  std::vector<Layout> rows_;
};
