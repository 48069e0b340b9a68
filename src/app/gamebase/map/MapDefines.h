// The map's shared vocabulary. Facings and model states are in `common/ModelUtil.h`, teleport kinds in
// `config/Scenes.h`, tile types and finder modes in `engine/map`.
#pragma once

#include "app/common/ModelUtil.h"

namespace MapDefines {

/// What the player does at the end of an automatic walk.
enum class AITypes {
  NIL = 1,  // nothing
  ATTACK,
  TALK_TO_NPC,
  ZAZEN,  // meditate with a partner
  COLLECT,
  PASS,       // use a teleport
  PASS_TEMP,  // use a teleport as one leg of a walk across maps
  FIND_BOSS_ATTACK,
  DOUBLE_MOUNT = 10,
  NPC_OPEN_UI,
};

enum class CrossTypes { WALK = 1, FLY };

/// A tap or a swipe on the ground.
enum class GestureTypes { TAP = 1, MOVE_DOWN, MOVE_UP, MOVE_LEFT, MOVE_RIGHT };

/// Bits for what a tile forbids.
namespace GridPermitTypes {
enum : int { CANNOT_WALK = 1, CANNOT_FLY = 2, CANNOT_ATTACK = 4, IS_COVERED = 8 };
}

/// Where a node is placed.
enum class MapLayers {
  ENTITY_FRONT = 1,  // in an entity's node, above its body
  ENTITY_BACK,       // in an entity's node, below its body
  EFFECT,
  ENTITY,  // sorted by depth
  GROUND,
  TEXT,
  UI,  // does not move with the camera
  GROUND_EFFECT,
};

enum class MoveTypes { CAN_MOVE = 1, CAN_MOVE_AFTER_ASK, CANNOT_MOVE_STATE, CANNOT_MOVE_CTRL };

/// How new points join the rest of a path.
enum class PointMergeTypes { REPLACE = 1, APPEND, UNSHIFT };

enum class TodoThingTypes { WALK = 1, ATTACK, CHANGE_STATUS, CHANGE_DIRECTION };

/// The opacity of an entity on a cover tile, of 255.
inline constexpr int PLAYER_COVER_OPACITY = 140;

}  // namespace MapDefines
