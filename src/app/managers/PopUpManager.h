// Shows any node as a pop-up in the middle of the screen.
#pragma once

#include "engine/scene/Node.h"

namespace PopUpManager {

/// The default `parent` is the window layer. A modal pop-up dims what lies beneath and blocks its touches.
void addPopUp(const pv::Node::Ptr& window, const pv::Node::Ptr& parent = nullptr, bool modal = false);

}  // namespace PopUpManager
