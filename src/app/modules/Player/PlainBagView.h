#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Player/Pack/PackBackCache.h"

/// The least form of the player window: balances, worn pieces and the slots of the bag. A tap on an item
/// opens its tooltip, from which it is used or worn.
// TODO(player window): replace it, and its layout, with `PlayerModule`.
class PlainBagView : public Screen {
 public:
  PlainBagView() : Screen("0_UIEdit/player_plain_bag.layout") {}

 private:
  void setUp(const std::any& values) override;
  void showBalances();
  void showSlots();
  void showWorn();
  void dropSelected();

  std::shared_ptr<PackBackCache::CellList> slots_;
};
