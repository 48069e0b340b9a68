// The map controller's handlers that turn orders into jobs of the AI.
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/modules/Map/AI.h"
#include "app/modules/Map/AIJob.h"
#include "app/modules/Map/EntityData/CollectEntityData.h"
#include "app/modules/Map/EntityData/NpcEntityData.h"
#include "app/modules/Map/EntityData/TeleportEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Map/MapGotoEvents.h"

using Cache::mapCache;
using namespace EventType;
using namespace MapDefines;

namespace {

/// The target's entity. For a place that is the live entity of its id, or else one that stands in for it and
/// is not on the map. Null outside a scene.
template <class StandIn>
EntityData::Ptr resolve(const MapTarget& target) {
  if (!mapCache().getCurSceneInfo()) return nullptr;
  const auto* place = std::get_if<MapPlace>(&target);
  if (!place) return std::get<EntityData::Ptr>(target);
  const auto standIn = std::make_shared<StandIn>();
  if (auto live = AI::findLiveEntity(standIn->getEntityType(), place->entityId, place->tile)) return live;
  standIn->setData({.isConfig = true, .entityId = place->entityId, .pos = place->tile, .dir = place->dir});
  standIn->setSceneId(place->tile.mapId);
  return standIn;
}

}  // namespace

void MapController::listenToOrders() {
  listen(MAP_GOTO_AND_STAY, &MapController::gotoAndStayHandler);
  listen(MAP_GOTO_AND_TALK, &MapController::gotoAndTalkHandler);
  listen(MAP_GOTO_AND_PASS, &MapController::gotoAndPassHandler);
  listen(MAP_GOTO_AND_COLLECT, &MapController::gotoAndCollectHandler);
  listen(MAP_GOTO_AND_ATTACK, &MapController::gotoAndAttackHandler);
  listen(MAP_GOTO_AND_OPENUI, &MapController::gotoAndOpenUIHandler);
  listen(MAP_GOTO_AND_FIND_BOSS_ATTACK, &MapController::gotoAndFindBossAttackHandler);
  listen(MAP_GOTO_AND_ZAZEN, &MapController::gotoAndZazenHandler);
  listen(MAP_ASK_TO_BREAK_STATUS, &MapController::ask2BreakStatusHandler);
}

void MapController::gotoAndStayHandler(const MapGotoAndStay& order) {
  // A tap on a marker of the small map orders a talk or a pass, and then a walk to the same spot.
  if (visitOrderFrame_.isRunning()) return;
  const SceneInfo* scene = mapCache().getCurSceneInfo();
  if (!isKingNormalStatus() || !order.tile || !scene) return;
  MapPoint tile = *order.tile;
  if (tile.mapId == 0) tile.mapId = scene->getMapId();
  AI::run(AIData({.data = tile,
                  .onArrived = order.onReach,
                  .showPointSign = order.showPointSign,
                  .triggerByUser = order.triggerByUser,
                  .ignoreCtrlMoveable = order.ignoreCtrlMoveable}));
}

void MapController::gotoAndTalkHandler(const MapGotoAndTalk& order) {
  const auto npc = resolve<NpcEntityData>(order.npc);
  if (!isKingNormalStatus() || !npc) return;
  AI::run(AIData({.type = AITypes::TALK_TO_NPC,
                  .data = npc,
                  .onArrived = order.onReach,
                  .triggerByUser = order.triggerByUser,
                  .dir = npc->getFace()}));
  visitOrderFrame_ = onNextFrame([] {});
}

void MapController::gotoAndPassHandler(const MapGotoAndPass& order) {
  const auto teleport = resolve<TeleportEntityData>(order.teleport);
  if (!isKingNormalStatus() || !teleport) return;
  AI::run(AIData({.type = AITypes::PASS, .data = teleport, .triggerByUser = order.triggerByUser}));
  visitOrderFrame_ = onNextFrame([] {});
}

void MapController::gotoAndCollectHandler(const MapGotoAndCollect& order) {
  const auto target = resolve<CollectEntityData>(order.target);
  if (!isKingNormalStatus() || !target) return;
  AI::run(AIData({.type = AITypes::COLLECT, .data = target, .triggerByUser = order.triggerByUser}));
}

void MapController::gotoAndAttackHandler(const MapGotoAndAttack& order) {
  const auto target = resolve<NpcEntityData>(order.target);
  if (!isKingNormalStatus() || !target) return;
  AI::run(AIData({.type = AITypes::ATTACK,
                  .data = target,
                  .triggerByUser = order.triggerByUser,
                  .infoEx = order.skillInfo,
                  .dir = order.skillInfo ? std::nullopt : std::optional(target->getFace())}));
}

void MapController::gotoAndOpenUIHandler(const MapGotoAndOpenui& order) {
  const auto npc = resolve<NpcEntityData>(order.npc);
  if (!isKingNormalStatus() || !npc) return;
  AI::run(AIData({.type = AITypes::NPC_OPEN_UI,
                  .data = npc,
                  .triggerByUser = order.triggerByUser,
                  .dir = npc->getFace(),
                  .callfunc = order.callfunc}));
}

void MapController::gotoAndFindBossAttackHandler(const MapGotoAndFindBossAttack& order) {
  const MonsterCenter* center = MapConfig::getBossCenterInfo(order.mapId, order.bossCode);
  if (!isKingNormalStatus() || !center) return;
  const SceneInfo& scene = *MapConfig::getSceneInfoById(order.mapId);
  const AIData::BossCenter boss{.tile = MapPlace::of(scene.getMapId(), *center).tile,
                                .pixel = scene.getSceneItemPixelPos(*center).point(),
                                .bossCode = order.bossCode};
  AI::run(AIData({.type = AITypes::FIND_BOSS_ATTACK, .data = boss, .triggerByUser = order.triggerByUser}));
}

void MapController::gotoAndZazenHandler(const MapGotoAndZazen& order) {
  if (!isKingNormalStatus() || !order.partner || order.applyId.empty()) return;
  AI::run(AIData({.type = AITypes::ZAZEN,
                  .data = AIData::Partner{order.partner, order.applyId},
                  .isInBeach = order.isInBeach}));
}

void MapController::ask2BreakStatusHandler(const MapAskToBreakStatus& question) {
  if (question.onAgreed) question.onAgreed();
}
