// The events of map entities: first those of an entity's own bus, then those it sends on the global one.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "app/common/ModelUtil.h"
#include "app/gamebase/map/MapDefines.h"
#include "app/gamebase/map/MapPoint.h"
#include "app/gamedefine/client/EventType.h"
#include "app/modules/Player/PlayerEvents.h"

class EntityData;
class MoveableEntityData;
struct Skill;
namespace pv {
class Node;
}

/// A number, or the text of `ENTITY_NAME`.
using PropertyValue = std::variant<std::int64_t, std::string>;

// The entity's own bus: `listen(data.events(), EventType::MAP_MOVE_ENTITY, &MoveableEntity::onMove)`.
// Without a payload: MAP_SET_ENTITY_BODY_SCALE, MAP_UPDATE_ENTITY_NAME, MAP_UPDATE_ENTITY_TITLE,
// MAP_SHOW_FOOT_SHADOW, MAP_ENTITY_REMOVE_SHADOW_EFFECT, MAP_HIDE_PASSPOWER_EFFECT and
// MAP_ENTITY_HIGHLIGHT_EFFECT.

struct EventType::MapMoveEntity {
  MapPoint pixelPos;
};
struct EventType::MapSetEntityVisible {
  bool visible = false;
};
struct EventType::MapSetEntityBodyVisible {
  bool visible = false;
};
struct EventType::MapSetEntityHeadwearVisible {
  bool visible = false;
};
struct EventType::MapSetEntityTouchable {
  bool touchable = false;
};
struct EventType::MapSetEntityBodyShielded {
  bool shielded = false;
};
struct EventType::MapSetEntityHeadwearShielded {
  bool shielded = false;
};
/// The record already has the new value.
struct EventType::MapUpdateEntityProperty {
  EntityProperty property = {};
  PropertyValue value = {};
};
struct EventType::MapChangeEntityStatus {
  MapDefines::ModelStatus status = MapDefines::ModelStatus::NONE;
  bool replay = false;  // restart the action even if it is playing
  std::optional<double> playRate = {};
};
struct EventType::MapChangeEntityFace {
  MapDefines::ModelFaces face = {};
};
struct EventType::MapAddBufferEffectToEntity {
  int buffId = 0;
};
struct EventType::MapRemoveBufferEffectFromEntity {
  int buffId = 0;
};
/// Starts a trail of afterimages. In seconds.
struct EventType::MapEntityAddShadowEffect {
  double interval = 0, fadeOutTime = 0;
};
struct EventType::MapEntityPassEffect {
  bool isStart = false;
};
struct EventType::MapShowPasspowerEffect {
  bool isPassing = false;  // else receiving
};
struct EventType::MapSetEntityLifebarVisible {
  bool visible = false;
};
struct EventType::MapSetEntityBluebarVisible {
  bool visible = false;
};
struct EventType::MapAddNodeToEntity {
  std::shared_ptr<pv::Node> node;
  std::string pointKey = {};  // a custom point of the model; empty for its feet
  MapDefines::MapLayers layer = MapDefines::MapLayers::ENTITY_FRONT;
};
/// The display setting "hidePlayerInfo" has changed.
struct EventType::MapShieldSettingUpdateToEntity {
  std::string settingKey;
};
/// Slides the node, for a skill that moves its user.
struct EventType::MapTeleportEntityToPos {
  MapPoint pixelPos;
  double speed = 0;  // pixels a second
  std::function<void()> onEnd = {};
};
struct EventType::MapPlayAttrTextEffect {
  std::string attrName;
  std::int64_t value = 0;
  bool isPercent = false;  // the value is in hundredths of a percent
};
/// An item's icon rises from the top of the player's own model.
FEATURE_EVENT(MAP_SHOW_FLUTTER_ITEM, MapShowFlutterItem);
struct EventType::MapShowFlutterItem {
  std::string iconPath;
};

// The global bus. Without a payload: MAP_STOP_MOVE_REQ, MAP_KING_ATTACK_START and MAP_KING_ATTACK_END.

struct EventType::MapChangeSelectedEntity {
  std::shared_ptr<EntityData> entity;  // null clears the selection
};
struct EventType::MapEntityLifeChanged {
  const MoveableEntityData* entity = nullptr;
};
struct EventType::MapUpdateEntityPropertyForTeamMember {
  std::int64_t actorId = 0;
  Define::PropertyIndex property = {};
  PropertyValue value = {};
};
/// The player begins a leg of a walk. Points are engine pixels.
struct EventType::MapStartMoveReq {
  MapPoint srcPos, destPos;
};
struct EventType::MapKingRunEnd {
  bool isArrived = false;  // else stopped on the way
};
struct EventType::MapPosUpdate {
  MapPoint pixelPos;
};
struct EventType::MapGridFuncDataChanged {
  std::string funcData;
};
struct EventType::MapFightReq {
  const Skill* skillInfo = nullptr;
  std::vector<std::shared_ptr<EntityData>> targets = {};
  int angle = 0;  // 0 to 360
};
