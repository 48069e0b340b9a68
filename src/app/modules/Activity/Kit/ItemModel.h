#pragma once

#include "engine/scene/Node.h"

struct ItemRow;

/// The look, the mount or the pet that an item grants, standing on the node's origin. Null for an item
/// without a model.
pv::Node::Ptr newItemModel(const ItemRow& item);
