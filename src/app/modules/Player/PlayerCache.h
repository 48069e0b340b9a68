// The player's own character, as the server last told it.
#pragma once

#include <cstdint>

class PlayerCache {
 public:
  struct Entity {
    std::int64_t handle = 0;  // 0 until a role has entered the game
    int level = 0;
  };

  Entity& getEntityInfo() { return entityInfo_; }
  void clear() { entityInfo_ = {}; }

 private:
  Entity entityInfo_;
};

namespace Cache {
PlayerCache& playerCache();
}
