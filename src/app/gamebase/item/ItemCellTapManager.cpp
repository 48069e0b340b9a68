/*
 * Routes a tap by its record: a true item may go to the global bus, another record to its own
 * dispatcher.
 */
#include "app/gamebase/item/ItemCellTapManager.h"

#include "app/gamebase/item/ItemCellEvents.h"
#include "app/gamebase/mvc/EventDispatcher.h"

bool ItemCellTapManager::processTapped(const ItemCellData::Ptr& data) {
  if (!data) return false;
  if (data->isTrueItemData()) {
    if (data->exData.cellType != ItemCellType::EQUIPMENT_EQUIP_PANEL) return false;
    EventDispatcher::dispatchEvent(EventType::EQUIPMENT_EQUIPPANEL_TAPPED, {.itemCellData = data});
    return true;
  }
  // The record does not own the dispatcher; once that is gone, the tap counts as not handled.
  const auto dispatcher = data->exData.dispatcher.lock();
  if (!dispatcher) return false;
  const EventType::ItemCellTapped tapped{data};
  dispatcher->dispatch(EventDispatcher::keyOf(EventType::ITEM_CELL_TAPPED), &tapped);
  return true;
}
