/*
 * Connects the dungeon events of the interface with the server and the server's messages with the
 * cache and the views. Requests leave through CopyProxy and change nothing here; the state follows
 * when the server's message arrives and is put into CopyCache. Entering a dungeon whose kind has a
 * controller shows the module, which in turn shows that controller, and leaving undoes both.
 * Results that arrive while the map is covered are held back until a change of mode uncovers it.
 */
#include "app/modules/Copy/CopyController.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/AlertManager.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Copy/CopyModule/CopyModule.h"
#include "app/modules/Copy/CopyProxy.h"
#include "app/modules/Copy/CopyResultCustomView.h"
#include "app/modules/Copy/CopyResultView.h"
#include "app/modules/Copy/CopyUtil.h"
#include "app/modules/InfoTip/InfoTipEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/TrackerTabEvents.h"
#include "app/modules/TaskTrace/TaskTraceEvents.h"
#include "config/Dungeons.h"
#include "schema/remote/copydef.h"

using Cache::copyCache;
using Define::ECopyType;
using EventDispatcher::dispatchEvent;
using namespace EventType;
using namespace Protos;

namespace {

constexpr double RESUME_SECONDS = 1.5;

// Serves as the condition of the delayed call in _onShow. A tracker without a controller counts as
// not shown.
bool isTrackerShown() {
  const Controller* tracker = GameController::getCtrl(ModuleType::TASK_TRACE);
  return tracker && tracker->isShow();
}

void changeTracker(ECopyType kind) {
  using enum TaskTraceType;
  dispatchEvent(TASK_TRACE_PANEL_VISIBLE, {true});
  dispatchEvent(TIP_INFO_VISIBLE, {false});
  // Only the gold dungeon brings a tab of its own; for the other kinds the tabs stay as they are.
  if (kind == ECopyType::ECopyGold)
    dispatchEvent(TASK_TRACE_TABBAR_CHANGE,
                  {.list = {COPY_GOLDCOPY, TEAM}, .selected = COPY_GOLDCOPY, .show = true});
}

void restoreTracker() {
  using enum TaskTraceType;
  dispatchEvent(TASK_TRACE_TABBAR_CHANGE, {.list = {TASK, TEAM}, .selected = TASK});
  dispatchEvent(TIP_INFO_VISIBLE, {true});
  dispatchEvent(TASK_TRACE_PANEL_VISIBLE, {true});
}

void showResult(const ServerSendFubenResult& result) {
  if (result.type == static_cast<int>(Proto::Public::ECopyInfoType::ECopyInfoTypeCount)) {
    const auto data = CopyUtil::getCopyResultViewData(result);
    // Results without data for the custom view go to the general one. With such data, a num5 above
    // 0 opens the custom view, while 0 or less counts as swept and shows nothing.
    const bool isSwept = result.num5 <= 0;
    if (!data)
      CopyResultView::showResult(result);
    else if (!isSwept)
      CopyResultCustomView::showResult(result, data);
  }
}

}  // namespace

CopyController& CopyController::get() { return *GameController::getCtrl<CopyController>(ModuleType::COPY); }

std::shared_ptr<View> CopyController::_initViewClass() { return pv::make<CopyModule>(); }

void CopyController::_onInit() {
  using Self = CopyController;
  listen(ENTER_COPY, &Self::onEnterCopy);
  listen(OPEN_COPY, &Self::onOpenCopy);
  listen(ENTER_SCENE, &Self::onEnterScene);
  listen(EXIT_COPY, &Self::onExitCopy);
  listen(FUBEN_REQ_ENTER_QIYUFUBEN, &Self::onEnterAdventure);
  listen(FUBEN_REQ_RESUCE_PEP, &Self::onRescue);
  listen(FUBEN_REQ_SELECT_ANSWER, &Self::onAnswer);
  listen(FUBEN_REQ_QIYU_YIRONG, &Self::onDisguise);
  listen(FUBEN_REQ_QIYU_SUBITEM, &Self::onCommit);
  listen(SHOW_COPY_ENTRANCE, &Self::onShowEntrance);
  listen(COMBAT_ENTER_FIGHT_SCENE, &Self::onFightBegins);
  listen(MAIN_SCREEN_SWITCH_MODE, &Self::onModeSwitched, -1);  // after the main interface

  // These name no event, since the parameter of the handler tells which message it takes.
  listen(&Self::onEntered);
  listen(&Self::onLeft);
  listen(&Self::onRecords);
  listen(&Self::onResult);
  listen(&Self::onAdventureInfo);
  listen(&Self::onProgress);
  listen(&Self::onRescueStatus);
  listen(&Self::onQuestion);
  listen(&Self::onAnswerResult);
}

