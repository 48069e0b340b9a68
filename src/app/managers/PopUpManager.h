// Puts a window of one's own in the middle of the screen.
#pragma once

#include "engine/scene/Node.h"

namespace PopUpManager {

/// Under `parent` or, without one, among the windows of the modules. A modal one darkens what lies beneath
/// and keeps touches from it.
void addPopUp(const pv::Node::Ptr& window, const pv::Node::Ptr& parent = nullptr, bool modal = false);

}  // namespace PopUpManager
