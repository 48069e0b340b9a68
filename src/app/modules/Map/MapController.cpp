/*
 * Turns server messages and map events into changes of the player and map caches, calls on the
 * view and orders to the AI. The listeners set up in `_onInit` can be called while no view exists,
 * so methods that reach the view test `isShow()` first and otherwise return null, false or
 * nothing. A new scene goes to the map cache through `enterMap`, whether the server names it or
 * the offline start does. Player data is stored before the main interface is told to redraw,
 * because its panels may be absent and are not handed the data.
 */
#include "app/modules/Map/MapController.h"

#include "app/common/Lang.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/globalvar/Settings.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Combat/CombatController.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Map/AI.h"
#include "app/modules/Map/Components/Headwear/HeadwearBase.h"
#include "app/modules/Map/EntityClass/BaseEntity.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapModule.h"
#include "app/modules/Map/MapProxy.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"

using Define::EPlayerStateType;
using EventDispatcher::dispatchEvent;
namespace AI = MapDefines::AI;

/// Where the offline character stands, whose record names no scene.
constexpr int OFFLINE_SCENE = 1;

std::shared_ptr<View> MapController::_initViewClass() { return pv::make<MapModule>(); }

Proxy* MapController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::MAP); }

// The cast is unchecked and the pointer is dereferenced at once. The type is right because
// `_initViewClass` makes a `MapModule`.
MapModule& MapController::view() const { return static_cast<MapModule&>(*getView()); }

MapProxy& MapController::proxy() { return getProxy<MapProxy>(); }

CombatController& MapController::combat() {
  // Dereferenced without a test, so the combat controller must be registered before the first
  // scene message arrives.
  return *GameController::getCtrl<CombatController>(ModuleType::COMBAT_FIGHT);
}

void MapController::_onInit() {
  // The cache receives the AI as two functions and can restart or drop its jobs through them.
  Cache::mapCache().setAI({.rerun = AI::rerun, .clearJobs = AI::clear});
  listen(&MapController::onCreateMainActor);
  listen(&MapController::onActorEnterScene);
  listen(&MapController::onHeartBeat);
  listenToEntities();
  listenToProperties();
  listenToLastingRequests();
  // Set up here, unlike the listeners of `listenToDisplay`, so it is in place before the map is
  // first shown.
  listen(EventType::MAP_SET_LAYER_VISIBLE_TO_MAP, &MapController::setLayerVisibleToMapHandler);
}

void MapController::_onShow(const std::any&) {
  listenToDisplay();
  listenToInput();
  listenToOrders();
  listenToRequests();
  if (!settings().HIDE_TEST) listenToPushedBlows();  // the debug panel makes them up
  // With a login, the first scene comes from `onActorEnterScene`. Without one, no such message can
  // be counted on, and the map enters the place in the player's own record.
  if (!settings().IGONRE_LOGIN) return;
  const auto& own = Cache::playerCache().getEntityInfo();
  Cache::mapCache().enterMap({.sceneId = own.sceneId != 0 ? own.sceneId : OFFLINE_SCENE,
                              .x = static_cast<double>(own.x),
                              .y = static_cast<double>(own.y)});
}

void MapController::_onHide() { AI::kill(); }

std::shared_ptr<MapDefines::BaseEntity> MapController::getEntityByUniqueKey(const EntityKey& key) const {
  return isShow() ? view().getEntityByUniqueKey(key) : nullptr;
}

void MapController::setHeadwearVisible(const EntityKey& key, bool visible) {
  if (const auto entity = getEntityByUniqueKey(key)) entity->getHeadwear()->setVisible(visible);
}

void MapController::removeSelectedSign() {
  if (isShow()) view().updateSelectedEntity();
}

bool MapController::kingCanMove(const std::optional<MapPoint>& tile) {
  // The tests run from left to right: without a tile or a shown map the answer is false, and
  // neither a mark nor a sound is produced.
  return tile && isShow() && view().kingCanMove(*tile);
}

void MapController::hideSelectionSign() {
  if (isShow()) view().updateSelectedEntity(nullptr);
}

bool MapController::isKingNormalStatus() {
  const EPlayerStateType status = Cache::playerCache().getPlayerStatus();
  const bool isGathering = status == EPlayerStateType::tpStateCollect;
  if (!isGathering && status != EPlayerStateType::tpStateDaZuo) return true;
  MsgManager::showRollTipsMsg(
      Lang::ClientTexts(isGathering ? "common_tips_collecting" : "common_tips_dazuoing"));
  AI::kill();
  return false;
}

void MapController::onCreateMainActor(const Protos::ServerCreateMainActor& actor) {
  PlayerCache& player = Cache::playerCache();
  player.setLoginGameReturn(actor);
  // The end of a gathering that a lost connection has cut off never arrives.
  if (player.getPlayerStatus() == EPlayerStateType::tpStateCollect)
    player.setPlayerStatus(EPlayerStateType::tpStateNormal);
  // Comes after the record and the corrected state are in the cache. Without a main interface the
  // event below still goes out.
  if (auto* mainUI = MainUI::shown()) {
    mainUI->updataPlayerInfo();
    mainUI->updataHeroExp();
  }
  dispatchEvent(EventType::SHOWDAZUOBTN);
}

void MapController::onActorEnterScene(const Protos::ServerActorEnterScene& place) {
  if (!isShow()) return;  // no role is in the game
  // A fight scene does not pass through `enterMap`, so the place in the message is not used for
  // it.
  if (place.isFightScene == 1) {
    dispatchEvent(EventType::COMBAT_ENTER_FIGHT_SCENE);
  } else {
    // An ordinary scene that arrives during a fight means that the fight is over, so combat is
    // told to leave before the map is entered.
    if (combat().IsFighting()) dispatchEvent(EventType::COMBAT_EXIT_COMBAT);
    Cache::mapCache().enterMap({.sceneId = static_cast<int>(place.sceneId),
                                .x = static_cast<double>(place.x),
                                .y = static_cast<double>(place.y),
                                .tiles = place.tiles});
  }
  // Done for both kinds of scene, after the branch.
  Cache::playerCache().setIsFirstLogin(place.firstLogin == 1);
  dispatchEvent(EventType::MAIN_UI_SHOW_EXITCOPY, {static_cast<int>(place.fubenId)});
}

void MapController::onHeartBeat(const Protos::ServerHeartBeat& beat) {
  if (auto* mainUI = MainUI::shown()) mainUI->updataTime();
  Cache::serverTimeCache().startClock(beat.currentTime);
}
