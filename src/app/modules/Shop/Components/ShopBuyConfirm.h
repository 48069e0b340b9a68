#pragma once

#include <optional>

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Shop/ShopCache.h"

/// The opening values of `ShopBuyConfirm`.
struct ShopChoice {
  int shopType = 0;
  int id = 0;  // goods
};

/// Asks how many pieces to buy, and shows what they cost. It stays open for the next purchase.
class ShopBuyConfirm : public Screen {
 public:
  ShopBuyConfirm();

 private:
  void setUp(const std::any& values) override;
  void _showComplete() override;
  /// The most that may be bought; none without a limit.
  std::optional<std::int64_t> cap() const;
  std::int64_t quantityAfter(int pieces) const;
  void showQuantity(std::int64_t quantity);
  /// Greys the buttons that would change nothing.
  void showSteps();
  void buy();

  ShopChoice choice_;
  std::optional<GoodsRow> goods_;
  std::int64_t quantity_ = 1;
};
