/*
 * Leads the love date from the invitation through pairing and booking a carriage to the ride and
 * its end. Messages of the server update `DateCache` first and then open, replace or close
 * windows, while events from the windows go to the proxy as requests. The windows before the ride
 * sit in the slots of `panels_`, and most steps close them all before asking something new, so
 * that outdated questions don't stay. The pair has to be stored by `onConnected` or
 * `onOpenByGroup` first, because the steps that need a partner return early without one.
 */
#include "app/modules/Date/DateController.h"

#include "app/common/Debug.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/MsgManager.h"
#include "app/modules/AutoFight/AutoFightEvents.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Date/Components/DateBanner.h"
#include "app/modules/Date/Components/DateUI.h"
#include "app/modules/Date/Components/FindPartnerPanel.h"
#include "app/modules/Date/DateCache.h"
#include "app/modules/Date/DateModule.h"
#include "app/modules/Date/DateProxy.h"
#include "app/modules/Date/DateUtil.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/TrackerTabEvents.h"
#include "config/Carriages.h"
#include "schema/remote/command.h"

using namespace EventType;
using namespace Proto::Game;
using Cache::dateCache;
using Define::number;
using EventDispatcher::dispatchEvent;
using langReader::getString;
using Self = DateController;

namespace {

constexpr double REACTION_DELAY = 0.8;

/// The player's name, escaped for the markup of tips and alerts.
std::string nameOf(const Proto::Public::SPublicMiniPlayer& player) { return literal(player.name); }

// Leaves two tabs in the tracker, `first` and the team, with `first` selected.
void showTabs(TaskTraceType first) {
  dispatchEvent(TASK_TRACE_TABBAR_CHANGE, {.list = {first, TaskTraceType::TEAM}, .selected = first});
}

}  // namespace

DateController& DateController::get() { return *GameController::getCtrl<DateController>(ModuleType::DATE); }

std::shared_ptr<View> DateController::_initViewClass() { return pv::make<DateModule>(); }

Proxy* DateController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::DATE); }

DateProxy& DateController::proxy() { return getProxy<DateProxy>(); }

// Null while the ride's window is not shown. Callers write to the cache regardless and only then
// look for the window, so data that comes without a window is not lost.
DateModule* DateController::cruiseWindow() const {
  return isShow() ? dynamic_cast<DateModule*>(getView().get()) : nullptr;
}

void DateController::_onInit() {
  using Proto::Command::EGateCommand;
  using enum Proto::Command::EPublicCommand;
  listen(EGateCommand::ECmdGateLoveTaskCruiseTip, &Self::onCruiseTip);
  listen(ECmdPublicInvitePartner, &Self::onInvitePartner);
  listen(ECmdPublicFindPartner, &Self::onFindPartner);
  listen(ECmdGateLoveTaskInviteeList, &Self::onInviteeList);
  listen(ECmdPublicPartnerReply, &Self::onPartnerReply);
  listen(EGateCommand::ECmdGateLoveTaskRemoveIcon, &Self::hideIcon);
  listen(EGateCommand::ECmdGateLoveTaskInviteeInfo, &Self::onInviteeInfo);
  listen(ECmdPublicLoveTaskStage, &Self::onStage);
  listen(ECmdPublicLoveTaskEndCruise, &Self::onEndCruise);
  listen(ECmdPublicLoveReplyCall, &Self::onCallAnswer);
  listen(ECmdPublicLoveGetInvitePartners, &Self::onInviters);
  listen(ECmdPublicLoveTaskTelepathyPush, &Self::onTelepathyPush);
  listen(ECmdPublicLoveTaskStartCruise, &Self::onStartCruise);
  listen(ECmdPublicLoveCallPartner, &Self::onCall);
  listen(ECmdPublicLoveTaskInteractive, &Self::onInteractive);
  listen(ECmdPublicChooseFlowerCarResult, &Self::onCarriageResult);
  listen(ECmdPublicChooseFlowerCarInfo, &Self::onCarriageInfo);
  listen(EGateCommand::ECmdGateLoveTaskFindParnerInfo, &Self::onFindPartnerInfo);
  listen(ECmdPublicLoveTaskInteractiveInfo, &Self::onInteractiveInfo);
  listen(EGateCommand::ECmdGateLoveTaskInviteeGiveUpCruise, &Self::onPartnerGaveUp);
  listen(ECmdGateLoveTaskCruiseEndRewardTip, &Self::onReward);
  listen(EGateCommand::ECmdGateLoveTaskBuildContactAfterAgree, &Self::onConnected);
  listen(ECmdPublicLoveTaskTelepathy, &Self::onTelepathy);
  listen(ECmdPublicLoveTaskGiveUpCruiseNotice, &Self::onGiveUpNotice);
  listen(ECmdPublicOpenLoveTaskByGroup, &Self::onOpenByGroup);
  listen(ECmdPublicLoveTaskTelepathyResult, &Self::onTelepathyResult);
  listen(ECmdPublicLoveTaskPlayerOnlineStatus, &Self::onOnlineStatus);
  listenToRequests();
}

