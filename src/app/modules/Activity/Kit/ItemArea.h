#pragma once

#include "app/gamebase/item/ItemCellData.h"
#include "app/gamebase/pvui/basic/Widget.h"

/// A widget whose taps explain an item, for pictures of it. Without an item they do nothing.
std::shared_ptr<PVUI::Widget> newItemArea(pv::Size size, const CellItem& item);
