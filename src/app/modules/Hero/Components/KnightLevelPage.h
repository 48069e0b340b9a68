#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Hero/ChosenStacks.h"
#include "app/modules/Hero/HeroCache.h"

/// Lets the player choose experience items for a knight, and shows how far they would fill its level.
class KnightLevelPage : public Component {
 public:
  explicit KnightLevelPage(Knight knight);

 private:
  struct Slot {
    Layout ui;
    std::int64_t guid = 0;
    int held = 0;
    int experience = 0;  // of one unit
  };

  void setUp() override;
  void addSlot(const Layout& button, int itemId);
  void choose(std::size_t index, int units);
  void showChoice();

  Knight knight_;
  std::vector<Slot> slots_;  // of the items that the bag holds
  ChosenStacks chosen_;
};
