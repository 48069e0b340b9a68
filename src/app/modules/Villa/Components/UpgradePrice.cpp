/*
 * Shows the first two costs of a building row, each as a coin picture and a count. With a single
 * cost the second slot is hidden and its old content stays untouched.
 */
#include "app/modules/Villa/Components/UpgradePrice.h"

#include "app/gamedefine/client/ResDefine.h"
#include "config/Estate.h"

void showUpgradePrice(const Layout& ui, const BuildingRow& row) {
  const std::vector<Cost> price = row.upgradePrice();
  for (std::size_t i = 0; i < 2; ++i) {
    const std::string slot = "price_" + std::to_string(i + 1);
    ui.setVisible(slot, i < price.size());
    if (i >= price.size()) continue;
    ui.in(slot).setPicture("coin", ResDefine::getCoinPath(price[i].type));
    ui.in(slot).setText("count", price[i].count);
  }
}
