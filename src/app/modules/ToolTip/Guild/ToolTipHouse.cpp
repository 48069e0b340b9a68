/*
 * Accepts just house cells, and gives the cell its button before the base class builds the
 * comparison from the same source. The button calls the cell's own click handler.
 */
#include "app/modules/ToolTip/Guild/ToolTipHouse.h"

#include "app/common/Debug.h"
#include "app/gamebase/item/ItemCellHouse.h"
#include "app/modules/ToolTip/ToolTipComs.h"

std::shared_ptr<ToolTipData> ToolTipHouse::toToolTipData(const std::any& source) {
  const auto cell = std::dynamic_pointer_cast<ItemCellHouse>(ToolTipComs::asItemCell(source));
  if (!cell) {
    print("data is not itemCellHouse");
    return nullptr;
  }
  // The cell keeps the button, so the button must not keep the cell.
  const auto onClick = [weak = std::weak_ptr(cell)] {
    // If the cell is gone by the time of the click, nothing happens.
    if (const auto tapped = weak.lock()) tapped->getBtnClick()(*tapped);
  };
  cell->setExBtn({{cell->getBtnTipText(), onClick}});
  return ToolTipCompareWithCur::toToolTipData(source);
}
