/*
 * Matches triggers against the configured guides and leads the chosen one through its steps. A
 * trigger either begins a guide or joins `delayGuideList_`, from which `checkDelayTrigger` takes
 * it when a scene has loaded, the main screen switches or the reward window closes. `GuideLayer`
 * draws each step and calls back `nextStep` or `endGuide`. `currGuide_` marks a running guide:
 * `postponeGuide` clears it and queues its trigger again, `endGuide` clears it and records the
 * guide as finished.
 */
#include "app/modules/GameGuide/GuideController.h"

#include "app/gamebase/mvc/EmptyModule.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/UIMap.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/GameGuide/GuideCache.h"
#include "app/modules/GameGuide/GuideLayer.h"
#include "app/modules/GameGuide/GuideProxy.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"

using Define::GAME_GUIDE_TRIGGER_TYPE;
using EventDispatcher::dispatchEvent;
using namespace EventType;

namespace {

/// Nothing for a condition that can't be tested. A view never equals a number.
std::optional<bool> meets(const GuideController::Trigger& trigger, const GuideRow::Condition& condition) {
  using enum GAME_GUIDE_TRIGGER_TYPE;
  // Only equal ids match: a condition for level 10 is met at 10, not at 11. The kinds other than
  // views aren't told apart here, so item 10 meets that condition too; `checkCondition` sorts this
  // out.
  switch (static_cast<GAME_GUIDE_TRIGGER_TYPE>(condition.type)) {
    case LEVEL:
    case GET_ITEM:
    case ACCPECT_TASK:
    case GET_XIAKE:
    case GET_SKILL:
    case CLICK_NPC:
      return trigger.type != OPEN_VIEW && trigger.id == condition.id;
    case OPEN_VIEW:
      return trigger.type == OPEN_VIEW && findView(condition.view) == static_cast<UIMap>(trigger.id);
    default:
      return std::nullopt;
  }
}

/// These open by themselves, over what a guide points at, and a guide that closes all windows would take them
/// away unseen.
bool isNewsShown() {
  return ModuleManager::getView(UIMap::LOGIN_HANG) || ModuleManager::getView(UIMap::COPYTRANSCRIPT);
}

}  // namespace

GuideController& GuideController::get() {
  return *GameController::getCtrl<GuideController>(ModuleType::GUIDE);
}

std::shared_ptr<View> GuideController::_initViewClass() { return pv::make<EmptyModule>(); }

Proxy* GuideController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::GUIDE); }

void GuideController::_onInit() {
  listen(GAME_GUIDE_CHECK, &GuideController::checkGuideTrigger);
  listen(GAME_GUIDE_RESUME, &GuideController::resume);
  listen(LOAD_SCENE_START, &GuideController::setSceneLoadStart);
  listen(LOAD_SCENE_COMPLETE, &GuideController::setSceneLoadComplete);
  listen(MAIN_SCREEN_SWITCH_MODE, &GuideController::onSwitchMode);
  listen(&GuideController::onGetGuideInfo);
}

// Nothing is reported, so the guide can start again. With `sceneLoaded_` false, triggers are only
// queued until the next scene has loaded. The timers must stop, since their callbacks would work
// on a layer that is gone.
void GuideController::reset() {
  sceneLoaded_ = false;
  currGuide_ = nullptr;
  currStep_ = 0;
  delayGuideList_.clear();
  firstStepTimer_.stop();
  itemTimer_.stop();
  pv::removeNode(guideLayer_);
}

void GuideController::onGetGuideInfo(const Protos::ServerRepGuideInfo& info) {
  // Replaces the whole set, including what `endGuide` has added since.
  Cache::guideCache().finished = {info.guideList.begin(), info.guideList.end()};
}

// Triggers

bool GuideController::checkCondition(const std::vector<GuideRow::Condition>& conditions,
                                     const Trigger& trigger) {
  bool isTested = false, hasItsKind = false;
  for (const GuideRow::Condition& condition : conditions) {
    const std::optional<bool> isMet = meets(trigger, condition);
    if (!isMet) continue;
    if (!*isMet) return false;
    isTested = true;
    hasItsKind |= condition.type == static_cast<int>(trigger.type);
  }
  // With the single condition level 10, the trigger level 10 passes, while item 10 meets the value
  // but fails for its kind.
  return !isTested || hasItsKind;
}

void GuideController::checkGuideTrigger(const Trigger& trigger) {
  if (currGuide_ && isNewsShown()) postponeGuide();  // the trigger tells that it has opened
  const auto guides = guideConfig::getGuides();
  const auto candidate = std::ranges::find_if(
      guides, [&](const GuideRow* guide) { return checkCondition(guide->cond, trigger); });
  // The first match in the configured order decides alone. If it is finished already, the trigger
  // is dropped.
  if (candidate == guides.end() || Cache::guideCache().isGuideCompleted((*candidate)->id)) return;
  if (!currGuide_ && isScreenFree()) return beginGuide(**candidate, trigger);
  const auto isSame = [&](const Trigger& queued) {
    return queued.type == trigger.type && queued.id == trigger.id;
  };
  // The same trigger waits only once, however often it is repeated.
  if (std::ranges::none_of(delayGuideList_, isSame)) delayGuideList_.push_back(trigger);
}