// Requests

void CopyController::onEnterCopy(const EnterCopy& wish) {
  if (CopyUtil::checkMayEnter()) CopyProxy::get().enterCopy(wish.fubenId, wish.floor);
}

void CopyController::onOpenCopy() { CopyUtil::checkMayEnter(); }
void CopyController::onEnterScene(const EnterScene& place) { CopyProxy::get().enterNpcScene(place); }
void CopyController::onExitCopy() { CopyProxy::get().exitCopy(); }

void CopyController::onEnterAdventure(const FubenReqEnterQiyufuben& wish) {
  CopyProxy::get().reqEnterQiYuFuBen(wish.floor);
}

void CopyController::onRescue(const FubenReqResucePep& hostage) {
  CopyProxy::get().reqRescuePeople(hostage.npcId);
}

void CopyController::onAnswer(const FubenReqSelectAnswer& answer) {
  CopyProxy::get().reqAnswerQuestion(answer.questionIdx, answer.result);
}

void CopyController::onDisguise() { CopyProxy::get().reqYiRongFuben(); }
void CopyController::onCommit(const FubenReqQiyuSubitem& offer) {
  CopyProxy::get().reqtijiaoItemFuben(offer);
}

// Messages

void CopyController::onEntered(const ServerEnterFuben& entry) {
  entranceManager_.hideEntrance();
  const bool isFight = entry.fbid == Define::TURNBASE_FUBEN_ID;
  // A turn-based fight arrives as an entry with a dungeon id of its own. The flag has to be set
  // before the floor: setFloor then ignores the floor of the fight, and accepts the one of a real
  // dungeon. The fight returns early, so it neither counts as entering a dungeon nor shows the
  // module.
  copyCache().setIsInFightFuben(isFight);
  copyCache().setFloor(entry.floor);
  if (isFight) return;
  dispatchEvent(ENTER_DUNGON);
  const DungeonRow* row = fubensReader::getFubenConfig(entry.fbid);
  if (row && moduleManager_.getCopyByType(ECopyType{row->copyType})) show(CopyInfo{ECopyType{row->copyType}});
}

void CopyController::onLeft(const ServerExitFuben&) {
  // The adventure is cleared first, so that listeners of the mode event no longer find it. The
  // event is raised here as well because hideCurrentCopy returns at once if the module was not
  // shown.
  copyCache().setIsInQiYuFuBen(false);
  hideCurrentCopy(false);
  dispatchEvent(MAIN_UI_UPDATE_MODE);
}

void CopyController::onResult(const ServerSendFubenResult& result) {
  if (copyCache().isInCopy({ECopyType::ECopyVipCopy})) return;  // it has a result panel of its own
  // The clear is stored right away and not with the held result, because hide drops the held
  // results while this list stays in the cache.
  if (result.isFirst == 1 && result.result == 1) copyCache().untoldFirstClears.push_back(result);
  afterFightOrTalk([this, result] {
    showResult(result);
    tellFirstClears();  // behind the result, until the player's tap
  });
}

void CopyController::tellFirstClears() {
  // Empties the list before the first view opens, so no clear is told twice and the loop does not
  // depend on a list that may grow meanwhile.
  for (const auto& clear : std::exchange(copyCache().untoldFirstClears, {})) {
    copyCache().setFirstOpenFubenAward(clear);
    openDimmedView(UIMap::COPYTRANSCRIPT);
  }
}

// Runs the function now if the map is free, else keeps it for onModeSwitched.
void CopyController::afterFightOrTalk(std::function<void()> show) {
  if (!Cache::mainUICache().isMapCovered()) return show();
  heldResults_.push_back(std::move(show));
}

void CopyController::onRecords(const ServerGetFubenInfo& info) { copyCache().setCopyInfo(info); }
void CopyController::onAdventureInfo(const ServerSendAdventureInfo& info) {
  copyCache().setQiYuFuBenInfo(info);
}
void CopyController::onProgress(const ServerSendAdventurePassInfo& info) {
  copyCache().setQiYuFuBenCustomsInfo(info);
}

void CopyController::onRescueStatus(const ServerSendRescueStatus& rescue) {
  copyCache().setFubenResuceState(Define::EFubenResuceStatus{rescue.status});
}

void CopyController::onQuestion(const ServerSendQuestionInfo& question) {
  copyCache().setQuestionInfo(question);
}
void CopyController::onAnswerResult(const ServerAnswerQuestionResult& result) {
  copyCache().setQuestionResult(result);
}

