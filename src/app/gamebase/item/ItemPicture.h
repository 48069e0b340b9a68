#pragma once

#include "engine/scene/Node.h"

struct ItemRow;

/// An item's icon in the frame of its grade, 90 wide and centred on its position. It takes no touches.
/// `fallbackIcon` stands in if the row names no icon or the picture can't be loaded.
pv::Node::Ptr newItemPicture(const ItemRow& item, int fallbackIcon = 11121);
