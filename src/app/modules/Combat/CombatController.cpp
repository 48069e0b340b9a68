/*
 * Steers a turn-based fight between the server, the model in CombatCache and the scene in
 * CombatModule. Events and server messages reach the handlers registered in _onInit, which pass
 * them to the model, to the scene or, for removeOnceEntity, to both. Entry first drops what is
 * left of an earlier fight and then shows the scene. The way out runs from exitFight, which merely
 * asks, through COMBAT_EXIT_COMBAT and a short timer to updateEndCombat, which restores the map.
 * While that timer runs the fight counts as ending, and exitFight and onTurnCombatResult both act
 * on that.
 */
#include "app/modules/Combat/CombatController.h"

#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "app/managers/SoundManager.h"
#include "app/managers/ToolTipManager.h"
#include "app/modules/Chat/ChatRecord.h"
#include "app/modules/Combat/CombatCache.h"
#include "app/modules/Combat/CombatModule.h"
#include "app/modules/Combat/CombatProxy.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Map/AI.h"
#include "app/modules/Map/EntityClass/SpxEntity.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Scenes.h"
#include "engine/draw/TextureManager.h"

using Cache::combatCache;
using CombatDef::COMBAT_TYPE;
using EventDispatcher::dispatchEvent;
using MapDefines::FightMark;
using namespace EventType;

namespace {

constexpr int FIGHT_MUSIC = 100000;
// Seconds from the exit event to updateEndCombat.
constexpr double EXIT_DELAY = 1;
constexpr double PREFETCH_DELAY = 0.25;  // when the fighters have joined
constexpr const char* WAITING_KEY = "COMBAT_EXIT_COMBAT";

// Used both when the player asks to leave and when the exit event arrives. dropFight closes the
// overlay by the same key.
void showExitOverlay() { PVUI::showWaiting(WAITING_KEY, "退出战斗..."); }

// A request without a kind equals none of the enumerators and so ends as a contest, just like
// FIGHT_PVP or FIGHT_QIECUO.
CombatProxy::CloseType closeTypeOf(std::optional<COMBAT_TYPE> kind) {
  using enum COMBAT_TYPE;
  if (kind == FIGHT_SHANDONG || kind == FIGHT_GUILDBOSS || kind == FIGHT_NORMALQUEST)
    return CombatProxy::CloseType::quest;
  return kind == FIGHT_ERRENQUEST ? CombatProxy::CloseType::villain : CombatProxy::CloseType::contest;
}

void showMapEntities(bool visible) {
  for (const auto layer : {MapDefines::MapLayers::ENTITY, MapDefines::MapLayers::EFFECT})
    dispatchEvent(MAP_SET_LAYER_VISIBLE_TO_MAP, {layer, visible});
}

// Works on the layers as a whole, so the windows in them keep their own visibility.
void showWindowLayers(bool visible) {
  const LayerManager::Layers& all = LayerManager::layers();
  for (const auto& layer :
       {all.windowLayer, all.navbarLayer, all.messageLayer, all.fullScreenLayer, all.topLayer})
    layer->setVisible(visible);
}

}  // namespace

std::shared_ptr<View> CombatController::_initViewClass() { return pv::make<CombatModule>(); }

Proxy* CombatController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::COMBAT_FIGHT); }

// Before a map scene is known the answer is false.
bool CombatController::isInDungeon() {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  return scene && (scene->getMapType() == Define::EMapType::mapDungeon ||
                   scene->getMapType() == Define::EMapType::mapFuben);
}

CombatProxy& CombatController::proxy() { return getProxy<CombatProxy>(); }

// The cast holds because _initViewClass makes a CombatModule. Callers test for null, which drops
// scene changes that arrive while nothing is shown.
CombatModule* CombatController::getScene() const {
  return isShow() ? static_cast<CombatModule*>(getView().get()) : nullptr;
}

