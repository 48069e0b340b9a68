// The map controller's handlers that turn orders into jobs of the AI.
#include "app/common/Lang.h"
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Map/AI.h"
#include "app/modules/Map/AIJob.h"
#include "app/modules/Map/EntityData/CollectEntityData.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/NpcEntityData.h"
#include "app/modules/Map/EntityData/TeleportEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Meditate/MeditateEvents.h"
#include "schema/remote/zazenpublic.h"

using Cache::mapCache;
using namespace EventType;
using namespace MapDefines;

namespace {

using AI::SEAT_REACH;

/// Where somebody stands, or will stand at the end of his walk.
MapPoint placeOf(const SceneInfo& scene, const EntityData& entity) {
  // For a walker the last point of the path counts, converted from pixels to a tile. A seat chosen
  // by the current tile would be wrong once the partner has walked on.
  const auto* walker = dynamic_cast<const MoveableEntityData*>(&entity);
  const bool isWalking = walker && !walker->getMovingPath().empty();
  return isWalking ? scene.pixel2TilePos(walker->getMovingPath().back()) : entity.getTilePos();
}

/// The tile on which the player can sit down beside a partner: on the preferred `side`, on another diagonal,
/// or the nearest.
std::optional<MapPoint> findSeat(const EntityData& other, pv::Point side) {
  // Candidate offsets from the partner, in the order in which they are tried.
  std::vector<pv::Point> steps;
  // Collects every offset in the square around the partner except the partner's own tile. A reach
  // of 2, for instance, would give 5 * 5 - 1 = 24 offsets.
  for (int x = -SEAT_REACH; x <= SEAT_REACH; ++x)
    for (int y = -SEAT_REACH; y <= SEAT_REACH; ++y)
      if (x != 0 || y != 0) steps.push_back(pv::Point(x, y));
  // Nearest first; the stable sort keeps offsets of equal length in the order of the loops, so the
  // choice is the same each time.
  std::ranges::stable_sort(steps, {}, &pv::Point::length);
  // Inserted after sorting, or the preferred side would lose its place at the front. A side of (1,
  // -1) is followed by (-1, 1), (-1, -1) and (1, 1). These offsets may occur again further on,
  // which only repeats a failed test.
  steps.insert(steps.begin(), {side, {-side.x, -side.y}, {-side.x, side.y}, {side.x, -side.y}});

  // The scene and the king are not checked here; both must exist when this is called.
  const SceneInfo& scene = *mapCache().getCurSceneInfo();
  const MapPoint partner = placeOf(scene, other);
  const MapPoint from = mapCache().kingEntityData->getTilePos();
  for (const pv::Point step : steps) {
    const MapPoint seat{partner.mapId, partner.x + step.x, partner.y + step.y};
    // The path search comes last, so that it runs only for tiles that are free and not at a
    // teleport. An empty path means that the seat cannot be reached.
    if (scene.isCanMove(seat) && !scene.isAtTeleport(seat) && !scene.findPath(from, seat).empty())
      return seat;
  }
  return std::nullopt;
}

/// The target's entity. For a place that is the live entity of its id, or else one that stands in for it and
/// is not on the map. Null outside a scene.
template <class StandIn>
EntityData::Ptr resolve(const MapTarget& target) {
  if (!mapCache().getCurSceneInfo()) return nullptr;
  const auto* place = std::get_if<MapPlace>(&target);
  // A target that is no place already holds an entity, which is returned as it is, even if null.
  // Callers therefore test the result.
  if (!place) return std::get<EntityData::Ptr>(target);
  // Created before the search, because its class decides which entity type to look for.
  const auto standIn = std::make_shared<StandIn>();
  if (auto live = AI::findLiveEntity(standIn->getEntityType(), place->entityId, place->tile)) return live;
  // The place supplies id, tile and direction, and isConfig marks data that did not come from a
  // live entity. The scene id is set separately, from the tile's map.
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
  if (order.followsMarker) return;
  const SceneInfo* scene = mapCache().getCurSceneInfo();
  // An order is dropped, not queued, if the king's status forbids it or if the tile or the scene
  // is missing. The other orders below follow the same pattern.
  if (!isKingNormalStatus() || !order.tile || !scene) return;
  MapPoint tile = *order.tile;
  // Map id 0 stands for the current scene. The tile is a copy, as the order itself is constant.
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
}

void MapController::gotoAndPassHandler(const MapGotoAndPass& order) {
  // An NPC who takes people to other places has a teleport's marker on the small map.
  const auto* place = std::get_if<MapPlace>(&order.teleport);
  // Only a place can be redirected to an NPC; a target given as an entity is treated as a
  // teleport. The talk order keeps the callback and the user flag, and gotoAndTalkHandler makes
  // its own checks.
  if (place && scenesReader::findNpcInfo(place->entityId))
    return gotoAndTalkHandler(
        {.npc = *place, .triggerByUser = order.triggerByUser, .onReach = order.onReach});
  const auto teleport = resolve<TeleportEntityData>(order.teleport);
  if (!isKingNormalStatus() || !teleport) return;
  AI::run(AIData({.type = AITypes::PASS,
                  .data = teleport,
                  .onArrived = order.onReach,
                  .triggerByUser = order.triggerByUser}));
}

void MapController::gotoAndCollectHandler(const MapGotoAndCollect& order) {
  const auto target = resolve<CollectEntityData>(order.target);
  if (!isKingNormalStatus() || !target) return;
  AI::run(AIData({.type = AITypes::COLLECT, .data = target, .triggerByUser = order.triggerByUser}));
}

void MapController::gotoAndAttackHandler(const MapGotoAndAttack& order) {
  const auto target = resolve<NpcEntityData>(order.target);
  if (!isKingNormalStatus() || !target) return;
  // With a skill the job gets no direction; without one it takes the target's facing.
  AI::run(AIData({.type = AITypes::ATTACK,
                  .data = target,
                  .triggerByUser = order.triggerByUser,
                  .infoEx = order.skillInfo,
                  .dir = order.skillInfo ? std::nullopt : std::optional(target->getFace())}));
}

void MapController::gotoAndOpenUIHandler(const MapGotoAndOpenui& order) {
  const auto npc = resolve<NpcEntityData>(order.npc);
  if (!isKingNormalStatus() || !npc) return;
  // Like talking, but the job carries the order's callfunc in place of an arrival callback.
  AI::run(AIData({.type = AITypes::NPC_OPEN_UI,
                  .data = npc,
                  .triggerByUser = order.triggerByUser,
                  .dir = npc->getFace(),
                  .callfunc = order.callfunc}));
}

void MapController::gotoAndFindBossAttackHandler(const MapGotoAndFindBossAttack& order) {
  // An unknown boss code gives null and ends the order. The scene below is dereferenced without a
  // check of its own, so a centre must only be found for maps that have a scene.
  const MonsterCenter* center = MapConfig::getBossCenterInfo(order.mapId, order.bossCode);
  if (!isKingNormalStatus() || !center) return;
  const SceneInfo& scene = *MapConfig::getSceneInfoById(order.mapId);
  // Both positions come from the same centre: the tile, which includes the map id, and the pixel
  // position within the scene. There is no entity to resolve, as the job looks for the boss by its
  // code.
  const AIData::BossCenter boss{.tile = MapPlace::of(scene.getMapId(), *center).tile,
                                .pixel = scene.getSceneItemPixelPos(*center).point(),
                                .bossCode = order.bossCode};
  AI::run(AIData({.type = AITypes::FIND_BOSS_ATTACK, .data = boss, .triggerByUser = order.triggerByUser}));
}

void MapController::gotoAndZazenHandler(const MapGotoAndZazen& order) {
  // The king must exist because findSeat starts its path search from his tile, and the apply id is
  // needed to answer the request.
  if (!isKingNormalStatus() || !order.partner || order.applyId.empty() || !mapCache().kingEntityData) return;
  // Built before the seat is known, because the job's own point tells which side of the partner is
  // preferred.
  AIData job({.type = AITypes::ZAZEN,
              .data = AIData::Partner{order.partner, order.applyId},
              .isInBeach = order.isInBeach});
  // The preferred side is the job's point minus the partner's tile: a point of (11, 9) and a
  // partner at (10, 10) give (1, -1).
  const auto seat = findSeat(*order.partner, job.getPoint().point() - order.partner->getTilePos().point());
  if (!seat) {
    MsgManager::showRollTipsMsg(Lang::ClientTexts("no_way_to_partner"));
    // Without a seat the request is answered with a rejection, so that it does not stay open, and
    // no job starts.
    return EventDispatcher::dispatchEvent(MEDITATE_REPLY_PLAYER_EVENT,
                                          {order.applyId, Proto::Public::EZazenResult::EZazenResultReject});
  }
  // The seat found replaces the job's first point, which served only to choose the side.
  job.setPoint(*seat);
  AI::run(std::move(job));
}

void MapController::ask2BreakStatusHandler(const MapAskToBreakStatus& question) {
  // Agreement is taken as given: the callback runs at once, within the event. An empty callback is
  // skipped, since calling it would throw.
  if (question.onAgreed) question.onAgreed();
}
