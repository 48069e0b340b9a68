// Touch areas, picture buttons and emotes, as the chat strip and its emote picker use them.
#pragma once

#include <functional>
#include <string>

#include "engine/widgets/Widget.h"

namespace UIUtil {

/// Covers the node with a touch area of its current size. The handler gets the area, which knows where the
/// touch began and ended. Resize the area with the node.
std::shared_ptr<pv::Widget> AddNodeTouch(pv::Node& node,
                                         std::function<void(pv::Widget&, pv::TouchPhase)> handler);

/// A button of the picture's size, anchored at its centre.
std::shared_ptr<pv::Widget> NewButton(const std::string& path, std::function<void()> onClick);

inline constexpr int EMOTE_COUNT = 50;
/// The emote 1 to `EMOTE_COUNT`, anchored at its centre; null for any other number.
pv::Node::Ptr CreateBiaoQing(std::int64_t number);
/// All emotes in a scroll view of that size. A tap passes on the number.
pv::Node::Ptr newEmoteGrid(pv::Size size, const std::function<void(int)>& onPick);

}  // namespace UIUtil