// Requests that need nothing but sending are forwarded to the proxy as they are. Those with a
// handler of their own also change windows or the cache, or have to decide what to send.
void DateController::listenToRequests() {
  forward<&DateProxy::getLoveTask>(DATE_GET_LOVE_TASK);
  forward<&DateProxy::findPartner>(DATE_FIND_PARTNER);
  forward<&DateProxy::invitePartner>(DATE_INVITE_PARTNER);
  forward<&DateProxy::getInvitePartners>(DATE_GET_INVITED_PARTNERS);
  listen(DATE_PARTNER_REPLY, &Self::onReply);
  forward<&DateProxy::chooseFlowerCar>(DATE_CHOOSE_CARRIAGE);
  forward<&DateProxy::startCruise>(DATE_START_CURISE);
  forward<&DateProxy::jionCruise>(DATE_JION_CURISE);
  listen(DATE_REACH_NPC, &Self::onReachNpc);
  forward<&DateProxy::callPartnerStartCruise>(DATE_CALL_PARTNER);
  forward<&DateProxy::replyCall>(DATE_REPLY_PARTNER);
  listen(DATE_GIVEUP_CRUISE, &Self::onGiveUp);
  listen(DATE_INTERACTIVE, &Self::onInteractRequest);
  forward<&DateProxy::telepathy>(DATE_TELEPATHY);
  listen(DATE_OPEN_CARRIAGE_PANEL, &Self::openCarriagePanel);
}

// Unlike the requests above, ending the ride can't be asked for until the ride's window has been
// shown.
void DateController::_onShow(const std::any&) { forward<&DateProxy::endCruise>(DATE_END_CURISE); }

// Stops the delayed reactions, so that they don't fire after the window has gone, and drops the
// carriage kept for the pair.
void DateController::_onHide() {
  stageHandle_.stop();
  statusChangeHandle_.stop();
  carriageInfo_.reset();
  isConnected_ = false;
}

void DateController::reset() {
  _onHide();
  // The timer of `onConnected` belongs to `connections_` and is not stopped by `_onHide`.
  connections_.cancelAll();
  closeAllPanel();
}

// The windows before the ride

bool DateController::isOpen(Panel panel) const {
  // A window that was removed may still be alive because something else holds it, so having a
  // parent is what counts as open.
  const auto window = panels_[panel].lock();
  return window && window->getParent();
}

// Each slot holds one window: the old one is taken off the screen before the new one is
// remembered. Null just closes the slot. A window that is already open in the slot must not be
// passed again, since it would be removed.
void DateController::keep(Panel panel, const pv::Node::Ptr& window) {
  if (isOpen(panel)) panels_[panel].lock()->removeFromParent();
  panels_[panel] = window;
}

void DateController::ask(Panel panel, const DateUtil::AlertParams& question) {
  keep(panel, DateUtil::showAlert(question));
}

