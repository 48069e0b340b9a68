// What others may ask of the map, and what it tells them. Positions are engine pixels.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "app/gamebase/map/MapDefines.h"
#include "app/gamebase/map/MapEntity.h"
#include "app/gamedefine/client/EventType.h"
#include "engine/scene/Ease.h"

class EntityData;
namespace pv {
class Node;
}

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
  bool foldsPanels = true;  // of the main interface, and menus on the map
};

/// Zooms the map's layers to this scale.
struct EventType::MapZoom {
  double scale = 1;
  double duration = 0;  // milliseconds; 0: in the next frame
};

/// A new scene has been built.
struct EventType::MapEnterMap {
  int mapId = 0;
};

/// The scene is being left.
struct EventType::MapClearAll {
  std::optional<int> mapId = {};  // absent: the player leaves the game
};

/// An entity's node is due.
struct EventType::MapCreateEntity {
  std::shared_ptr<EntityData> entity;
  bool fadeIn = false;
};

/// An entity's node must go.
struct EventType::MapRemoveEntity {
  EntityKey uniqueKey;
  bool isDead = false;
  std::shared_ptr<EntityData> entity = {};  // destroyed after the event; null for one from the dead list
  bool fadeOut = false;
};

/// The target of the automatic fight has left the map.
struct EventType::MapRemoveAttackingEntity {
  std::shared_ptr<EntityData> entity;
};

/// The camera has moved.
struct EventType::MapUpdateCameraPosition {
  pv::Point position;  // of the map's layers, before the zoom
};

struct EventType::MapTapEntity {
  std::shared_ptr<EntityData> entity;
};

/// A tap or a swipe on the ground.
struct EventType::MapGroundGesture {
  MapDefines::GestureTypes type = MapDefines::GestureTypes::TAP;
  pv::Point point = {};  // of a tap
};

struct EventType::MapAddNodeToMap {
  std::shared_ptr<pv::Node> node;
  MapDefines::MapLayers layer = MapDefines::MapLayers::EFFECT;
  std::optional<std::int64_t> zOrder = {};  // default: the depth of the node's position
};

struct EventType::MapSetLayerVisibleToMap {
  MapDefines::MapLayers layer = MapDefines::MapLayers::EFFECT;
  bool visible = true;
};

/// The forms that `MAP_ADD_NODE_TO_MAP` and `MAP_REMOVE_ENTITY` take in a pet dungeon.
struct EventType::PetCopyAddNodeToMap {
  std::shared_ptr<pv::Node> node;
  MapDefines::MapLayers layer = MapDefines::MapLayers::ENTITY;
};
struct EventType::PetCopyRemoveEntity {
  EntityKey uniqueKey;
};

struct EventType::MapShakeGround {
  double time = 0.1;
  double ratio = 1.1;
  pv::Ease::Curve easing = {};
};

/// Holds the ground at an offset until the next event; 0 puts it back.
struct EventType::MapShakeGroundByStrength {
  double strength = 0;
};

/// Starts the progress bar of an action on the map.
struct EventType::MapShowDragonProgressBar {
  double duration = 0;  // seconds
  std::function<void()> onComplete = {};
  std::string descSrc = {};  // the caption
  std::function<void()> onUpdate = {};
  std::optional<double> width = {};  // counts only when the bar is created
};

/// Display settings have changed.
struct EventType::MapShieldSettingChanged {
  std::set<std::string, std::less<>> keys;  // names of `SettingData` members, such as "hideWing"
};
