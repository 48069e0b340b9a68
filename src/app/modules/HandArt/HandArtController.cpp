/*
 * Connects the server's life skill messages with the cache, the windows and two widgets on the
 * main screen, the fishing button and the reading bar. Both widgets are made on first use as
 * children of one overlay node. A cast runs from offerToFish through reqFishing to onFishReading,
 * which starts the bar, then to onFishingFinish, which offers to pull in, and to onFishOver, which
 * offers the next cast. If the player moves while the bar runs, roleStartMove breaks the action
 * off. cacheFishArea_, isInFishArea_ and isLineOut_ carry the state between these messages.
 */
#include "app/modules/HandArt/HandArtController.h"

#include "app/common/Lang.h"
#include "app/gamebase/mvc/EmptyModule.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/HandArt/Components/FishBagView.h"
#include "app/modules/HandArt/Components/FishingButton.h"
#include "app/modules/HandArt/Components/ReadingBar.h"
#include "app/modules/HandArt/HandArtCache.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/draw/SheetCache.h"
#include "engine/scene/Touch.h"

using namespace EventType;
using namespace Protos;

HandArtController& HandArtController::get() {
  return *GameController::getCtrl<HandArtController>(ModuleType::HAND_ART);
}

std::shared_ptr<View> HandArtController::_initViewClass() { return pv::make<EmptyModule>(); }

Proxy* HandArtController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::HAND_ART); }

void HandArtController::_onInit() {
  using Self = HandArtController;
  pv::SheetCache::load(ResDefine::HAND_ART_PLIST);
  listen(HAND_ART_OPEN_VIEW, &Self::openHandAtrView);
  listen(ACTOR_POS_CHANGED, &Self::roleStartMove);
  listen(MAIN_SCREEN_SWITCH_MODE, &Self::onSwitchMode);
  listen(&Self::onGetLifeSkillInfo);
  listen(&Self::onLearnSkill);
  listen(&Self::onGetChangeFaceInfo);
  listen(&Self::onChangeFace);
  listen(&Self::onChangeFaceReading);
  listen(&Self::onFishReading);
  listen(&Self::onFishingFinish);
  listen(&Self::onFishOver);
  listen(&Self::onGetFishEquipInfo);
  listen(&Self::onResolveEquip);
  listen(&Self::onAllowFishing);
}

// The button and the bar are children of the overlay and leave the screen with it. If their
// pointers stayed set, the checks that create them would not build new ones.
void HandArtController::reset() {
  pv::removeNode(overlay_);
  canFishBtn_ = nullptr;
  readingBar_ = nullptr;
  cacheFishArea_.reset();
  isInFishArea_ = isLineOut_ = false;
}

pv::Node& HandArtController::overlay() {
  if (!overlay_) {
    overlay_ = pv::make<pv::Node>();
    LayerManager::add2MainUILayer(overlay_);
  }
  return *overlay_;
}

/// Hides the button and the bar in a fight, where they would lie on the battlefield.
void HandArtController::onSwitchMode(const MainScreenSwitchMode& change) {
  // Only the parent is switched, so after the fight the button and the bar are each as visible as
  // their own state says.
  overlay().setVisible(change.mode != MainUIModes::TRUN_COMBAT);
}

// The windows

void HandArtController::openHandAtrView() {
  // The window opens before its data is there; onGetLifeSkillInfo refreshes it when the levels
  // arrive.
  openDimmedView(UIMap::HAND_ART_VIEW);
  getLifeSkillInfo();
  reqChangeFaceData();
}

void HandArtController::onGetLifeSkillInfo(const ServerRepLifeSkillInfo& info) {
  Cache::handArtCache().setLifeSkillInfo(info.LifeSkillList);
  refreshView(UIMap::HAND_ART_VIEW);
  // While the line is out, a new offer would bring back the button for casting and replace the one
  // that pulls in.
  if (!isLineOut_) applyFishArea();  // it may have come before the skill
}

void HandArtController::onLearnSkill(const ServerRepLearningLifeSkill& skill) {
  Cache::handArtCache().setLifeSkillInfo({{.id = skill.id, .level = skill.level, .exp = skill.exp}});
}

void HandArtController::onGetChangeFaceInfo(const ServerRepChangeFaceInfo& info) {
  Cache::handArtCache().setChangeFaceInfo(info.changeFaceList);
  refreshView(UIMap::CHANGE_FACE_LEARN_SKILL);
}

void HandArtController::onChangeFace(const ServerRepChangeFace&) {
  MsgManager::showGainGodsRollTipsMsg(Lang::ClientTexts("hand_art_face_success"));
}

void HandArtController::onGetFishEquipInfo(const ServerRepFishingEquipInfo& info) {
  // The cache has to be filled before the refresh, because the view reads the worn pieces from it.
  Cache::handArtCache().setFishEquips(info.fishingEquipList);
  refreshView(UIMap::FISH_BAG_VIEW, FishBagView::Update::equipUpdate);
}

