// Hands the tap on an item cell to a special receiver, if its record names one.
#pragma once

#include "app/gamebase/item/ItemCellData.h"

namespace ItemCellTapManager {

/// True if a receiver got the tap, so that no tooltip opens.
bool processTapped(const ItemCellData::Ptr& data);

}  // namespace ItemCellTapManager
