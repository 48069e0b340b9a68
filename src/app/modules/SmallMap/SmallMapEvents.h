// What other features may ask of the small map.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "app/gamedefine/client/EventType.h"
#include "engine/core/Base.h"

namespace pv {
class Node;
}

struct EventType::SmallMapJumpToMap {
  int mapId = 0;
};

/// Adds, moves or removes a further head, such as a team mate's, while the small map is open.
struct EventType::MapPreviewUpdateHeadItem {
  enum class Action { update, del };

  std::string key;
  Action action = Action::update;
  std::function<std::shared_ptr<pv::Node>()> headTemplate = {};  // called if the key has no head yet
  bool isAction = false;                                         // glide to a position that is near
  std::optional<pv::Point> pos = {};                             // engine pixels
};
