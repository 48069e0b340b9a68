// What the avatars of targets and attackers hear and tell.
#pragma once

#include <memory>
#include <string>

#include "app/gamebase/map/MapPoint.h"
#include "app/gamedefine/client/EventType.h"

class EntityData;

/// Another player has attacked the player.
struct EventType::MapSomeoneAttackingMe {
  std::shared_ptr<EntityData> attacker;
};

/// Renames the boss in the target avatar.
struct EventType::AvatarNameUpdate {
  std::string name = {};
};
/// A monster was selected that the target avatar does not show.
struct EventType::BossShowBlood {
  bool show = false;
  std::shared_ptr<EntityData> data = {};
};

struct EventType::BossLavalBossHideBlood {
  bool hide = false;
};
/// The lava boss's avatar needs the room of the activity icons.
struct EventType::BossLavalBossHideActivity {
  bool hide = false;
};
struct EventType::BossMapGotoAndStay {
  MapPoint mapPoint = {};
};