std::shared_ptr<FindPartnerPanel> DateController::findPartner() const {
  return isOpen(findPartnerPanel)
             ? std::dynamic_pointer_cast<FindPartnerPanel>(panels_[findPartnerPanel].lock())
             : nullptr;
}

void DateController::closeAllPanel() {
  for (int panel = 0; panel < PANELS; ++panel) keep(static_cast<Panel>(panel), nullptr);
}

// Finding a partner

void DateController::onFindPartner(const SFindPartnerRecoPlayers& found) {
  // The cache comes first, because `setDataProvider` is given no list of its own.
  dateCache().setFoundPartners(found.miniplayers);
  if (!isOpen(findPartnerPanel)) {
    const auto panel = pv::make<FindPartnerPanel>();
    ModuleManager::showWindow(panel);
    keep(findPartnerPanel, panel);
  }
  // `findPartner` finds the panel only when it has a parent, so `showWindow` has to attach it
  // before this line.
  findPartner()->setDataProvider();
}

void DateController::onFindPartnerInfo(const SFindPartnerInfo& info) {
  dateCache().refreshTimes = info.leftFreeTimes;
  dateCache().lastRefreshTime = info.lastFlushDt;
  if (const auto panel = findPartner()) panel->updateRefreshTimesAndCD();
}

void DateController::onInviteeList(const SLoveTaskInviteeList& list) {
  dateCache().setInviteeQueue(list.inviteePlayerIds);
}

// Whatever the answer is, the invitation is no longer open, so the player leaves the queue and
// loses the mark. Position 0 means that he is not among the proposed players, as with a friend
// invited from the friend list, and no row needs a redraw.
void DateController::onPartnerReply(const SPartnerReply& reply) {
  const int id = reply.toPlayer.entityId.id;
  dateCache().removeFromInviteQueue(id);
  const int pos = dateCache().setInvited(id, false);
  if (const auto panel = findPartner(); panel && pos != 0) panel->updateDataProvider(pos);
}

void DateController::onInvitePartner(const SInvitePartner& invitation) {
  dispatchEvent(TIP_ICON_ADD, {.iconType = TipIconType::FLOWER, .data = invitation});
}

void DateController::onInviters(const SInvitePlayers& inviters) {
  // A list or question that the player is just looking at is not replaced.
  if (isOpen(invitesPanel)) return;
  closeAllPanel();
  // One inviter gets a plain question, several get the list. An empty message must take this
  // branch too, because `front()` below needs an element.
  if (inviters.miniplayers.size() != 1) {
    const auto panel = DateUI::beInvitedPanel(inviters.miniplayers);
    ModuleManager::showWindow(panel);
    return keep(invitesPanel, panel);
  }
  const auto& inviter = inviters.miniplayers.front();
  // Makes the callback for either button. The id is copied, as the message is gone when the player
  // taps.
  const auto answer = [this, id = inviter.entityId.id](auto reply) {
    return owned([id, reply] { dispatchEvent(DATE_PARTNER_REPLY, {id, reply}); });
  };
  ask(invitesPanel, {.contentText = getString(2076050, nameOf(inviter)),  // %s invites you
                     .yes_no = true,
                     .yesText = getString(106014),  // agree
                     .noText = getString(106013),   // refuse
                     .onYes = answer(DatePartnerReply::agree),
                     .onNo = answer(DatePartnerReply::refuse)});
}

void DateController::onInviteeInfo(const SLoveTaskInviteeInfo& info) {
  dateCache().restInviteTime = info.leftTimes;
}

void DateController::hideIcon() { dispatchEvent(TIP_ICON_HIDE, {.iconType = TipIconType::FLOWER}); }

void DateController::onStage(const SLoveTaskStageInfo& info) {
  if (info.stage == ELoveTaskStage::ELoveTaskStageNone) return;
  dateCache().dateStage = number(info.stage);
  // Inside a copy the stage is only remembered, and neither windows nor tabs change.
  if (Cache::copyCache().isInCopy()) return;
  if (info.stage == ELoveTaskStage::ELoveTaskStageFour) closeAllPanel();
  // The comparison relies on the order of the stages: from the third on the tracker turns to the
  // love task, before that only the change is announced.
  stageHandle_ = scheduleOnce(REACTION_DELAY, [stage = info.stage] {
    if (stage >= ELoveTaskStage::ELoveTaskStageThree)
      showTabs(TaskTraceType::LOVE_TASK);
    else
      dispatchEvent(DATE_STAGE_CHANGE);
  });
}

