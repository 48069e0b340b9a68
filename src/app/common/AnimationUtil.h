// What the player has won flies to the head icon.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/Node.h"

namespace AnimationUtil {

struct Flight {
  double scale = 1;
  double duration = 1, delay = 0;  // it waits at its start
  std::string text = {};           // flies along below it
  pv::Node::Ptr layer = {};        // the effect layer
  /// Once, also when the flight is cut short: see `pv::Ending`.
  std::function<void()> callback = {};
};

/// The middle of the head icon on the screen.
pv::Point avatarPoint();

// `from` is a point on the screen. What has arrived is removed.
void SpriteFlyToAvatar(const pv::Node::Ptr& node, pv::Point from, const Flight& flight = {});
void bezierToAvatar(const std::string& src, pv::Point from, const Flight& flight = {});

}  // namespace AnimationUtil
