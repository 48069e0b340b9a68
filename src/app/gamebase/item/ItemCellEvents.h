// Taps on item cells that go to a screen instead of opening a tooltip.
#pragma once

#include "app/gamebase/item/ItemCellData.h"
#include "app/gamedefine/client/EventType.h"

/// A tap on a marker, on the dispatcher of the record's context.
struct EventType::ItemCellTapped {
  ItemCellData::Ptr itemCellData;
};
/// A tap on an item of the equipment panel, on the global bus.
struct EventType::EquipmentEquippanelTapped {
  ItemCellData::Ptr itemCellData;
};
