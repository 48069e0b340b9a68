// What roles do with the things in a scene, for features that count it.
#pragma once

#include <cstdint>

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

}  // namespace standin
