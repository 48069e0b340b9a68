// What others may ask of the map.
#pragma once

#include <cstdint>

#include "app/gamedefine/client/EventType.h"

namespace Proto::Public {
enum class EPassTypeEx : std::int8_t;
}

/// Sends the player to another place.
struct EventType::MapPassReq {
  Proto::Public::EPassTypeEx type{};
  std::int64_t id = 0;
};

/// Shows or hides the mark on the tapped ground.
struct EventType::MapUpdateTapPointSign {
  bool visible = false;
};

/// Zooms the map's layers to this scale.
struct EventType::MapZoom {
  double scale = 1;
};
