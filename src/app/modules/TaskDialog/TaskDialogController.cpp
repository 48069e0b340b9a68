/*
 * Decides when a talk with an NPC may open its dialog, and closes the dialog once the map has
 * changed. If the screen is busy, one talk is held; events that may free the screen start a timer,
 * after which the talk is tried again or, if the player has moved on, dropped. mapId_ is shared:
 * it is the map of the held talk, and from _onShow that of the open window. Calls for the open
 * window go through window() and do nothing while it is closed.
 */
#include "app/modules/TaskDialog/TaskDialogController.h"

#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/modules/Copy/CopyController.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Map/AI.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/TaskDialog/TaskDialogModule.h"

using EventDispatcher::dispatchEvent;
using namespace EventType;

namespace {

constexpr double RETRY_SECONDS = 0.7;
constexpr double MAX_TILES_WALKED = 3;

// 0 stands for no scene, so losing the scene also counts as a change of map.
int currentMapId() {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  return scene ? scene->getMapId() : 0;
}

MapPoint playerTile() {
  const auto& king = Cache::mapCache().kingEntityData;
  return king ? king->getTilePos() : MapPoint{};
}

}  // namespace

TaskDialogController& TaskDialogController::get() {
  return *GameController::getCtrl<TaskDialogController>(ModuleType::TASK_DIALOG);
}

std::shared_ptr<View> TaskDialogController::_initViewClass() { return pv::make<TaskDialogModule>(); }

void TaskDialogController::_onInit() {
  using Self = TaskDialogController;
  listen(TASK_TALK_TO_NPC, &Self::onTalk);
  listen(TASK_DIALOG_FULL_SCREEN_CHANGE, &Self::onFullScreenChange);
  listen(MAP_KING_INFO_UPDATED, &Self::closeAfterMapChange);
  listen(MAP_ENTER_MAP, &Self::closeAfterMapChange);
  listen(TASK_DIALOG_CLEAR, &Self::dropHeldTalk);
  // These four only hint that the screen may be free. Whether it is gets checked after the delay,
  // when retry goes through onTalk again.
  listen(PUBLIC_MODULE_CLOSED, &Self::scheduleRetry);
  listen(SHOWED_COPY_ENTRANCE, &Self::scheduleRetry);
  listen(TASK_DIALOG_FULL_SCREEN_CANCLE, &Self::scheduleRetry);
  listen(MAIN_SCREEN_SWITCH_MODE, &Self::scheduleRetry);  // the end of a fight
  listen(COPY_QUESTION_ASKED, &Self::updateQuestionsInfo);
}

void TaskDialogController::_onShow(const std::any&) {
  mapId_ = currentMapId();
  dispatchEvent(MAIN_UI_UPDATE_MODE);
}

void TaskDialogController::_onHide() {
  dispatchEvent(MAIN_UI_UPDATE_MODE);
  MapDefines::AI::rerun();  // what was ordered behind the talk
}

// Clears the state that is kept apart from the window. A mask left on would make isScreenBusy hold
// back later talks.
void TaskDialogController::reset() {
  dropHeldTalk();
  retryTimer_.stop();
  fullScreenMask_ = false;
}

// Opening

void TaskDialogController::onTalk(const TaskTalkToNpc& talk) {
  retryTimer_.stop();
  if (talk.npcId == 0) throw pv::Error("TaskDialogController :::: npcId is nil");
  // Raised before the check of the screen, so it also goes out for a talk that is then held, and
  // again at each retry that gets this far.
  dispatchEvent(GAME_GUIDE_CHECK, {Define::GAME_GUIDE_TRIGGER_TYPE::CLICK_NPC, talk.npcId});
  if (!isScreenBusy()) {
    // Without this, the next event that schedules a retry could bring the same talk up again.
    dropHeldTalk();
    return openModule(ModuleType::TASK_DIALOG, {.values = talk});
  }
  // While the dialog is open, a further request is let go. A repeated request for the held NPC
  // changes nothing, so the distance still counts from the tile of the first one; a request for
  // another NPC takes its place.
  if (ModuleManager::isOpened(ModuleType::TASK_DIALOG) || (held_ && held_->talk.npcId == talk.npcId)) return;
  held_ = {talk, playerTile()};
  mapId_ = currentMapId();
}

/// A dungeon's entrance and its result are no modules, but they would lie under the dialog.
bool TaskDialogController::isScreenBusy() const {
  return Cache::mainUICache().isMapCovered() || ModuleManager::isOpenedAny() ||
         CopyController::get().getEntranceManager().isOpenedAny() || fullScreenMask_;
}

void TaskDialogController::scheduleRetry() {
  if (!held_) return;
  const pv::Timer earlier = std::move(retryTimer_);  // runs on: only the latest can be stopped
  retryTimer_ = scheduleOnce(RETRY_SECONDS, [this] { retry(); });
}

void TaskDialogController::retry() {
  // Looked at again, because the talk may have been opened or dropped while the timer ran.
  if (!held_) return;
  // A copy, since onTalk takes the talk by reference and may clear held_ while it still needs it.
  const HeldTalk held = *held_;
  const double walked = pv::Point::distance(playerTile().point(), held.playerTile.point());
  // Three tiles are still near enough: from (10, 10) the talk survives a walk to (13, 10), but not
  // one to (14, 10).
  if (walked > MAX_TILES_WALKED || currentMapId() != mapId_) return dropHeldTalk();
  onTalk(held.talk);
}

void TaskDialogController::onFullScreenChange(const TaskDialogFullScreenChange& change) {
  // Stored before the event below, which comes back to scheduleRetry here, so that the mask no
  // longer counts when the held talk is tried again.
  fullScreenMask_ = change.isOn;
  if (!change.isOn) dispatchEvent(TASK_DIALOG_FULL_SCREEN_CANCLE);
}

// The events alone close nothing; the id must differ from the one noted in _onShow. Entering the
// same map again leaves the dialog open.
void TaskDialogController::closeAfterMapChange() {
  if (isShow() && currentMapId() != mapId_) closeModule(ModuleType::TASK_DIALOG);
}

// The open window

std::shared_ptr<TaskDialogLayer> TaskDialogController::window() const {
  // The cast relies on _initViewClass, which makes a TaskDialogModule. Whoever changes the view's
  // class there must change it here too.
  return isShow() ? static_cast<TaskDialogModule&>(*getView()).getDialogLayer() : nullptr;
}

void TaskDialogController::updateHeadwearPos() {
  if (const auto open = window()) open->updateHeadwearPos();
}

void TaskDialogController::disOpenQingJiao() {
  if (const auto open = window()) open->disOpenQingJiao();
}

// COPY_QUESTION_ASKED leads here. A question that arrives while the window is closed is not kept
// by this class.
void TaskDialogController::updateQuestionsInfo() {
  if (const auto open = window()) open->updateQuestionsInfo();
}
