// Looks at the screen for what a player would stumble over.
#pragma once

#include <string>
#include <vector>

namespace pv::ScreenCheck {

/// Texts that are cut off, larger than their room, or written over one another. What an opaque picture hides
/// is no problem, nor what a view can scroll to.
std::vector<std::string> texts();

}  // namespace pv::ScreenCheck
