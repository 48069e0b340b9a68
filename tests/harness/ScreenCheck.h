// Looks at the screen for what a player would stumble over.
#pragma once

#include <string>
#include <vector>

namespace pv {
class Node;
}

namespace pv::ScreenCheck {

/// Texts that are cut off, larger than their room, or written over one another. What an opaque picture hides
/// is no problem, nor what a view can scroll to.
std::vector<std::string> texts();

/// Widgets that answer to a finger and can be seen, but not reached: something covers them or they lie
/// outside the screen. What a layer over the whole screen keeps from them is meant.
std::vector<std::string> touches();

/// Why a finger does not reach the middle of a node, such as "lies outside the screen"; "" when it does.
std::string obstacle(const Node& node);

}  // namespace pv::ScreenCheck