void CombatController::_onInit() {
  listen(COMBAT_START_COMBAT, &CombatController::startFight);
  listen(COMBAT_ENTER_FIGHT_SCENE, &CombatController::enterCombatPanel);
  listen(COMBAT_EXIT_COMBAT, &CombatController::onExitCombat);
  listen(COMBAT_ADD_ENTITY_INFO, &CombatController::addOnceEntityInfo);
  listen(COMBAT_ADD_ONCE_ENTITY, &CombatController::createOnceEntity);
  listen(COMBAT_ADD_ENTITY, &CombatController::createFightEntity);
  listen(COMBAT_REMOVE_ALL_ENTITY, &CombatController::removeEntity);
  listen(COMBAT_REMOVE_ONCE_ENTITY, &CombatController::removeOnceEntity);
  listen(COMBAT_CHANGE_ENTITY_ATTR, &CombatController::changeEntityAttr);
  listen(COMBAT_CHANGE_ENTITY_HP, &CombatController::changeHp);
  listen(COMBAT_ENTITY_SKILL_ATTACK, &CombatController::entityAttack);
  listen(COMBAT_ENTITY_DIE, &CombatController::entityDie);
  // This event and REQUESE_LIVE need nothing from the controller and go straight to the proxy.
  forward<&CombatProxy::reqChangeDanMuState>(COMBAT_CHANGE_DANMU);
  listen(COMBAT_OPEN_CHAT, &CombatController::openChat);
  forward<&CombatProxy::ReqRelive>(REQUESE_LIVE);

  // No event is named from here on: the parameter type of the handler tells which message it
  // takes.
  listen(&CombatController::onTurnBaseInfo);
  listen(&CombatController::onTurnBaseNum);
  listen(&CombatController::onTurnBaseDanmuInfo);
  listen(&CombatController::onTurnBaseDanmuOnce);
  listen(&CombatController::onTurnCombatResult);
  listen(&CombatController::liveResult);
  listen(&CombatController::baojiResult);
  listen(&CombatController::shanbiResult);
  listen(&CombatController::zhaojiResult);
}

// Into a fight and out of it

void CombatController::startFight(const CombatStartCombat& request) {
  // A dungeon overrides the requested kind. FIGHT_PVP asked for in a dungeon is sent as
  // CloseType::quest, elsewhere as CloseType::contest.
  proxy().reqEnterCombat(request.handle,
                         closeTypeOf(isInDungeon() ? COMBAT_TYPE::FIGHT_SHANDONG : request.kind));
  GameController::getCtrl<MapController>(ModuleType::MAP)->hideSelectionSign();
}

void CombatController::enterCombatPanel(const CombatEnterFightScene& entry) {
  // A new fight can begin while the exit timer of the last one still runs. Left running, it would
  // call updateEndCombat and tear down the new fight within a second.
  dropFight();
  // Has to follow dropFight, which resets it, and precede the fighters, since addOnceEntityInfo
  // ignores them while it is false.
  isFighting_ = true;
  // Nobody would see the fight behind a window.
  ModuleManager::closeAllRunningLayer();
  ModuleManager::closeAll(ModuleManager::Kind::Ordinary);
  ToolTipManager::hide();
  // Stays stopped until updateEndCombat calls rerun.
  MapDefines::AI::kill();
  show();
  showMapEntities(false);
  dispatchEvent(MAIN_UI_UPDATE_MODE);
  // getScene returns null until show has run, and the result is used unchecked here, so this must
  // stay below it.
  getScene()->setTest(entry.test);
  SoundManager::playMusic(FIGHT_MUSIC);
  dispatchEvent(SHOW_JOYSTICK, {.shown = false});
  prefetchPicturesAfter(PREFETCH_DELAY);
}

void CombatController::prefetchPicturesAfter(double seconds) {
  // Once the pictures are held, later fights schedule nothing.
  if (pictures_.empty()) prefetchTimer_ = scheduleOnce(seconds, [this] { prefetchPictures(); });
}

void CombatController::prefetchPictures() {
  for (const auto& [name, path] : ResManager::getResTable("files")) {
    // Skips a path unless it passes one of three tests: a prefix "Light/", the prefix
    // COMBAT_PLIST, or being exactly MAP_FIGHT_BG.
    if (!path.starts_with("Light/") && !path.starts_with(ResDefine::COMBAT_PLIST) &&
        path != ResDefine::MAP_FIGHT_BG)
      continue;
    // The shared pointer stays in pictures_, so the texture outlives the scenes that use it.
    pictures_.push_back(TextureManager::load(path));
    pictures_.back()->prefetch();
  }
}