// The pair and its carriage

void DateController::onConnected(const SPartnerReply& pair) {
  // Until the timer fires, `onCarriageInfo` merely stores what it gets. A carriage that arrives
  // within this second is then handled by `proceedAfterConnection`, so the `closeAllPanel` below
  // can't take its question away.
  isConnected_ = false;
  dateCache().partner = pair;
  closeAllPanel();
  connections_.scheduleOnce(1, [this] { proceedAfterConnection(); });
}

// Picks the next step for a fresh pair. A carriage already known is treated as if it had just been
// booked. Otherwise the inviter is asked to book one, while the partner is told to wait or to go
// to the meeting place.
void DateController::proceedAfterConnection() {
  isConnected_ = true;
  DateCache& date = dateCache();
  if (date.dateStage == number(ELoveTaskStage::ELoveTaskStageFour)) return;
  if (carriageInfo_) {
    if (carriageInfo_->flowerCarType > 0) onCarriageResult(*carriageInfo_);
    return;
  }
  const auto* const partner = date.getPartnerPlayer();
  if (!partner) return;
  if (date.isInviter()) {
    if (date.selectedCar != 0) return;
    return ask(connectAlert, {.contentText = getString(2076053, nameOf(*partner)),  // %s has agreed
                              .yesText = getString(2076054),                        // book a carriage
                              .onYes = [] { dispatchEvent(DATE_OPEN_CARRIAGE_PANEL); }});
  }
  const auto& king = Cache::mapCache().kingEntityData;
  if (king && DateUtil::isSameMapWithNPC() && DateUtil::isNearNPC(*king))
    return MsgManager::showRollTipsMsg(getString(2076068, nameOf(*partner)));  // %s is choosing a carriage
  // Going there is not reported with `DATE_REACH_NPC`, unlike in `goToNpcAndReport`, because no
  // booking has been received yet.
  ask(connectAlert, {.contentText = getString(2076069, nameOf(*partner)),      // go and wait for %s
                     .yes_no = true,
                     .yesText = getString(2076031),  // go
                     .noText = getString(2076032),   // later
                     .onYes = [] {
                       dispatchEvent(AUTO_FIGHT_STOP);
                       DateUtil::gotoTaskNpc();
                     }});
}

// This pair skips the delay and the question of `onConnected` and goes straight to the choice of a
// carriage.
void DateController::onOpenByGroup(const SPartnerReply& pair) {
  dateCache().partner = pair;
  closeAllPanel();
  dispatchEvent(DATE_OPEN_CARRIAGE_PANEL);
}

void DateController::openCarriagePanel() {
  if (isOpen(chooseCarriagePanel)) return;
  const auto panel = DateUI::chooseCarriagePanel();
  ModuleManager::showWindow(panel);
  keep(chooseCarriagePanel, panel);
}

// Type 0 also overwrites the selection, but only a booked carriage leads on to a question. Before
// the pair is connected the info just waits in `carriageInfo_`.
void DateController::onCarriageInfo(const SFlowerCarInfo& info) {
  carriageInfo_ = info;
  dateCache().selectedCar = info.flowerCarType;
  if (isConnected_ && info.flowerCarType > 0) onCarriageResult(info);
}

