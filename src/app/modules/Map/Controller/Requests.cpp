// The map controller's handlers for events that reach the server, and for the answers of tutors.
#include "app/common/Lang.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Map/Components/RelivePanel.h"
#include "app/modules/Map/EntityData/StaticEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Map/MapProxy.h"
#include "app/modules/TaskDialog/TaskDialogController.h"
#include "config/Skills.h"

using namespace EventType;

/// These are served while the map is hidden, too.
void MapController::listenToLastingRequests() {
  listen(MAP_SET_FIGHT_MODE_REQ, &MapController::setFightModeReqHandler);
  listen(COMMON_REP_KING_BAISHI, &MapController::repBaishiWithNPC);
  // The two answers are told apart by the parameter type of their handlers. Both close the waiting
  // sign that is kept under the id of COMMON_REP_KING_BAISHI.
  listen(&MapController::onBaishiResult);
  listen(&MapController::onTutorList);
}

// MAP_STOP_MOVE_REQ and MAP_PASS_REQ send nothing: the server tells both from the moves it hears.
void MapController::listenToRequests() {
  listen(MAP_START_MOVE_REQ, &MapController::startMoveReqHandler);
  listen(MAP_FIGHT_REQ, &MapController::fightReqHandler);
  listen(MAP_BEGIN_COLLECT_REQ, &MapController::beginCollectReqHandler);
  listen(MAP_END_COLLECT_REQ, &MapController::endCollectReqHandler);
  listen(MAP_KING_REVIVAL_REQ, &MapController::kingRevivalReqHandler);
  listen(MAP_KING_REVIVAL_SUCCESS, &MapController::kingRevivalSuccessHandler);
  listen(MAP_PICKUP_ITEM_REQ, &MapController::pickUpItemReqHandler);
  listen(MAP_REP_NPC_TALK, &MapController::repNPCTalkToHandler);
  listen(COMMON_REP_COLLECT_MONSTER, &MapController::repCollectToHandler);
}

void MapController::startMoveReqHandler(const MapStartMoveReq& request) {
  proxy().startMove(request.srcPos, request.destPos);
}

void MapController::fightReqHandler(const MapFightReq& request) {
  // A request without a skill is sent with the id 0.
  proxy().fight(request.skillInfo ? request.skillInfo->id : 0, request.targets, request.angle);
}

void MapController::setFightModeReqHandler(const MapSetFightModeReq& request) {
  proxy().setFightMode(request.mode);
}

// Nothing is sent at once. The sending is packed into a callback that goes along with
// MAP_ASK_TO_BREAK_STATUS, and the server hears of the gathering only when that callback is
// called.
void MapController::beginCollectReqHandler(const MapBeginCollectReq& request) {
  if (!request.entity) return;
  // The entity is captured by itself, not through the request, because the callback may run after
  // the request is gone.
  const auto begin = [this, entity = request.entity] { proxy().beginCollect(entity); };
  EventDispatcher::dispatchEvent(MAP_ASK_TO_BREAK_STATUS, {owned(begin)});
}

// Unlike the beginning, the end needs no consent and is sent straight away. Without an entity
// nothing happens.
void MapController::endCollectReqHandler(const MapEndCollectReq& request) {
  if (request.entity) proxy().endCollect(*request.entity);
}

void MapController::kingRevivalReqHandler(const MapKingRevivalReq& request) { proxy().revival(request.type); }

// The panel is closed here and not in kingRevivalReqHandler, so that handler leaves it up until
// the success is reported.
void MapController::kingRevivalSuccessHandler() { MapDefines::RelivePanel::hide(); }

// For a tapped drop bag the handle is the unique key that tapEntityHandler took from the entity.
void MapController::pickUpItemReqHandler(const MapPickupItemReq& request) {
  proxy().pickUpItem(request.handle, MapProxy::LootTo::bag);
}

void MapController::repNPCTalkToHandler(const MapRepNpcTalk& request) { proxy().npcTalk(request.handle); }

// Reports a gathering to the server. An entity that has left the map in the meantime is dropped
// silently.
void MapController::repCollectToHandler(const CommonRepCollectMonster& request) {
  const auto entity = Cache::mapCache().getEntityDataByUniqueKey(request.handle);
  if (!entity) return;
  const auto* gatherable = dynamic_cast<const StaticEntityData*>(entity.get());
  // A quest id opens the way for whatever entity it is. With quest id 0 the entity must be a
  // StaticEntityData whose data allows gathering; for other types the cast gives null and nothing
  // is sent.
  if (request.questId != 0 || (gatherable && gatherable->getData().canGather))
    proxy().repCollectToHandler(request.handle, request.tile, request.questId, request.targetId);
}

void MapController::repBaishiWithNPC(const CommonRepKingBaishi& request) {
  proxy().repBaishiWithNPC(request.npcId);
}

void MapController::onBaishiResult(const Protos::ServerReqApprenticedResult& answer) {
  // Closed before the result is tested, so that the early return for a refusal doesn't leave the
  // waiting sign on the screen.
  PVUI::closeWaiting(COMMON_REP_KING_BAISHI.id);
  // Only 1 means acceptance; each other value is reported as a failure, and the dialog step at the
  // end is left out.
  const bool isAccepted = answer.result == 1;
  if (!isAccepted) return MsgManager::showRollTipsMsg(Lang::ClientTexts("np_baishi_failed"));
  MsgManager::showGainGodsRollTipsMsg(Lang::ClientTexts("np_baishi_success"));
  TaskDialogController::get().disOpenQingJiao();
}

void MapController::onTutorList(const Protos::ServerSendTutorList& list) {
  // The list is stored before the waiting sign goes, so whoever acts on its closing finds the
  // tutors in place. An empty list is passed on as well.
  Cache::mapCache().setTutorList({list.tutorList.begin(), list.tutorList.end()});
  PVUI::closeWaiting(COMMON_REP_KING_BAISHI.id);
}