void CombatController::exitFight() {
  // A blow that is still being played may end a fight that the server has left already.
  if (!isFighting_ || exitTimer_.isRunning()) return;
  showExitOverlay();
  // Nothing is torn down yet. The scene stays up behind the overlay until COMBAT_EXIT_COMBAT
  // arrives.
  proxy().reqRetreat();
}

void CombatController::onExitCombat() {
  showExitOverlay();
  // A repeated event does not prolong the wait: with events at 0 and 0.8 seconds the fight still
  // ends at 1 second.
  if (!exitTimer_.isRunning()) exitTimer_ = scheduleOnce(EXIT_DELAY, [this] { updateEndCombat(); });
}

// The part that entry, regular end and abandonment share. It leaves the map's layers, music and
// joystick alone, so a caller that returns to the map has to restore them itself.
void CombatController::dropFight() {
  exitTimer_.stop();
  PVUI::closeWaiting(WAITING_KEY);
  combatCache().clear();
  hide();
  isFighting_ = isDefeated_ = false;
}

void CombatController::updateEndCombat() {
  // Copied first, because dropFight resets the member.
  const bool isDefeated = isDefeated_;
  dropFight();
  showMapEntities(true);
  // Sent after dropFight, so a listener that asks IsFighting gets false.
  dispatchEvent(MAIN_UI_UPDATE_MODE);
  if (isDefeated) openDimmedView(UIMap::COMBAT_DEFRATE);
  // The window of a defeat has music of its own, and brings the map's back when it closes.
  if (!ModuleManager::getView(UIMap::COMBAT_DEFRATE)) playMapMusic();
  dispatchEvent(SHOW_JOYSTICK);
  MapDefines::AI::rerun();  // what was ordered behind the fight
}

// A map without a scene row leaves the music as it is.
void CombatController::playMapMusic() {
  if (const SceneRow* scene = scenesReader::getSceneConfig(Cache::mapCache().getCurMapID()))
    SoundManager::playMusic(scene->music);
}

// Bypasses updateEndCombat, so neither the map's music nor a defeat window starts for a player who
// is gone. Stopping the prefetch timer keeps a pending load from starting afterwards.
void CombatController::abandonFight() {
  prefetchTimer_.stop();
  dropFight();
  dispose();
  cancelClearScreen();
}

void CombatController::clearScreen() {
  // The flag is set and its old value tested in one step. Calls are not counted: after two clears
  // a single cancel brings the layers back.
  if (std::exchange(isScreenCleared_, true)) return;
  ModuleManager::closeAll(ModuleManager::Kind::Ordinary);
  showWindowLayers(false);
}

void CombatController::cancelClearScreen() {
  // Does nothing without a preceding clear, which lets abandonFight call it unconditionally.
  // Modules that clearScreen closed stay closed.
  if (std::exchange(isScreenCleared_, false)) showWindowLayers(true);
}

// Fighters

void CombatController::addOnceEntityInfo(const CombatAddEntityInfo& event) {
  // Outside a fight the fighter is dropped, so the model that dropFight emptied does not fill up
  // again.
  if (isFighting_) combatCache().addOnceEntityInfo(event.fighter);
}

void CombatController::createOnceEntity(const CombatAddOnceEntity& event) {
  if (CombatModule* scene = getScene()) scene->createOnceEntity(event.fighter, event.fadeIn);
}

void CombatController::createFightEntity(const CombatAddEntity& event) {
  if (CombatModule* scene = getScene()) scene->newEntity(event.fighters, event.fadeIn);
}

void CombatController::removeEntity(const CombatRemoveAllEntity& event) {
  if (CombatModule* scene = getScene()) scene->removeEntity(event.handles);
}

void CombatController::removeOnceEntity(const CombatRemoveOnceEntity& event) {
  // Both hold the handle: the model its record, the scene its figure. removeEntity above touches
  // the scene alone.
  combatCache().removeEntity(event.handle);
  if (CombatModule* scene = getScene()) scene->removeOnceEntity(event.handle);
}

