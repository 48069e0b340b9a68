// Talking, gathering and picking up.
#include "rules/scene/Encounters.h"

#include "Rules.h"
#include "rules/scene/Stage.h"
#include "rules/scene/Walking.h"
#include "schema/binary/common.h"

namespace standin {
namespace {

constexpr int GATHER_SECONDS = 2;
constexpr double REGROW_SECONDS = 20;
constexpr double REACH_TILES = 3;  // a role may have stopped short of the end of its leg
constexpr int COINS_UNDER_A_PLANT = 5;
constexpr ServerChangeGather BROKEN_OFF{.status = 1, .time = 0}, DONE{.status = 0};
enum LootResult { PICKED_UP, NOT_PICKED_UP };

struct Gathering {
  Timers::Id timer = 0;
};

void breakOff(Role& role) {
  const Timers::Id timer = std::exchange(role.session<Gathering>().timer, 0);
  if (!timer) return;
  role.server().cancel(timer);
  role.send(BROKEN_OFF);
}

void finishGathering(Role& role, std::int64_t handle) {
  role.session<Gathering>().timer = 0;
  Stage& stage = stageOf(role);
  require(stage.findEntity(handle), BROKEN_OFF);  // somebody else was faster
  const ServerEntityAppear plant = *stage.findEntity(handle);
  stage.removeFor(handle, REGROW_SECONDS);
  stage.drop(coins(COINS_UNDER_A_PLANT), pointOf(plant), role);
  role.send(DONE);
  role.notify(Gathered{plant.entityId});
}

void gather(Role& role, const ClientChangeGather& ask) {
  if (role.session<Gathering>().timer) return;
  const Stage& stage = stageOf(role);
  const ServerEntityAppear* plant = stage.findEntity(ask.handle);
  require(plant && plant->entityType == EEntityType::enGatherMonster, BROKEN_OFF);
  require(tilesBetween(stage.terrain.tileOf(positionOf(role)), stage.terrain.tileOf(pointOf(*plant))) <=
              REACH_TILES,
          BROKEN_OFF);
  role.session<Gathering>().timer =
      role.after(GATHER_SECONDS, [handle = ask.handle](Role& self) { finishGathering(self, handle); });
  role.send(ServerChangeGather{.status = 1, .time = GATHER_SECONDS});
}

/// From any distance: a tap on a drop does not walk there.
void pickUp(Role& role, const ClientLootItem& ask) {
  Stage& stage = stageOf(role);
  const Stage::Drop* drop = stage.findDrop(ask.handle);
  require(drop && drop->owner == role.id(), ServerLootResult{ask.handle, NOT_PICKED_UP});
  give(role, {{drop->bag.type, static_cast<int>(drop->bag.id), drop->bag.count}});
  role.send(ServerLootResult{ask.handle, PICKED_UP});  // while the client still knows the drop
  stage.remove(ask.handle);
}

void talk(Role& role, const ClientNpcTalk& ask) {
  const ServerEntityAppear* npc = stageOf(role).findEntity(ask.handle);
  if (npc && npc->entityType == EEntityType::enNpc) role.notify(NpcTalkedTo{npc->entityId});
}

}  // namespace

void addEncounterRules(GameServer& server) {
  server.on(gather);
  server.on(pickUp);
  server.on(talk);
  server.on([](Role&, const ClientSetTargetEntity&) {});  // no rule depends on what a player has selected
  server.listen([](Role& role, const WalkBegan&) { breakOff(role); });
  server.listen([](Role& role, const SceneEntered&) { breakOff(role); });
}

}  // namespace standin
