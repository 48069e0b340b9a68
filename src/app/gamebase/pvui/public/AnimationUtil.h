// Animations in which a reward flies to the player's head icon.
#pragma once

#include <string>

#include "engine/scene/Node.h"

class ItemData;

namespace AnimationUtil {

struct Flight {
  double scale = 1;
  double duration = 1, delay = 0;  // seconds
  std::string text = {};           // a caption below the node
  pv::Node::Ptr layer = {};        // default: the effect layer
  /// Called exactly once, even if the flight is interrupted: see `pv::Ending`.
  pv::OwnedCallback<> callback = {};
};

/// The centre of the head icon, in screen coordinates.
pv::Point avatarPoint();

// `from` is in screen coordinates. The node is removed on arrival.
void SpriteFlyToAvatar(const pv::Node::Ptr& node, pv::Point from, const Flight& flight = {});
void bezierToAvatar(const std::string& src, pv::Point from, const Flight& flight = {});
/// `count` cells of the item, one after the other; at most 20.
void ItemCellFlyToAvatar(const ItemData& item, pv::Point from, std::int64_t count = 1);

}  // namespace AnimationUtil
