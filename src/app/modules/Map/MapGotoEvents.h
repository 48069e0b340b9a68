// Orders that send the player somewhere to do one thing there. All are refused, with a tip, while the player
// gathers. A meditation ends with the first step.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "app/common/ModelUtil.h"
#include "app/gamebase/map/MapPoint.h"
#include "app/gamedefine/client/EventType.h"
#include "config/Scenes.h"

class EntityData;
struct Skill;

/// An NPC, gatherable or teleport that is named by its id and tile. It may be out of view or in another
/// scene.
struct MapPlace {
  int entityId = 0;
  MapPoint tile = {};
  MapDefines::ModelFaces dir = MapDefines::ModelFaces::FACE_R;

  static MapPlace of(const NpcRow& npc) {
    return {npc.id, tileOf(npc.scene, npc), MapDefines::ModelFaces{npc.dir}};
  }
  static MapPlace of(const TeleportRow& teleport) { return {teleport.id, tileOf(teleport.scene, teleport)}; }
  static MapPlace of(int sceneId, const MonsterCenter& center) {
    return {center.entityId, tileOf(sceneId, center)};
  }

 private:
  static MapPoint tileOf(int sceneId, const SceneItem& item) {
    return {sceneId, item.tile().x, item.tile().y};
  }
};

/// An order with a null entity is ignored.
using MapTarget = std::variant<std::shared_ptr<EntityData>, MapPlace>;

struct EventType::MapGotoAndStay {
  std::optional<MapPoint> tile = {};
  bool showPointSign = false;
  bool triggerByUser = false;
  std::function<void()> onReach = {};
  bool ignoreCtrlMoveable = false;
  bool followsMarker = false;  // the same tap has hit a marker of the small map, whose order stands
};
/// Talks, fights or opens a view, as the NPC's row says.
struct EventType::MapGotoAndTalk {
  MapTarget npc = {};
  bool triggerByUser = true;
  std::function<void()> onReach = {};
};
struct EventType::MapGotoAndPass {
  MapTarget teleport = {};
  bool triggerByUser = false;
  std::function<void()> onReach = {};
};
struct EventType::MapGotoAndCollect {
  MapTarget target = {};
  bool triggerByUser = true;
};
/// Without a skill: walks to an NPC and starts a turn-based fight. With one: walks into its reach of any
/// entity and uses it.
struct EventType::MapGotoAndAttack {
  MapTarget target = {};
  bool triggerByUser = true;
  const Skill* skillInfo = nullptr;
};
struct EventType::MapGotoAndOpenui {
  MapTarget npc = {};
  std::function<void()> callfunc = {};  // opens the view on arrival
  bool triggerByUser = true;
};
struct EventType::MapGotoAndFindBossAttack {
  int mapId = 0, bossCode = 0;
  bool triggerByUser = false;
};
/// Sits down beside a partner and accepts the invitation.
struct EventType::MapGotoAndZazen {
  std::shared_ptr<EntityData> partner;
  std::string applyId = {};
  bool isInBeach = false;
};

/// Asks to interrupt what the player is doing. The map agrees at once.
struct EventType::MapAskToBreakStatus {
  std::function<void()> onAgreed;
};
/// The map's AI has started a walk.
struct EventType::MapKingRunBegin {
  bool isAutoRun = false;
};
