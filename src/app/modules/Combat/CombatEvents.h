// What the map tells the turn-based combat. COMBAT_EXIT_COMBAT has no payload.
#pragma once

#include "app/common/ModelUtil.h"
#include "app/gamedefine/client/EventType.h"
#include "schema/binary/default.h"
#include "schema/binary/skill.h"

/// Asks for a fight against the NPC of that handle.
struct EventType::CombatStartCombat {
  std::int64_t handle = 0;
};
struct EventType::CombatAddEntityInfo {
  Protos::ServerEntityAppear fighter;
};
struct EventType::CombatEntityDie {
  std::int64_t handle = 0;
};
struct EventType::CombatChangeEntityAttr {
  std::int64_t handle = 0;
  std::vector<Protos::CommPropData> propertyList = {};
};
struct EventType::CombatChangeEntityHp {
  std::int64_t handle = 0;
  int deltaHp = 0;
};
struct EventType::CombatEntitySkillAttack {
  Protos::ServerOtherUseSkillResult blow;
};

struct EventType::CombatEnterFightScene {
  bool test = false;  // a developer's fight, without the server
};
/// Puts the fighters of a developer's fight on the scene.
struct EventType::CombatAddEntity {
  struct Fighter {
    int modelID = 0;
    std::int64_t actorId = 0;
    bool foe = false;
    int pos = 0;
    std::int64_t handle = 0;
    MapDefines::ModelStatus status = MapDefines::ModelStatus::FIGHT_STAY;
    int hp = 0;
    std::string entityName;
  };

  std::vector<Fighter> list = {};
  bool fadeIn = false;
};
