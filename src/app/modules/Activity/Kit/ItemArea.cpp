/*
 * Makes a touchable widget whose tap handler keeps the item's data and shows its tip at the
 * widget, provided the data stands for a true item.
 */
#include "app/modules/Activity/Kit/ItemArea.h"

#include "app/managers/ToolTipManager.h"

std::shared_ptr<PVUI::Widget> newItemArea(pv::Size size, const CellItem& item) {
  const auto explain = [data = newItemCellData({.itemData = item})](pv::Widget& area) {
    if (data->isTrueItemData())
      ToolTipManager::show(
          {.tipType = data->getTipType(), .data = data, .referNode = area.shared_from_this()});
  };
  return PVUI::newWidget(
      {.width = size.width, .height = size.height, .touchEnabled = true, .onClick = explain});
}