void HandArtController::onResolveEquip(const ServerRepResolveEquipment&) {
  closeView(UIMap::EQUIP_COMPOSE_VIEW);
}

// The fishing button

void HandArtController::onAllowFishing(const ServerRepAllowFishing& area) {
  cacheFishArea_ = area.flag;
  applyFishArea();
}

// The area flag and the fishing skill arrive in separate messages, in either order. The flag waits
// in cacheFishArea_, and the button is offered once both are known; an empty flag means that no
// area message has come since the reset.
void HandArtController::applyFishArea() {
  if (!canFishBtn_) {
    canFishBtn_ = pv::make<FishingButton>();
    overlay().addChild(canFishBtn_);
  }
  if (!cacheFishArea_ || !Cache::handArtCache().getLifeSkillInfoById(LifeSkill::FISHING)) return;
  isInFishArea_ = *cacheFishArea_;
  offerToFish();
  // This must follow the offer, which always makes the button visible; outside the area it is
  // hidden again here.
  canFishBtn_->setVisible(isInFishArea_);
}

void HandArtController::offerToFish() {
  // The label counts the first stack of bait only, and shows 0 without one.
  const auto* bait = Cache::handArtCache().getFishBagItemInfo(fishingconfig::BAIT);
  canFishBtn_->offer(Lang::ClientTexts("hand_art_fish"), std::to_string(bait ? bait->baseData.count : 0),
                     owned([this] { reqFishing(); }));
  pv::TouchDispatch::noteChange(*canFishBtn_);  // it appears by itself, and takes bait
}

void HandArtController::onFishingFinish(const ServerRepFishingFinish&) {
  if (!canFishBtn_) return;
  MsgManager::showGainGodsRollTipsMsg(Lang::ClientTexts("fish_has_ok"));
  // The button was hidden when the bar started. This offer shows it again, now with the action
  // that pulls the line in and without a bait count.
  canFishBtn_->offer(Lang::ClientTexts("hand_art_end_fish"), "", owned([this] { reqFishingFinish(); }));
}

void HandArtController::onFishOver(const ServerRepFishingOver&) {
  isLineOut_ = false;
  // The bar may be showing a change of face by now, which the end of fishing must not stop.
  if (readingBar_ && readingBar_->type() == Reading::fishing) readingBar_->stop();
  if (isInFishArea_) offerToFish();
}

// The reading bar

void HandArtController::onChangeFaceReading(const ServerRepChangeFaceReading&) {
  closeView(UIMap::CHANGE_FACE_VIEW);
  closeView(UIMap::HAND_ART_VIEW);
  createCircleColdDowm(Reading::changeFace);
}

void HandArtController::onFishReading(const ServerRepFishingReading&) {
  isLineOut_ = true;
  createCircleColdDowm(Reading::fishing);
}

void HandArtController::createCircleColdDowm(Reading type) {
  if (!readingBar_) {
    readingBar_ = pv::make<ReadingBar>();
    overlay().addChild(readingBar_);
  }
  readingBar_->start(type);
  // There is nothing to cast or pull in until the server reports the finish, so the button makes
  // way for the bar.
  if (type == Reading::fishing && canFishBtn_) canFishBtn_->setVisible(false);
}

/// Stops the player, since the next step would break off what begins now. Whoever meditates stands up for it.
void HandArtController::standStill() {
  const auto& king = Cache::mapCache().kingEntityData;
  if (!king) return;
  king->beginIdleTime();
  if (king->getIsZazening()) king->stopZazen();
  // With no way left to go, the player's jobs are kept.
  if (!king->remainMovingPoint()) return;
  king->stopAngleMove();
  king->clearJobs();
}

void HandArtController::changeFace(int id) {
  // Standing still comes before the request: a step after the bar has started would make
  // roleStartMove send the interrupt.
  standStill();
  proxy().ReqChangeFace(id);
}

void HandArtController::reqFishing() {
  standStill();
  proxy().ReqFishing();
}

// Runs at each change of position, but stop ends the timer, so the steps that follow return at
// once and the interrupt is sent a single time. The bar remembers its type after the stop, which
// decides what to interrupt.
void HandArtController::roleStartMove() {
  if (!readingBar_ || !readingBar_->isReading()) return;
  readingBar_->stop();
  if (readingBar_->type() == Reading::changeFace) return proxy().ReqChangeFaceInterrupt();
  proxy().ReqFishingInterrupt();
  isLineOut_ = false;
  // isInFishArea_ turns true only in applyFishArea, after the button is made, and reset clears
  // both, so the button exists here.
  if (isInFishArea_) canFishBtn_->showAs(Lang::ClientTexts("hand_art_fish"));
}
