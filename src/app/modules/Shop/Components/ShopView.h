#pragma once

#include "app/gamebase/mvc/LayoutTabs.h"
#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Shop/ShopCache.h"

/// The shops, a tab for each, with the goods that are on sale.
class ShopView : public Screen {
 public:
  ShopView();

 private:
  void setUp(const std::any&) override;
  void select(int shopType);
  void listGoods();
  void fillCell(const Layout& cell, const ShopCache::Offer& goods);

  LayoutTabs tabs_;
  int shopType_ = 1;
  std::vector<Layout> cells_;  // kept for the next listing, and hidden while not needed
};
