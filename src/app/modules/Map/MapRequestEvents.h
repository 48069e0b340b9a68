// What other features ask the map to send to the server, or to change on its entities.
#pragma once

#include <cstdint>
#include <memory>
#include <variant>
#include <vector>

#include "app/gamebase/map/MapPoint.h"
#include "app/gamedefine/client/EventType.h"

class EntityData;
struct Skill;
namespace Proto::Public {
enum class EPlayerFightMode : std::int8_t;
}
namespace Proto::Game {
enum class ERevivalType : std::int8_t;
}

struct EventType::MapSetFightModeReq {
  Proto::Public::EPlayerFightMode mode = {};
};
struct EventType::MapKingRevivalReq {
  Proto::Game::ERevivalType type = {};
};
struct EventType::MapBeginCollectReq {
  std::shared_ptr<EntityData> entity;
};
struct EventType::MapEndCollectReq {
  std::shared_ptr<EntityData> entity;
};
struct EventType::MapPickupItemReq {
  std::int64_t handle = 0;
};
/// Runs the NPC's click event on the server.
struct EventType::MapRepNpcTalk {
  std::int64_t handle = 0;
};
struct EventType::CommonRepCollectMonster {
  std::int64_t handle = 0;
  MapPoint tile = {};
  int questId = 0, targetId = 0;  // 0 outside quests
};
/// Asks to become the NPC's apprentice. The answer closes the waiting layer keyed by this event's id.
struct EventType::CommonRepKingBaishi {
  int npcId = 0;
};

/// Uses a skill on the selected entity, or on one that the fight picks.
struct EventType::MapKingUseSkill {
  const Skill* skillInfo = nullptr;
};
/// The selection has changed. Either entity may be null, and both may be the same.
struct EventType::MapSelectedEntityChanged {
  std::shared_ptr<EntityData> selected, previous;
};
struct EventType::MapUpdateNpcTaskStatus {
  int npcId = 0;
};
struct EventType::MapEntityUpdateBuff {
  struct Add {
    std::int64_t buffHandle = 0, leftTime = 0;
    int buffId = 0;
  };
  struct Delete {
    std::int64_t buffHandle = 0;
  };
  struct DeleteByType {
    int type = 0;
  };
  struct Init {};  // removes all

  std::int64_t handle = 0;
  std::variant<Add, Delete, DeleteByType, Init> change = Init{};
};
struct EventType::MapSetPassPointVisible {
  bool visible = false;
  std::vector<int> teleportIds = {};  // empty: all of the scene
};
struct EventType::MapTileBlockUpdate {
  std::vector<MapPoint> grid;
  bool isBlock = false;
};
