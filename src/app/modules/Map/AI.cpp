#include "app/modules/Map/AI.h"

#include <algorithm>
#include <array>
#include <limits>

#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/modules/AutoFight/AutoFightEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/Map/AIJob.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Map/MapModule.h"
#include "app/modules/TaskTrace/TaskTraceController.h"

namespace MapDefines::AI {
namespace {

using EventDispatcher::dispatchEvent;
using namespace EventType;

/// One run of a job. The walk's step callback shares it, so `clear` leaves a walk its action.
struct Job {
  using Ptr = std::shared_ptr<Job>;
  explicit Job(AIData order) : data(std::move(order)), centre(data.getPoint()) {}

  AIData data;
  MapPoint centre;          // the target's own tile; `data` gets the tile from which it is approached
  bool hasSetOut = false;   // its first walk has begun
  bool isOver = false;      // has arrived; a frame that passes several corners checks several times
  bool isFinalLeg = false;  // the last path search was in the target's own scene
  bool wasLedAway = false;  // by a teleport that lay on the last leg
};

struct State : Listener {
  Job::Ptr current;
  pv::Timer waiting;  // of a job that is held up

  void kingInfoUpdatedHandler() {
    unlistenAll();
    rerun();
  }
};
State& state() { return pv::moduleState<State>(); }

std::shared_ptr<KingPlayerEntityData> getKing() { return Cache::mapCache().kingEntityData; }
const SceneInfo& scene() { return *Cache::mapCache().getCurSceneInfo(); }

/// The tracker shows the quest that the player is on the way to.
void clearTracker() {
  if (auto* tracker = GameController::getCtrl<TaskTraceController>(ModuleType::TASK_TRACE))
    tracker->removeTaskDoingEffect();
}

void endJob(const Job::Ptr& job) {
  const auto view = GameController::getCtrl(ModuleType::MAP)->getView();
  if (view) static_cast<MapModule&>(*view).updateSelectedEntity(nullptr);
  if (state().current == job)
    clear();
  else
    clearTracker();  // its action has ordered the next job
}

void act(const Job::Ptr& job, KingPlayerEntityData& king) {
  doWhenReach(job->data, king);
  if (job->data.getType() != AITypes::PASS_TEMP) endJob(job);
  job->data.excuteOnArrived();
}

/// Acts shortly after the partner has stopped or the guide has ended, unless another order comes first.
void actWhenFree(const Job::Ptr& job) {
  constexpr double TICK = 0.1;
  constexpr int PAUSE = 7;  // ticks
  const auto tick = [job, freeTicks = 0]() mutable {
    freeTicks = isHeldUp(job->data) ? 0 : freeTicks + 1;
    if (freeTicks < PAUSE) return;
    rerun();  // the target may have gone for a walk
  };
  state().waiting = state().schedule(tick, TICK);
}

bool doCheckArrive(const Job::Ptr& job) {
  const auto king = getKing();
  if (!king || job->isOver || !isInRange(job->data, *king)) return false;
  job->isOver = true;
  // At a teleport the server has taken over, and a report from the old scene would come too late.
  if (job->data.getType() == AITypes::PASS || job->data.getType() == AITypes::PASS_TEMP)
    king->stopMove();
  else
    king->stopAndReport();
  const bool mustWait = isHeldUp(job->data);
  if (mustWait)
    actWhenFree(job);
  else
    act(job, *king);
  dispatchEvent(MAP_UPDATE_TAP_POINT_SIGN,
                {.visible = false, .foldsPanels = !mustWait && !isMereWalk(job->data)});
  return true;
}

/// Checks after each step of the walk whether the job can be done, or has lost its target.
void checkWalk(const Job::Ptr& job) {
  if (doCheckArrive(job) || job->isOver || !job->isFinalLeg) return;
  if (const auto king = getKing(); !king || king->remainMovingPoint()) return;
  job->isOver = true;
  endJob(job);  // the target has gone
}

/// The target's own tile, or the one in front of somebody. If that can't be reached, the nearest beside it.
/// Whoever stands in a corner may have to be approached from his far side.
MapPoint getOptimalPos(const MapPoint& from, const MapPoint& centre, const AIData& job) {
  static constexpr std::array<pv::Point, 8> FRONT_BY_FACE{
      {{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}}};
  static constexpr std::array<pv::Point, 4> SIDES{{{0, -1}, {0, 1}, {-1, 0}, {1, 0}}};

  if (job.getType() == AITypes::NIL) return centre;
  const auto beside = [&](pv::Point step) {
    return MapPoint{centre.mapId, centre.x + step.x, centre.y + step.y};
  };
  const auto isReachable = [&](const MapPoint& tile) {
    return scene().isCanMove(tile) && !scene().findPath(from, tile).empty();
  };
  if (const auto& dir = job.getTargetDir()) {
    const auto face = static_cast<std::size_t>(*dir);
    if (face < FRONT_BY_FACE.size() && isReachable(beside(FRONT_BY_FACE[face])))
      return beside(FRONT_BY_FACE[face]);
  } else if (isReachable(centre)) {
    return centre;
  }
  MapPoint best = centre;
  double least = isReachable(centre) ? MapPoint::distance(centre, from) : std::numeric_limits<double>::max();
  for (const pv::Point step : SIDES) {
    const MapPoint tile = beside(step);
    const double distance = MapPoint::distance(tile, from);
    if (distance >= least || !isReachable(tile)) continue;
    best = tile;
    least = distance;
  }
  return best;
}

void startWalk(const Job::Ptr& job, const std::vector<MapPoint>& pixels) {
  const auto king = getKing();
  if (!king) return;
  Cache::mapCache().moveEntity(king->getUniqueKey(),
                               {.points = pixels, .onUpdate = [job] { checkWalk(job); }});
  dispatchEvent(MAP_KING_RUN_BEGIN, {job->data.getIsAutoRun()});
  // What is opened on the way stays open, also if the way changes. Partners in meditation are joined without
  // a tap, so that folds nothing at all.
  const bool isFirstWalk = !std::exchange(job->hasSetOut, true);
  dispatchEvent(MAP_UPDATE_TAP_POINT_SIGN,
                {.visible = job->data.getShowPointSign(),
                 .foldsPanels = isFirstWalk && job->data.getType() != AITypes::ZAZEN});
  if (job->data.getTriggerByUser()) dispatchEvent(AUTO_FIGHT_UPDATE_RANGE_CENTER, {pixels.back()});
}

bool walk(const Job::Ptr& job, const MapPoint& from, const MapPoint& to) {
  std::vector<MapPoint> path = scene().findPath(from, to);
  if (path.empty()) return false;
  for (MapPoint& point : path) point = scene().tile2PixelPos(point);
  dispatchEvent(MAP_ASK_TO_BREAK_STATUS, {[job, path = std::move(path)] { startWalk(job, path); }});
  return true;
}

bool findWay(const Job::Ptr& job, const MapPoint from) {
  job->isFinalLeg = job->centre.mapId == from.mapId;
  if (!job->isFinalLeg) {
    // The server moves the player on at the exit, and the map cache reruns the job in the next scene.
    const auto exit = MapConfig::getNeaRestPostion(scene().getSceneId(), job->centre.mapId);
    return exit && (from == *exit || walk(job, from, *exit));
  }
  const MapPoint to = getOptimalPos(from, job->centre, job->data);
  job->data.setPoint(to);
  // A job that ends on the centre of its tile may still have a few pixels to go.
  return (from == to && doCheckArrive(job)) || walk(job, from, to);
}

bool mayWalk(const AIData& data) {
  const auto king = getKing();
  return king && (king->getCtrlMoveable() || data.getIgnoreCtrlMoveable());
}

bool isAtJumpPoint(const MapPoint& tile) {
  return std::ranges::any_of(scene().getTeleports(), [&](const TeleportRow& teleport) {
    return teleport.type == TeleportTypes::JUMP &&
           MapUtil::isAInTeleportRange(tile, {tile.mapId, teleport.tile().x, teleport.tile().y});
  });
}

/// The server may take the player through a teleport before the walk to it has arrived. A jump point would
/// take him away from what lies beside it again and again.
bool hasPassed(const Job& job) {
  if (!job.isFinalLeg) return false;
  if (job.centre.mapId != Cache::mapCache().getCurMapID()) return job.data.getType() == AITypes::PASS;
  return !job.isOver && isAtJumpPoint(job.centre);
}

bool start(const Job::Ptr job) {
  state().waiting.stop();
  state().current = job;
  if (Cache::mainUICache().isMapCovered()) return false;  // the end of the fight or talk calls `rerun`
  return !doCheckArrive(job) && findWay(job, getKing()->getTilePos());
}

}  // namespace

bool run(AIData job) {
  if (!mayWalk(job)) return false;
  const Job::Ptr& current = state().current;
  if (current && getKing()->getIsMoving() && current->data.isEqual(&job)) {
    current->data.renew(job);
    return false;
  }
  return start(std::make_shared<Job>(std::move(job)));
}

void rerun() {
  const Job::Ptr job = state().current;
  if (!job || !job->data.isErrand() || hasPassed(*job)) return clear();
  const bool isLedAway = job->isFinalLeg && job->centre.mapId != Cache::mapCache().getCurMapID();
  if (isLedAway && std::exchange(job->wasLedAway, true)) return clear();  // it would happen for ever
  if (!mayWalk(job->data)) return;
  job->isOver = false;
  start(job);
}

void kill() {
  if (const auto king = getKing()) king->stopMove();
  clear();
  state().unlistenAll();
}

void clear() {
  state().waiting.stop();
  state().current = nullptr;
  clearTracker();
}

void fly2Map(int mapId) {
  const auto fly = [mapId] {
    state().listen(MAP_KING_INFO_UPDATED, &State::kingInfoUpdatedHandler);
    dispatchEvent(MAP_PASS_REQ, {Proto::Public::EPassTypeEx::EPassTypeExWorld, mapId});
  };
  dispatchEvent(MAP_ASK_TO_BREAK_STATUS, {fly});
}

}  // namespace MapDefines::AI