void GuideController::setSceneLoadComplete() {
  // Must be set before the queue is checked, because `isScreenFree` reads it.
  sceneLoaded_ = true;
  checkDelayTrigger();
}

bool GuideController::isScreenFree() const {
  return sceneLoaded_ && !Cache::mainUICache().isMapCovered() && !isNewsShown();
}

/// A talk may have waited for the window that the first step has closed.
void GuideController::onSwitchMode() {
  // A guide put back here doesn't restart in the next line, as the screen is still covered.
  if (currGuide_ && !isScreenFree()) postponeGuide();
  checkDelayTrigger();
}

/// In the next frame, since the window also closes when the game ends.
void GuideController::resume() {
  scheduleOnce(0, [this] { checkDelayTrigger(); });
}

void GuideController::checkDelayTrigger() {
  if (currGuide_ || delayGuideList_.empty() || !isScreenFree()) return;
  // Copied, because `pop_front` destroys the element. As no guide runs and the screen is free, the
  // trigger now begins its guide or is dropped, and never returns to the queue.
  const Trigger oldest = delayGuideList_.front();
  delayGuideList_.pop_front();
  checkGuideTrigger(oldest);
}

// Steps

void GuideController::initGuideLayer() {
  if (guideLayer_) return;
  guideLayer_ = pv::make<GuideLayer>();
  guideLayer_->setVisible(false);
  LayerManager::add2GuideLayer(guideLayer_);
}

void GuideController::beginGuide(const GuideRow& guide, const Trigger& trigger) {
  currGuide_ = &guide;
  currTrigger_ = trigger;
  initGuideLayer();
  guideLayer_->setVisible(true);
  // During the delay `currGuide_` is set already, so other triggers queue up, but `isShown` is
  // still false. A guide without steps goes straight to step 1 of 0 and thereby ends as finished.
  const double delay = guide.steps.empty() ? 0 : guide.steps.front().delay;
  if (delay <= 0) return nextStep();
  firstStepTimer_ = scheduleOnce(delay, [this] { nextStep(); });
}

void GuideController::postponeGuide() {
  // In front, so that it comes before whatever was queued meanwhile. It will begin again with step
  // 1, even if it had reached step 3.
  delayGuideList_.push_front(currTrigger_);
  firstStepTimer_.stop();
  itemTimer_.stop();
  guideLayer_->endGuide();
  currGuide_ = nullptr;
  currStep_ = 0;
}

void GuideController::nextStep() {
  if (currGuide_) gotoStep(currStep_ + 1);
}

void GuideController::gotoStep(std::size_t step) {
  currStep_ = step;
  itemTimer_.stop();
  // Steps count from 1: of three steps, step 3 reads index 2, and step 4 ends the guide.
  if (step > currGuide_->steps.size()) return endGuide();
  const GuideStep& record = currGuide_->steps[step - 1];
  if (record.isPop == 1) GuideLayer::closeAllWindows();
  guideLayer_->showGuide(record);
  if (record.item == 0) return;
  // The timer is set before the first call, since `followItem` may end the guide and then has to
  // stop it. The other way round it would run on after the end.
  itemTimer_ = schedule([this, id = record.item] { followItem(id); }, 0);
  followItem(record.item);
}

/// Called again and again, since the touch that ended the last step is only now opening the bag. Without the
/// item, as when a new weapon is worn already, there is nothing left to explain.
void GuideController::followItem(int itemId) {
  const BagRecord* record = Cache::packCache().rolePackCache.getItemDataByUid(itemId);
  if (!record) return endGuide();
  const Controller* window = GameController::getCtrl(ModuleType::PLAYER);
  const auto bag = window->isShow() ? window->getView()->getRealView()->findByName("bag_PageView") : nullptr;
  if (!bag) return;
  const auto item = bag->findByName("item_" + std::to_string(record->row->code()));
  // The hole stays where it is for now; a later call finds the item once the bag shows it.
  if (!item || !item->isShown()) return dispatchEvent(PACK_SHOW_ITEM, {itemId});
  const pv::Rect place = item->screenRect();
  guideLayer_->moveHole({place.x + place.width / 2, place.y + place.height / 2});
}

void GuideController::endGuide() {
  // Cleared first, so that a second call finds no guide and reports nothing twice.
  const GuideRow* guide = std::exchange(currGuide_, nullptr);
  if (!guide) return;
  guideLayer_->endGuide();
  itemTimer_.stop();
  currStep_ = 0;
  getProxy<GuideProxy>().addGuide(guide->id);
  // Noted here as well, so that the guide can't start again before the server sends its list.
  Cache::guideCache().finished.insert(guide->id);
}
