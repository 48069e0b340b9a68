#pragma once

#include <optional>

#include "engine/scene/Node.h"

struct ItemRow;

/// A pedestal that shows a look: a track or a foot ring by itself, anything else on a figure of that career.
/// Without a career the figure is the player's own.
pv::Node::Ptr newFashionPreview(const ItemRow& look, std::optional<int> career);
