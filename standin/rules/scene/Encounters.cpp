// Talking, gathering and picking up.
#include "rules/scene/Encounters.h"

#include "Rules.h"
#include "config/Drops.h"
#include "config/Monsters.h"
#include "engine/core/Clock.h"
#include "rules/scene/Occupation.h"
#include "rules/scene/Stage.h"
#include "schema/binary/common.h"
#include "schema/remote/operation.h"

using Proto::Game::IOperationProxy;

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

/// Gathering by remote calls, where the client says when it is done.
struct Collecting {
  ServerEntityAppear plant;
  double readyAt = 0;  // milliseconds
};

void breakOff(Role& role) {
  role.session<Collecting>() = {};
  const Timers::Id timer = std::exchange(role.session<Gathering>().timer, 0);
  if (!timer) return;
  role.server().cancel(timer);
  role.send(BROKEN_OFF);
}

bool canGather(Role& role, const ServerEntityAppear& entity) {
  const Stage& stage = stageOf(role);
  const Terrain& terrain = stage.terrain;
  return entity.entityType == EEntityType::enGatherMonster && stage.isThereFor(role, entity.handle) &&
         tilesBetween(terrain.tileOf(positionOf(role)), terrain.tileOf(pointOf(entity))) <= REACH_TILES;
}

/// Friends who gather side by side all get their share, though one of them is done first.
void harvest(Role& role, const ServerEntityAppear& plant) {
  Stage& stage = stageOf(role);
  if (plant.canGather && stage.instance == 0)
    stage.removeFor(plant.handle, REGROW_SECONDS);
  else
    stage.remove(plant.handle);  // it was placed for a quest or a dungeon's goal
  const MonsterRow* row = monstersReader::getMonstersConfig(plant.entityId);
  std::vector<Cost> found = scriptdrops::awardsOf(row ? row->dropId : 0);
  if (found.empty()) found = {coins(COINS_UNDER_A_PLANT)};
  for (const Cost& award : found) stage.drop(award, pointOf(plant), role);
  role.notify(Gathered{plant.entityId});
}

void finishGathering(Role& role, const ServerEntityAppear& plant) {
  role.session<Gathering>().timer = 0;
  release(role);
  harvest(role, plant);
  role.send(DONE);
}

void gather(Role& role, const ClientChangeGather& ask) {
  if (role.session<Gathering>().timer) return;
  const ServerEntityAppear* plant = stageOf(role).findEntity(ask.handle);
  require(plant && canGather(role, *plant), BROKEN_OFF);
  occupy(role, breakOff);
  role.session<Gathering>().timer =
      role.after(GATHER_SECONDS, [begun = *plant](Role& self) { finishGathering(self, begun); });
  role.send(ServerChangeGather{.status = 1, .time = GATHER_SECONDS});
}

/// The call names only the plant's row, so it means the nearest one.
void beginCollect(Role& role, const IOperationProxy::beginCollect& call) {
  std::map<double, ServerEntityAppear> byDistance;
  for (const auto& [handle, entity] : stageOf(role).entities()) {
    if (entity.entityId == call.entityId.id && canGather(role, entity))
      byDistance.emplace(pv::Point::distance(positionOf(role), pointOf(entity)), entity);
  }
  require(!byDistance.empty(), "附近没有可以采集的东西");
  occupy(role, breakOff);
  role.session<Collecting>() = {byDistance.begin()->second, pv::steadyMilliseconds() + GATHER_SECONDS * 1000};
}

void endCollect(Role& role, const IOperationProxy::endCollect&) {
  const Collecting begun = std::exchange(role.session<Collecting>(), {});
  require(begun.plant.handle != 0 && pv::steadyMilliseconds() >= begun.readyAt, "采集中断了");
  release(role);
  harvest(role, begun.plant);
}

/// Picks up a drop from any distance, since a tap on one does not walk there. The role's others around it
/// come along.
void pickUp(Role& role, const ClientLootItem& ask) {
  Stage& stage = stageOf(role);
  const Stage::Drop* drop = stage.findDrop(ask.handle);
  require(drop, ServerLootResult{ask.handle, NOT_PICKED_UP});
  require(drop->owner == role.id(), ServerLootResult{ask.handle, NOT_PICKED_UP}, "这是别人的东西");
  const pv::Point place = pointOf(drop->bag);
  give(role, {drop->award()});
  role.send(ServerLootResult{ask.handle, PICKED_UP});  // while the client still knows the drop
  stage.remove(ask.handle);
  stage.handOverAround(role, place);
}

void talk(Role& role, const ClientNpcTalk& ask) {
  const ServerEntityAppear* npc = stageOf(role).findEntity(ask.handle);
  if (npc && npc->entityType == EEntityType::enNpc) role.notify(NpcTalkedTo{npc->entityId});
}

}  // namespace

void addEncounterRules(GameServer& server) {
  server.on(gather);
  server.on(beginCollect);
  server.on(endCollect);
  server.on(pickUp);
  server.on(talk);
  server.on([](Role&, const ClientSetTargetEntity&) {});  // no rule depends on what a player has selected
}

}  // namespace standin
