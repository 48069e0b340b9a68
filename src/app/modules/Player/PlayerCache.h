// The player's own character, as the server last told it.
#pragma once

#include <cstdint>
#include <string>

namespace Protos {
inline namespace DefaultSystem {
struct ServerCreateMainActor;
}
}  // namespace Protos

class PlayerCache {
 public:
  struct Entity {
    std::int64_t handle = 0;  // 0 until a role has entered the game
    int level = 0;
    std::string entityName;
    int sex = 0, modelId = 0;
    std::uint32_t hair = 0, eyes = 0, mouth = 0, clothes = 0;  // looks of the model, from 1; 0: its own
  };

  Entity& getEntityInfo() { return entityInfo_; }
  /// The server has made the player's character.
  void setLoginGameReturn(const Protos::ServerCreateMainActor& actorInfo);
  /// Whether the role was created in this login. It outlives `clear`.
  void setCreateRole(bool created) { isCreateRole_ = created; }
  bool getCreateRole() const { return isCreateRole_; }
  void clear() { entityInfo_ = {}; }

 private:
  Entity entityInfo_;
  bool isCreateRole_ = false;
};

namespace Cache {
PlayerCache& playerCache();
}
