// The fight mode, which decides whom a role may attack.
#include "Rules.h"
#include "config/Consts.h"
#include "schema/remote/entityupdate.h"
#include "schema/remote/operation.h"

namespace standin {
namespace {

using namespace Proto::Public;

struct FightMode {
  // 0 for a role that has never chosen.
  int mode = 0;  // `EPlayerFightMode`
  SAVED(FightMode, mode);
};

void pushMode(Role& role) {
  pushAttribute(role, {EEntityAttribute::EAttributeFightMode, role.state<FightMode>().mode});
}

void setMode(Role& role, const Proto::Game::IOperationProxy::setMode& call) {
  // Checked before anything is stored: a mode outside the range from peace to Pk is refused, and
  // so is a role below the level in the constants.
  require(call.mode >= EPlayerFightMode::EPlayerFightModePeace &&
              call.mode <= EPlayerFightMode::EPlayerFightModePk,
          "没有这种模式");
  require(role.actor.level >= ConstConfig::getConstValueByName("SetFightModeLevel"),
          "等级不足，不能切换模式");
  role.state<FightMode>().mode = static_cast<int>(call.mode);
  pushMode(role);
}

}  // namespace

void addFightModeRules(GameServer& server) {
  server.on(setMode);
  server.onEntry(Entry::other, [](Role& role) {
    // A role still at mode 0 is told nothing at its entry; any other mode is sent again.
    if (role.state<FightMode>().mode != 0) pushMode(role);
  });
}

}  // namespace standin
