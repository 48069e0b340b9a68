#pragma once

#include "engine/scene/Node.h"

namespace BigMealWindow {

/// The cook, what he says, and the button that claims the meal or the stamp that tells it was claimed.
pv::Node::Ptr create();

}  // namespace BigMealWindow