void DateController::onCarriageResult(const SFlowerCarInfo& info) {
  const auto* const partner = dateCache().getPartnerPlayer();
  if (!partner) return;
  closeAllPanel();
  dateCache().selectedCar = info.flowerCarType;
  // During the ride the new type is recorded, but nobody is asked to set off again.
  if (dateCache().inCurise) return;

  if (dateCache().isInviter()) {
    const CarriageRow* const carriage = DateConfig::getCarriageConfigByType(info.flowerCarType);
    const std::string name = carriage ? carriage->name : getString(2076004);  // a flower carriage
    return ask(carriageAlert, {.contentText = getString(2076025, name),       // %s is ready
                               .yesText = getString(2076026),                 // set off
                               .onYes = owned([this] { goToNpcAndReport(); })});
  }
  const auto& king = Cache::mapCache().kingEntityData;
  // A partner who already stands there needs no question: the arrival is reported at once, and
  // `onReachNpc` decides the rest.
  if (king && DateUtil::isSameMapWithNPC() && DateUtil::isNearNPC(*king)) {
    MsgManager::showGainGodsRollTipsMsg(getString(2076072, nameOf(*partner)));  // %s has booked
    return dispatchEvent(DATE_REACH_NPC);
  }
  askToCome(carriageAlert, getString(2076071, nameOf(*partner)));  // %s has booked and waits
}

// Refusing does nothing unless the caller passes `onNo`: after a booking the question is simply
// dropped, whereas `onCall` sends a refusal.
void DateController::askToCome(Panel panel, const std::string& question, const pv::OwnedCallback<>& onNo) {
  ask(panel, {.contentText = question,
              .yes_no = true,
              .yesText = getString(2076031),  // go
              .noText = getString(2076032),   // later
              .onYes = owned([this] { goToNpcAndReport(); }),
              .onNo = onNo});
}

void DateController::goToNpcAndReport() {
  dispatchEvent(AUTO_FIGHT_STOP);
  // The arrival is announced by the callback, so `onReachNpc` runs when `gotoTaskNpc` calls back
  // and not at the tap.
  DateUtil::gotoTaskNpc([] { dispatchEvent(DATE_REACH_NPC); });
}

// With both at the meeting place the inviter starts the ride and the partner sends his agreement.
// If the other one is missing, the player is asked what to do.
void DateController::onReachNpc() {
  closeAllPanel();
  const auto* const partner = dateCache().getPartnerPlayer();
  if (!partner) return;
  // Copied, because the buttons may be tapped after the pair, and `partner` with it, has been
  // reset.
  const int id = partner->entityId.id;
  const auto entity = Cache::mapCache().getEntityDataByEntityId(partner->entityId);
  // A partner without entity data on this map counts as absent, just like one who is too far away.
  const bool isHere = entity && DateUtil::isNearNPC(*entity);
  if (isHere && dateCache().isInviter()) return dispatchEvent(DATE_START_CURISE, {id});
  if (isHere) return dispatchEvent(DATE_REPLY_PARTNER, {id, DatePartnerReply::agree});
  std::string question = getString(2076028, nameOf(*partner));            // %s is not here yet
  if (dateCache().isInviter()) question += "<br/>" + getString(2076027);  // start alone?
  // The inviter has two answers: yes calls the partner, no starts the ride alone, as the added
  // line of text asks. The partner is not offered the solo start.
  ask(reachNpcAlert, {.contentText = question,
                      .yes_no = dateCache().isInviter(),
                      .yesText = getString(2076029),  // call
                      .noText = getString(100000),    // OK
                      .onYes = owned([id] { dispatchEvent(DATE_CALL_PARTNER, {id}); }),
                      .onNo = owned([id] { dispatchEvent(DATE_START_CURISE, {id}); })});
}

void DateController::onCall(const SPartnerReply& call) {
  // The slot is shared with the alert of `onCallAnswer`, so a call is also ignored while that one
  // is open.
  if (!dateCache().partner || isOpen(callPanel)) return;
  // The message names the inviter as `fromPlayer`, so the caller is whichever side this player is
  // not: the inviter sees the name from `toPlayer`.
  const auto& caller = dateCache().isInviter() ? call.toPlayer : call.fromPlayer;
  closeAllPanel();
  askToCome(callPanel, getString(2076030, nameOf(caller)),  // %s waits at the carriage
            owned([id = caller.entityId.id] {
              dispatchEvent(DATE_REPLY_PARTNER, {id, DatePartnerReply::refuse});
            }));
}