// The goal's window drops what is reported while a dialog or a fight hides it.
void CopyController::onModeSwitched(const MainScreenSwitchMode& change) {
  if (change.mode == MainUIModes::QIYU_FUBEN) copyCache().postProgress();
  if (change.mode == MainUIModes::TRUN_COMBAT) closeExitAlert();  // nobody can leave during a fight
  if (Cache::mainUICache().isMapCovered()) return;
  // The list is taken out before it runs, in order of arrival. A result that is held again
  // meanwhile goes into the fresh list and waits for the next switch.
  for (const auto& show : std::exchange(heldResults_, {})) show();
}

// The module

/// Nobody would see the fight behind the window.
void CopyController::onFightBegins() { entranceManager_.hideEntrance(); }

void CopyController::onShowEntrance(const ShowCopyEntrance& entrance) {
  if (entrance.isShow)
    entranceManager_.showEntrance(entrance.copyType);
  else
    entranceManager_.hideEntrance();
  dispatchEvent(SHOWED_COPY_ENTRANCE);
}

void CopyController::_onShow(const std::any& values) {
  // Calls the base class and not the override, which would also drop the held results and close
  // the result views.
  if (!values.has_value()) return Controller::hide();  // there is no visit to show
  const auto info = valuesOf<CopyInfo>(values);
  // Stored first, since hideCurrentCopy, the exit alert and the isInCopy checks all take the visit
  // from the cache.
  copyCache().setCurrentCopyInfo(info);
  CopyUtil::delayCall(
      *this, [info] { changeTracker(info.copyType); }, isTrackerShown);
  listen(COPY_SHOW_EXIT_ALERT, &CopyController::onShowExitAlert);
  kindController_ = moduleManager_.getCopyByType(info.copyType);
  if (kindController_) kindController_->show();
  dispatchEvent(MAIN_UI_UPDATE_MODE);
}

// Closes the module but keeps held results and open result views, so the outcome of a dungeon can
// still be seen after leaving it. With restar set, as hide does, the tracker is not restored and
// the guide is not resumed.
void CopyController::hideCurrentCopy(bool restar) {
  if (!copyCache().getCurrentCopyInfo()) return;
  if (!restar) {
    restoreTracker();
    resumeTimer_ = scheduleOnce(RESUME_SECONDS, [] {
      dispatchEvent(GUIDE_COMPLETE_FOR_TASK);
      dispatchEvent(GUIDE_ON_RESUME);
    });
  }
  // Cleared before the controller of the kind is hidden, so that a call that comes back here from
  // there ends at the first check.
  copyCache().setCurrentCopyInfo({});
  dispatchEvent(MAIN_UI_UPDATE_MODE);
  if (Controller* kind = std::exchange(kindController_, nullptr)) kind->hide();
  closeExitAlert();
  // The override would call this method again and throw away the held results.
  Controller::hide();
}

// Ends everything, unlike hideCurrentCopy: results still held are dropped unseen, and the timer is
// stopped so that the guide does not resume afterwards.
void CopyController::hide() {
  heldResults_.clear();
  resumeTimer_.stop();
  hideCurrentCopy(true);
  entranceManager_.hide();  // last, since leaving the VIP dungeon opens its entrance
  CopyResultView::close();
  CopyResultCustomView::close();
}

// The alert is held weakly, so one that has been destroyed counts as closed, and so does one that
// exists but is no longer running.
bool CopyController::isLeaveWindowPopup() const {
  const auto alert = exitAlert_.lock();
  return alert && alert->isRunning();
}

void CopyController::onShowExitAlert(const CopyShowExitAlert& wish) {
  if (wish.hide) return closeExitAlert();
  // A second wish does not stack another alert on the open one, and without a current dungeon
  // there is nothing to leave.
  if (isLeaveWindowPopup() || !copyCache().getCurrentCopyInfo()) return;
  // Agreeing only sends the request. The module closes when the server confirms the exit and
  // onLeft runs.
  exitAlert_ = AlertManager::showDefault({.title = langReader::getString(105315),        // leave the dungeon
                                          .contentText = langReader::getString(109524),  // are you sure?
                                          .yesText = langReader::getString(100000),      // OK
                                          .noText = langReader::getString(100001),       // cancel
                                          .onYes = [] { CopyProxy::get().exitCopy(); }});
}

void CopyController::closeExitAlert() {
  // The pointer can be used without a further check, since isLeaveWindowPopup has just found the
  // alert alive.
  if (isLeaveWindowPopup()) exitAlert_.lock()->closeAlert();
  exitAlert_.reset();
}
