// The world hears of whoever beats a boss for the first time.
#include "Rules.h"
#include "config/Monsters.h"
#include "config/Scenes.h"
#include "rules/Chat.h"
#include "rules/Profile.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/dungeon/Visit.h"
#include "rules/fight/Fights.h"
#include "rules/scene/Stage.h"

namespace standin {
namespace {

struct BeatenBosses {
  std::set<int> monsters;
  SAVED(BeatenBosses, monsters);
};

/// Waits until the winner has left the dungeon, where his result covers the screen.
struct News {
  std::vector<Proto::Public::SPublicNotice> untold;
};

void tell(Role& role) {
  if (role.place.fubenId != 0) return;
  for (const auto& notice : std::exchange(role.session<News>().untold, {})) announce(role.world(), notice);
}

/// Older worlds noted no bosses, but the floors that a role had passed.
bool hasPassedFloor(Role& role) {
  const Visit& visit = role.session<Visit>();
  return visit.floor > 0 && visit.floor <= maxPassFloor(role, visit.dungeon->id);
}

void noteVictory(Role& role, const FightWon& fight) {
  for (const int id : fight.monsterIds) {
    const MonsterRow* boss = monstersReader::getMonstersConfig(id);
    if (!boss || !boss->boss || !role.state<BeatenBosses>().monsters.insert(id).second) continue;
    if (hasPassedFloor(role)) continue;
    role.session<News>().untold.push_back({.publicMiniplayers = {playerCardOf(role)},
                                           .msgKey = "world_boss",
                                           .params = {stageOf(role).scene.name, boss->name}});
  }
  tell(role);
}

}  // namespace

void addBossNewsRules(GameServer& server) {
  server.listen(noteVictory);
  server.listen([](Role& role, const SceneEntered&) { tell(role); });
  server.listen([](Role& role, const RoleLeft&) { tell(role); });
}

}  // namespace standin