void DateController::onCallAnswer(const SPartnerReply& answer) {
  if (!dateCache().partner) return;
  closeAllPanel();
  // Any reply other than agreement counts as a refusal and leaves only a tip.
  if (answer.reply != number(ELoveTaskReplyType::ELoveTaskReplyTypeAgree))
    return MsgManager::showRollTipsMsg(getString(2076033));  // the partner can't come
  ask(callPanel,
      {.contentText = getString(2076045, nameOf(answer.toPlayer)),  // %s has come
       .yesText = getString(2076026),                               // set off
       .onYes = owned([id = answer.toPlayer.entityId.id] { dispatchEvent(DATE_START_CURISE, {id}); })});
}

// The ride

void DateController::onStartCruise() {
  // Returns before anything is changed, so `inCurise` stays false and later bookings are still
  // handled as before a ride.
  if (!dateCache().partner || !MainUI::shown()) return print("a ride without a pair is ignored");
  dispatchEvent(AUTO_FIGHT_STOP);
  dateCache().inCurise = true;
  closeAllPanel();
  openModule(ModuleType::DATE, {.isResident = true});
}

void DateController::onCruiseTip(const SCruiseTip& tip) { dateCache().setDateRestTime(tip.leftSec); }

void DateController::onInteractiveInfo(const SInteractInfo& info) {
  dateCache().interactiveInfo = info;
  if (auto* const window = cruiseWindow()) window->interactInfo();
}

void DateController::onInteractive(const SLoveTaskTaskInteractInfo& interaction) {
  const auto* const partner = dateCache().getPartnerPlayer();
  if (!partner || !cruiseWindow()) return;
  constexpr int firstText = 206071;  // %s has told a joke, has praised you, has confessed
  // The three texts have consecutive ids in the order of the types: the first type gives 206071,
  // the next 206072. A new type needs its text at the matching place.
  const int text =
      firstText + number(interaction.type) - number(ELoveTaskInteractType::ELoveTaskInteractTypeAmuse);
  DateUtil::showInteractEffect(interaction.type, getString(text, nameOf(*partner)));
}

void DateController::onTelepathy() {
  // Without this check a player who has already sent a half would be asked to draw the second one.
  if (!dateCache().partner || dateCache().selfDots) return;  // both may have sent their halves at once
  dateCache().receiveInvitation = true;
  if (auto* const window = cruiseWindow()) window->telepathyInvitation();
}

void DateController::onTelepathyResult(const STelepathyResultInfo& result) {
  if (!dateCache().partner) return;
  if (auto* const window = cruiseWindow()) window->telepathyResult(result);
  // With the half gone, `onTelepathy` no longer turns an invitation away. The window has been
  // given the result before that.
  dateCache().selfDots.reset();
  dateCache().drawStatus = true;
}

void DateController::onTelepathyPush(const STelepathyPushInfo& info) {
  std::vector<pv::Point> dots;
  for (const auto& point : info.points)
    dots.push_back({static_cast<double>(point.x), static_cast<double>(point.y)});
  dateCache().selfDots.reset();
  // An empty list has to leave `selfDots` unset. Set but empty, it would count as a half already
  // sent and block `onTelepathy`.
  if (!dots.empty()) dateCache().selfDots = std::move(dots);
  dateCache().drawStatus = info.status;
}

void DateController::onOnlineStatus(const SLoveTaskPlayerOnlineStatus& status) {
  dateCache().updatePartner(status.actorId, status.online);
  if (status.online) keep(giveUpAlert, nullptr);  // which tells that he has left
  statusChangeHandle_ = scheduleOnce(REACTION_DELAY, [status] {
    // Written a second time, since a message about the pair may have replaced `partner` during the
    // delay, and listeners of the event should find the current status.
    dateCache().updatePartner(status.actorId, status.online);
    dispatchEvent(DATE_STAGE_CHANGE);
  });
}

