// What roles do with the things in a scene, for features that count it.
#pragma once

#include <cstdint>
#include <vector>

namespace standin {

struct NpcTalkedTo {
  std::int64_t npcId = 0;
};
struct Gathered {
  std::int64_t entityId = 0;  // its row of the monsters
};
struct TeleportPassed {
  int teleportId = 0;
};
/// Notified when a role has won a turn-based fight.
struct FightWon {
  std::int64_t npcId = 0;       // with whom it began; 0 for none
  std::vector<int> monsterIds;  // one for each that was beaten
};
/// Notified when a role has lent a hand in the fight that another has won.
struct FightHelped {
  FightWon fight;
};

}  // namespace standin
