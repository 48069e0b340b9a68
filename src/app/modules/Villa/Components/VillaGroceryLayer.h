#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The grocery's shops for coins and for ingots. The server's answers fill and refresh it.
class VillaGroceryLayer : public Screen {
 public:
  VillaGroceryLayer();

  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any& values) override;
  void chooseShop(int shop);
  void setGoodsItemShow(const std::vector<int>& itemIds);
  void setUpdataTime(std::int64_t refreshTime);
  void refresh();
  void buy(int itemId) const;
  bool canPay(std::int64_t price) const;

  int moneyType_ = 1;                          // the shop that is shown
  int chosen_ = 1;                             // the one whose tab was tapped last
  std::optional<std::int64_t> updataConsume_;  // the price of a refresh, while there is one to be had
  pv::Timer countDown_;
  static constexpr double FIRST_PAUSE = 2;
  double pause_ = FIRST_PAUSE;  // until a server whose clock is behind is asked again
};