void DateController::onEndCruise() {
  closeAllPanel();
  hideIcon();
  showTabs(TaskTraceType::TASK);
  // Emptied before the event, so that its listeners already find no pair. This also resets the
  // number of invitations left, which giving up keeps.
  dateCache().clear();
  dispatchEvent(DATE_STAGE_CHANGE);
  MapCache& map = Cache::mapCache();
  // Whatever entity the camera had during the ride gives way to the king's.
  map.cameraEntityData = map.kingEntityData;
  closeModule(ModuleType::DATE);
}

// Takes the carriage and the experience from the message and not from the cache, so it also works
// after `onEndCruise` has emptied that.
void DateController::onReward(const SCruiseEndRewardTip& reward) {
  const auto banner = pv::make<DateBanner>();
  banner->addLine(230, 140, getString(2076056));  // the ride has ended
  banner->addExperience(450, 140, reward.rewardExp);
  banner->addLine(230, 66, getString(2076065));  // gifts
  // The gifts stand in one row to the right of the text, at x 452, 528, 604 and so on.
  double x = 452;
  for (const Reward& item : DateConfig::getRewards(reward.flowerCarType, reward.isFromPlayer)) {
    const auto cell = newItemCell({.x = x, .y = 66, .item = item});
    cell->setScale(0.85);
    banner->add(cell);
    x += 76;
  }
  LayerManager::add2TopLayer(banner);
}

// Giving up

void DateController::onGiveUpNotice() {
  const auto* const partner = dateCache().getPartnerPlayer();
  if (!partner) return;
  closeAllPanel();
  std::string question = getString(2076060);  // end the date?
  // For a partner who is offline the news of his leaving comes first and the question follows on a
  // new line. `onOnlineStatus` closes the alert if he returns.
  if (!partner->online) question = getString(2076063, nameOf(*partner)) + "<br/>" + question;  // %s has left
  ask(giveUpAlert,
      {.contentText = question, .yes_no = true, .onYes = [] { dispatchEvent(DATE_GIVEUP_CRUISE, {}); }});
}

// The pair is kept until the proxy calls `leave`. `onSuccess` is copied out of the event, runs
// last so that it finds the pair already gone, and may be empty, as it is when the alert above
// sends the request.
void DateController::onGiveUp(const DateGiveupCruise& event) {
  const auto leave = [this, onSuccess = event.onSuccess] {
    closeAllPanel();  // they may have opened since the tap
    forgetPair();
    dispatchEvent(DATE_STAGE_CHANGE);
    showTabs(TaskTraceType::TASK);
    if (onSuccess) onSuccess();
  };
  proxy().giveUpCruise(owned(leave));
}

void DateController::onPartnerGaveUp() {
  const auto* const partner = dateCache().getPartnerPlayer();
  if (!partner) return;
  closeAllPanel();
  showTabs(TaskTraceType::TASK);
  // Shown directly and not through `ask`, so it occupies no slot and a later `closeAllPanel`
  // leaves it on the screen. It must come before `forgetPair`, which invalidates `partner`.
  DateUtil::showAlert({.contentText = getString(2076058, nameOf(*partner)),  // %s has left
                       .yesText = getString(2076059)});                      // I see
  forgetPair();
  dispatchEvent(DATE_STAGE_CHANGE);
}

/// The restored carriage must not reach the next pair.
void DateController::forgetPair() {
  dateCache().partnerGiveup();
  carriageInfo_.reset();
  isConnected_ = false;
  closeModule(ModuleType::DATE);
}

// Requests

void DateController::onReply(const DatePartnerReply& event) {
  proxy().partnerReply(event);
  // Agreeing leaves the icon alone; the server's own message can remove it through `hideIcon`.
  if (event.reply != DatePartnerReply::agree) hideIcon();
}
void DateController::onInteractRequest(const DateInteractive& event) {
  // The callback is copied because the event doesn't outlive this call, and it is tested since a
  // sender may leave it empty.
  proxy().loveTaskInteractive(event, owned([onSuccess = event.onSuccess] {
                                if (onSuccess) onSuccess();
                              }));
}