void CombatController::changeEntityAttr(const CombatChangeEntityAttr& event) {
  combatCache().entityAttrChange(event.handle, event.propertyList);
}

void CombatController::changeHp(const CombatChangeEntityHp& event) {
  combatCache().entityChangeHP(event.handle, event.deltaHp);
}

void CombatController::entityAttack(const CombatEntitySkillAttack& event) {
  combatCache().setEntityAttack(event.blow);
}

void CombatController::entityDie(const CombatEntityDie& event) { combatCache().excEntityDie(event.handle); }

// The three hit texts share one call of the model and differ in the mark and in the field that
// supplies the number: hp here, flag for a dodge, rate for a parry.
void CombatController::baojiResult(const Protos::ServerCriticalAttack& hit) {
  combatCache().entityShowFont(hit.targetHandle, FightMark::CRITICAL, hit.hp);
}

void CombatController::shanbiResult(const Protos::ServerDoDge& dodge) {
  combatCache().entityShowFont(dodge.handle, FightMark::DODGE, dodge.flag);
}

void CombatController::zhaojiResult(const Protos::ServerResist& parry) {
  combatCache().entityShowFont(parry.targetHandle, FightMark::PARRY, parry.rate);
}

void CombatController::onTurnBaseInfo(const Protos::ServerSendTurnBaseInfo& info) {
  combatCache().setTrunTimeInfo(info);
}

void CombatController::onTurnBaseNum(const Protos::ServerSendTurnBaseRound& round) {
  combatCache().setTurnBaseNum(round);
}

// Buffs

void CombatController::addEntityBuff(std::int64_t handle, std::int64_t buffsHandle, std::int64_t round,
                                     int buffsId) {
  // Buffs go to the scene alone. The controller stores nothing, so a change that arrives while no
  // scene is shown is not made up for later.
  if (CombatModule* scene = getScene()) scene->addEntityBuff(handle, buffsHandle, round, buffsId);
}

void CombatController::removeEntityBuff(std::int64_t handle, std::int64_t buffsHandle) {
  if (CombatModule* scene = getScene()) scene->removeEntityBuff(handle, buffsHandle);
}

void CombatController::removeEntityBuffByType(std::int64_t handle, int bType) {
  if (CombatModule* scene = getScene()) scene->removeEntityBuffByType(handle, bType);
}

void CombatController::removeAllBuffs(std::int64_t handle) {
  if (CombatModule* scene = getScene()) scene->removeAllBuffs(handle);
}

// Chat and comments

void CombatController::openChat() {
  if (CombatModule* scene = getScene()) scene->openChatPanel();
}

void CombatController::onTurnBaseDanmuInfo(const Protos::ServerRspSendDanmaku& comments) {
  combatCache().addDanMuList(comments.msgJsonDatalist);
}

/// An emote is a picture, which the chat strip shows.
void CombatController::onTurnBaseDanmuOnce(const Protos::ServerBroadCastToTurnBase& comment) {
  // A parse without a result means plain text, which joins the others as a list of one.
  if (!EmoteContent::parse(comment.mjsonData)) combatCache().addDanMuList({comment.mjsonData});
}

// Defeat

void CombatController::onTurnCombatResult(const Protos::ServerSendTurnBaseResult& result) {
  const bool isLost = result.result == 0;
  // A second window would lie over the first, which no answer closes.
  if (!isLost || !result.needShowPanel || ModuleManager::getView(UIMap::COMBAT_DEFRATE)) return;
  // If the exit event came at 0 seconds and the result at 0.4, the flag is set and updateEndCombat
  // opens the window at 1 second. With no exit timer running, the window opens right away.
  isDefeated_ = exitTimer_.isRunning();  // then it opens when the fight has left the screen
  if (!isDefeated_) openDimmedView(UIMap::COMBAT_DEFRATE);
}

// The arrival of the answer is enough; its content is not read.
void CombatController::liveResult(const Protos::ServerRetRelive&) { closeView(UIMap::COMBAT_DEFRATE); }
