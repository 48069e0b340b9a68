/*
 * Answers questions about a record's selection and identity, and passes taps on to the cell that
 * shows it.
 */
#include "app/gamebase/item/ItemCellData.h"

#include "app/gamebase/item/ItemCell.h"

ToolTipType ItemCellData::getTipType(ItemData::Compare compare) const {
  return isTrueItemData() ? getItemData()->getTipType(compare) : ToolTipType::SIMPLE;
}

bool ItemCellData::getSelectedState() const {
  // A record that never received a focus id does not count as focused, whatever id the group has.
  return selected || (focus && focus == FocusManager::getFocusId(focusType));
}

void ItemCellData::clearSelectedState() {
  selected = false;
  focus.reset();
}

void ItemCellData::triggerClick() const {
  const auto cell = target.lock();
  // A cell keeps no list of former records, so an old record may still point to a cell that now
  // shows another one. The comparison stops such a tap.
  if (cell && cell->isRunning() && cell->getData().get() == this) cell->triggerClick();
}

ItemCellData::Ptr ItemCellData::clone() const {
  const ItemData* item = getItemData();
  // The tooltip id is not copied: the new record draws its own.
  return newItemCellData(
      {.itemData = item ? CellItem(item->clone()) : itemData, .selected = selected, .busy = busy});
}

bool isSameEntry(const ItemCellData::Ptr& a, const ItemCellData::Ptr& b) {
  // Two nulls are the same entry; a null and a record are not.
  if (a == b || !a || !b) return a == b;
  const ItemData *item = a->getItemData(), *other = b->getItemData();
  // Items without a uid, like markers, match only as the identical record.
  return item && other && !item->getUid().empty() && item->getUid() == other->getUid();
}

ItemCellData::Ptr newItemCellData(ItemCellData data) {
  return std::make_shared<ItemCellData>(std::move(data));
}
