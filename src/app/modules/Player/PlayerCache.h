// The player's own character, as the server last told it.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "app/gamedefine/server/PropertyIdDef.h"

namespace Proto::Public {
enum class EPriceUnit : std::int8_t;
}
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
    std::int64_t actorId = 0;
    int serverId = 0, career = 1, sex = 0, modelId = 0;
    std::int64_t photo = 0;  // 0: the head of the career
    std::int64_t power = 0;
    std::map<Define::PropActor, int> weapons;  // looks of the model's parts, from 1; 0: its own
  };
  struct Money {
    std::int64_t diamond = 0, diamondBind = 0, goldBind = 0;
    std::int64_t honour = 0, merit = 0, reputation = 0, nimbus = 0, arena = 0;

    /// Nothing for a unit that has no balance here.
    std::optional<std::int64_t> of(Proto::Public::EPriceUnit unit) const;
  };

  Entity& getEntityInfo() { return entityInfo_; }
  const std::string& getRoleName() const { return entityInfo_.entityName; }
  int getLevel() const { return entityInfo_.level; }
  std::int64_t getCombat() const { return entityInfo_.power; }
  const std::map<Define::PropActor, int>& getPlayerModuleList() const { return entityInfo_.weapons; }
  /// The one record of balances: who changes one writes it here, then raises its event.
  Money& getMoney() { return money_; }
  /// The server has made the player's character.
  void setLoginGameReturn(const Protos::ServerCreateMainActor& actorInfo);
  /// Whether the role was created in this login. It outlives `clear`.
  void setCreateRole(bool created) { isCreateRole_ = created; }
  bool getCreateRole() const { return isCreateRole_; }
  int getFreeGiftTimes() const { return freeGiftTimes_; }
  void setFreeGiftTimes(int times) { freeGiftTimes_ = times; }
  void clear() {
    entityInfo_ = {};
    money_ = {};
  }

 private:
  Entity entityInfo_;
  Money money_;
  bool isCreateRole_ = false;
  int freeGiftTimes_ = 0;
};

namespace Cache {
PlayerCache& playerCache();
}
