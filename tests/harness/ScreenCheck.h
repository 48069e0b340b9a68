// Looks at the screen for what a player would stumble over.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Node.h"

namespace pv::ScreenCheck {

/// Texts that are cut off, larger than their room, or written over one another. What an opaque picture hides
/// is no problem, nor what a view can scroll to.
std::vector<std::string> texts();

/// Texts with smaller letters than those of the chat, which can't be read on a phone. Badges with a number,
/// such as the amount in an item's cell, may have them.
std::vector<std::string> smallTexts();

/// Widgets that answer to a finger and can be seen, but not reached: something covers them or they lie
/// outside the screen. What a layer over the whole screen keeps from them is meant.
std::vector<std::string> touches();

/// Buttons that can be pressed, but do nothing.
std::vector<std::string> deadButtons();

/// All visible widgets that answer to a finger, also where none reaches them. The map, the main interface and
/// what belongs to it are left out, or with `ofMainUI` the map alone.
std::vector<Node::Ptr> widgets(bool ofMainUI = false);

/// The middles of those that a finger reaches, by what they are.
std::vector<std::pair<std::string, Point>> targets(bool ofMainUI = false);

/// What a button says, also by the texts inside it.
std::string words(const Node& button);

/// What a button is known by when it is drawn anew: what made it and what it says, without the numbers. Those
/// that differ in their place alone, such as the cells of a bag, are of one kind.
std::string kind(const Node& button);

/// Why a finger does not reach the middle of a node, such as "lies outside the screen"; "" when it does.
std::string obstacle(const Node& node);

}  // namespace pv::ScreenCheck
