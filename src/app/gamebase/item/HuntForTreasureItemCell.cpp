/*
 * Overwrites the amount of an item cell with a percentage: each binding of an item lets the base
 * class draw first and then restyles, fills and shows the amount label.
 */
#include "app/gamebase/item/HuntForTreasureItemCell.h"

#include "app/gamebase/pvui/basic/Label.h"

void HuntForTreasureItemCell::_setUnnilData(const ItemData& item) {
  ItemCell::_setUnnilData(item);
  const auto& badge = amountLabel();
  badge->updateStyle({.size = PVUI::FONT_SIZE_NORMAL, .color = PVUI::COLOR_YELLOW, .outline = 2});
  badge->setText(numberText(discount_) + "%");
  // The base class leaves the label hidden for an amount below 2, so it has to be shown here.
  badge->setVisible(true);
}

std::shared_ptr<HuntForTreasureItemCell> newHuntForTreasureItemCell(const ItemCellParams& params,
                                                                    double discount) {
  return PVUI::newControl<HuntForTreasureItemCell>(params, discount);
}
