/*
 * Draws the owned and the required amount as two labels side by side, and takes both away when the
 * cell is reset.
 */
#include "app/gamebase/item/ItemCellNum.h"

#include "app/gamebase/item/ItemCellParts.h"
#include "app/gamebase/pvui/basic/Label.h"

void ItemCellNum::_reset() {
  ItemCell::_reset();
  ItemCellParts::hide(required_);
}

void ItemCellNum::_setUnnilData(const ItemData& item) {
  ItemCell::_setUnnilData(item);
  constexpr double right = 68;
  const auto& owned = amountLabel();
  // Created with the first item and then reused; resetting hides it, so it must be shown again
  // below.
  if (!required_) {
    const PVUI::TextStyle style{.size = PVUI::FONT_SIZE_NORMAL, .color = PVUI::COLOR_WHITE, .outline = 1};
    owned->updateStyle(style);
    required_ = PVUI::newLabel({.x = right, .anchorPoint = PVUI::POINT_RIGHT_BOTTOM, .style = style});
    addChildToBgNode(required_);
  }
  const std::int64_t amount = getData()->exData.amount;
  required_->setText("/" + std::to_string(amount));
  required_->setVisible(true);
  owned->setText(item.getItemAmount());
  owned->setColor(item.getItemAmount() >= amount ? PVUI::COLOR_GREEN : PVUI::COLOR_RED);
  // The required text must be set first, as its width decides this place: with a width of 30, x is
  // 68 - 30 + 2 = 40.
  owned->setPositionX(right - required_->getContentSize().width + 2);
  owned->setVisible(true);
}

std::shared_ptr<ItemCellNum> newItemCellNum(const ItemCellParams& params) {
  return PVUI::newControl<ItemCellNum>(params);
}
