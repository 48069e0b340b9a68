/*
 * Connects the game's events to the main interface. Requests to open or close modules and views
 * are heard from initialization on and go to the ModuleManager, after recharging and missing
 * modules have been diverted. The remaining listeners start when the interface is shown, because
 * they act on its view. The screen mode makes a round trip: updateMode derives it from the game's
 * state and stores it in the cache, whose event comes back to onSwitchMode, which applies the
 * table of visible parts.
 */
#include "app/modules/MainUI/MainUIController.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/queries/MainUIQueries.h"
#include "app/managers/MsgManager.h"
#include "app/managers/RedPointTipsManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/AutoFight/AutoFightEvents.h"
#include "app/modules/Combat/CombatController.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/MainUI/MainUIModule.h"
#include "app/modules/MainUI/SkillBtnEvents.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/TrackerTabEvents.h"
#include "app/modules/TaskDialog/TaskDialogController.h"
#include "engine/device/Device.h"
#include "engine/scene/Touch.h"
#include "schema/remote/command.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;
using Self = MainUIController;

namespace {

// asIs is not a third look but the absence of a command: the part keeps the state that an earlier
// mode or another handler gave it.
enum Visibility { asIs, shown, hidden };

// One part of the interface with its visibility in five modes. The columns are filled by position,
// so the order of the fields must match the rows of the table.
struct ModeRow {
  MainUIModule::Part part;
  Visibility normal, fightCopy, qiyuFuben, trunCombat, taskDialog;

  /// The other modes leave every part as it is.
  Visibility in(MainUIModes mode) const {
    switch (mode) {
      case MainUIModes::NORMAL:
        return normal;
      case MainUIModes::FIGHT_COPY:
        return fightCopy;
      case MainUIModes::QIYU_FUBEN:
        return qiyuFuben;
      case MainUIModes::TRUN_COMBAT:
        return trunCombat;
      case MainUIModes::TASK_DIALOG:
        return taskDialog;
      default:
        return asIs;
    }
  }
};

using enum MainUIModule::Part;
// clang-format off
constexpr ModeRow MODE_TABLE[] = {
    // part        normal  dungeon adventure combat  dialog
    {mainview,     shown,  shown,  shown,    hidden, asIs},
    {downview,     shown,  shown,  shown,    shown,  shown},
    {activityview, shown,  shown,  shown,    hidden, asIs},
    {questview,    shown,  shown,  hidden,   hidden, asIs},
    {guajiView,    shown,  shown,  shown,    hidden, hidden},
    {downChatView, shown,  shown,  shown,    asIs,   hidden},
    {pakeView,     shown,  shown,  shown,    asIs,   hidden},
    {voiceView,    shown,  shown,  shown,    asIs,   hidden},
    {packBtn,      shown,  shown,  shown,    hidden, asIs},
    {listBtn,      shown,  shown,  shown,    hidden, asIs},
    {fubenProView, hidden, hidden, shown,    hidden, hidden},
    {exitButton,   shown,  hidden, shown,    hidden, asIs},  // a dungeon of this mode has one that asks first
    {hangColumn,   shown,  shown,  shown,    hidden, shown},  // it would cover the buttons of a fight
    {notices,      shown,  shown,  shown,    hidden, asIs},
};
// clang-format on

/// What covers the others comes first.
MainUIModes modeOfGame() {
  // The order decides when several states hold at once. A fight inside a dungeon gives
  // TRUN_COMBAT, and once it has ended the next call gives FIGHT_COPY. The adventure is tested
  // before the general dungeon check so that it keeps its own mode.
  if (GameController::getCtrl<CombatController>(ModuleType::COMBAT_FIGHT)->IsFighting())
    return MainUIModes::TRUN_COMBAT;
  if (TaskDialogController::get().isShow()) return MainUIModes::TASK_DIALOG;
  if (Cache::copyCache().getIsInQiYuFuBen()) return MainUIModes::QIYU_FUBEN;
  return Cache::copyCache().isInCopy() ? MainUIModes::FIGHT_COPY : MainUIModes::NORMAL;
}

constexpr int XP_SKILL_INDEX = 5;

MainUIQueries& queries() { return featureQueries<MainUIQueries>(); }

/// Recharging goes through the browser where the channel has a web page for it. The opening value `true` asks
/// for the game's own window all the same.
bool redirectToWebPay(const PublicOpenModule& asked) {
  if (asked.moduleType != ModuleType::RECHARGE) return false;
  // The value counts only if it is really a bool. Missing values or another type lead on to the
  // web page.
  if (const bool* direct = std::any_cast<bool>(&asked.opening.values); direct && *direct) return false;
  // Without this activity the channel has no web payment, and the game's own window opens as
  // usual.
  if (!Cache::activityCache().canShowWindow("activity_webpay")) return false;
  const std::string address = Cache::activityCache().getWebpayUrl();
  // The request counts as handled even without an address, so the module does not open in its
  // place.
  if (address.empty()) return true;
  // Also without a browser the opening may succeed, and the page may hide behind the game.
  const bool isOpened = pv::Device::openAddress(address);
  MsgManager::showRollTipsMsg(langReader::getString(isOpened ? 120373 : 120372));
  return true;
}

/// Opens what serves in place of a module that the game does not have.
bool openSubstitute(const PublicOpenModule& asked) {
  if (asked.moduleType == ModuleType::MALL_LIMITBUY) {
    // This path never reaches ModuleManager::open, so the wish to close the other modules has to
    // be met here.
    if (asked.opening.closeOthers) ModuleManager::closeAll(ModuleManager::Kind::Ordinary);
    openDimmedView(UIMap::SHOP_VIEW);
    return true;
  }
  // The activity is looked up only for BOSS; for other modules the pointer stays null and the
  // function returns false.
  const ActivityPtr raid = asked.moduleType == ModuleType::BOSS
                               ? Cache::activityCache().getActivityByCode(EActiveType::EActiveTypeBossRaid)
                               : nullptr;
  // With a running raid its activity page opens instead. Without one the result is false, and the
  // caller opens the boss module itself.
  if (raid) openModule(ModuleType::ACTIVITY, {.values = openingOf(*raid)});
  return raid != nullptr;
}

}  // namespace

// view() dereferences the view, so whether the interface is shown must be tested first.
bool MainUIController::getChatOpenState() const { return isShow() && view().getChatPanelIsOpen(); }

std::shared_ptr<View> MainUIController::_initViewClass() { return pv::make<MainUIModule>(); }

// The cast is unchecked and relies on _initViewClass, which makes a MainUIModule. It may be called
// only while the view exists.
MainUIModule& MainUIController::view() const { return static_cast<MainUIModule&>(*getView()); }

void MainUIController::_onInit() {
  // None of these handlers touches view(), so they can serve before the interface is first shown.
  // A handler that needs the view belongs to the listeners that start in _onShow.
  listen(PUBLIC_OPEN_MODULE, &Self::onOpenModule);
  listen(PUBLIC_CLOSE_MODULE, &Self::onCloseModule);
  listen(PUBLIC_OPEN_VIEW, &Self::onOpenView);
  listen(PUBLIC_CLOSE_VIEW, &Self::onCloseView);
  listen(PUBLIC_VIEW_UPDATE, &Self::onViewUpdate);
  listen(PUBLIC_RED_POINT_SET, &Self::onRedPointSet);
  listen(MAIN_UI_UPDATE_MODE, &Self::updateMode);
}

void MainUIController::_onShow(const std::any&) {
  listenForLiveParts();
  listenForSlots();
  dispatchEvent(
      TASK_TRACE_TABBAR_CHANGE,
      {.list = {TaskTraceType::TASK, TaskTraceType::TEAM}, .selected = TaskTraceType::TASK, .show = true});
  listenForPanels();
  // Raised last, when all the listeners above are in place, so that whatever other features send
  // in answer finds its handler.
  dispatchEvent(MAIN_UI_ON_SHOW);
}

// Modules and views

void MainUIController::onOpenModule(const PublicOpenModule& asked) {
  // Each of the two helpers does its work itself and returns true when the request is settled. The
  // ordinary opening runs only if both decline, and a redirected recharge never reaches the
  // second.
  if (!redirectToWebPay(asked) && !openSubstitute(asked))
    ModuleManager::open(asked.moduleType, asked.opening);
}

void MainUIController::onCloseModule(const PublicCloseModule& asked) {
  ModuleManager::close(asked.moduleType);
}

void MainUIController::onOpenView(const PublicOpenView& asked) {
  ModuleManager::showView(asked.viewPath, asked.mask, asked.values);
}

void MainUIController::onCloseView(const PublicCloseView& asked) { ModuleManager::closeView(asked.viewPath); }

void MainUIController::onViewUpdate(const PublicViewUpdate& asked) {
  ModuleManager::updateView(asked.viewPath, asked.values);
}

void MainUIController::onRedPointSet(const PublicRedPointSet& redPoint) {
  // The state is stored first, so that the update that follows finds the new value.
  RedPointTipsManager::setRedPointState(redPoint.id, redPoint.state);
  ModuleManager::updateRedPoint();
}

// The parts that every main interface has

void MainUIController::listenForLiveParts() {
  // The handlers of this group call the view directly, without a null check, since these parts do
  // not depend on a slot being filled.
  listen(MAIN_SCREEN_SWITCH_MODE, &Self::onSwitchMode);
  listen(SHOW_TIMEBAG, &Self::onShowTimeBag);
  listen(SHOW_ADDFRIEND, &Self::onShowAddFriend);
  listen(SHOW_CHATFRIEND, &Self::onShowChatFriend);
  listen(SHOW_JOYSTICK, &Self::onShowJoystick);
  listen(SHOWACTIVEBG, &Self::onShowActiveBg);
  listen(SHOWHANGDAZUO, &Self::onChatStripResized);
  listen(SHOWDAZUOBTN, &Self::onShowDazuoBtn);
  listen(OPEN_COPY_VIEW, &Self::onOpenCopyView);
  listen(MAIN_UI_SHOW_EXITCOPY, &Self::onShowExitCopy);
  listen(MAIN_UPATE_FUBEN_PROGRESS, &Self::onFubenProgress);
  listen(MAINUI_OPEN_CHAT_IME, &Self::onOpenChatIME);
  listen(PACK_NEW_ITEM, &Self::onNewItem);
}

// The mode is derived afresh on each call, so callers need not say what has changed. The cache
// drops the call if the mode is the same or locked. FUNCTION is never a result here, so an update
// while it is on asks to leave it.
void MainUIController::updateMode() { Cache::mainUICache().setCurMode(modeOfGame()); }

void MainUIController::onSwitchMode(const MainScreenSwitchMode& change) {
  // Who taps through a dialog or chooses his blows taps once more, when something else lies there.
  const MainUIModes ended = Cache::mainUICache().getPrevMode();
  // The cache has stored the ended mode before raising the event, so getPrevMode names the mode
  // just left and not the new one.
  if (ended == MainUIModes::TASK_DIALOG || ended == MainUIModes::TRUN_COMBAT)
    pv::TouchDispatch::ignoreHaste();
  // Only differences that matter are written down, so the result depends on the path. From NORMAL
  // to TASK_DIALOG mainview stays visible, while guajiView is hidden. From TRUN_COMBAT to
  // TASK_DIALOG mainview stays hidden, and only the return to a mode such as NORMAL shows it
  // again.
  for (const ModeRow& row : MODE_TABLE) {
    const Visibility visibility = row.in(change.mode);
    if (visibility != asIs) view().setModuleVisible(row.part, visibility == shown);
  }
  // A fight hides the button that would close the function panel.
  if (change.mode == MainUIModes::TRUN_COMBAT) view().foldPanels();
}

void MainUIController::onShowTimeBag() {
  // The button follows the list itself: it appears while at least one time item exists and goes
  // when the list is empty.
  view().setShowTimeHouse(!Cache::autoFightCache().getAllTimeItems().empty());
}
void MainUIController::onShowAddFriend(const ShowAddfriend& prompt) { view().setShowAddFriend(prompt.shown); }
void MainUIController::onShowChatFriend(const ShowChatfriend& prompt) {
  view().setShowChatFriend(prompt.shown);
}
void MainUIController::onShowJoystick(const ShowJoystick& joystick) {
  view().setShowJoyStick(joystick.shown);
}
void MainUIController::onShowActiveBg(const Showactivebg& panel) { view().setShowActiveImg(panel.collapsed); }
void MainUIController::onChatStripResized() { view().stackOnChat(); }
void MainUIController::onShowDazuoBtn() { view().setShowDazuo(); }
void MainUIController::onOpenCopyView() { view().showBackBtn(); }
void MainUIController::onFubenProgress(const MainUpateFubenProgress& progress) {
  view().updateFubenProgress(progress);
}
void MainUIController::onOpenChatIME() { view().openChatIME(); }
void MainUIController::onNewItem() { view().setNewItemSign(true); }

void MainUIController::onShowExitCopy(const MainUiShowExitcopy& dungeon) {
  // The ids 0 and 1 do not count as a dungeon to leave. An event with id 57 asks for the button,
  // one with 0 or 1 withdraws it.
  view().showCopyBtn(dungeon.fubenId != 0 && dungeon.fubenId != 1);
}

// The slots, which may be empty

void MainUIController::listenForSlots() {
  // A slot can be emptied or refilled at run time, so the handlers that use a component fetch it
  // anew for each event and keep no pointer. The getters give null for an empty slot and also for
  // a component that lacks the interface; the event is then dropped.
  listen(GUIDE_DATA_RECEIVED, &Self::onGuideData);
  listen(PLAYER_LEVEL_UPDATED, &Self::onLevelUpdated);
  listen(Proto::Command::EPublicCommand::ECmdMainTaskLastFinishCode, &Self::onLastTaskCode);
  listen(MAIN_UI_SHOW_WARNING, &Self::onShowWarning);
  listen(GUIDE_ADD_NAVBAR_MODULE, &Self::onAddNavbarModule);
  listen(GIFT_ITEM_TIP_SHOW, &Self::onGiftItemTip);
  listen(ACTIVITY_ICON_HIDE_SHOW, &Self::onActivityIconHideShow);
  listen(ACTIVITY_ICON_TAPPED, &Self::onActivityIconTapped);
  listen(TIP_ICON_ADD, &Self::onTipIconAdd);
  listen(TIP_ICON_BLINK, &Self::onTipIconBlink);
  listen(TIP_ICON_TAPPED, &Self::onTipIconTapped);
  listen(TIP_ICON_HIDE, &Self::onTipIconHide);
  listen(SKILL_ROLE_SKILL_DATA_INITED, &Self::onSkillDataInited);
  listen(SKILL_UPDATE_SKILL_AT_INDEX, &Self::onSkillAtIndex);
  listen(SKILL_BTN_TAPPED, &Self::onSkillBtnTapped);
  listen(SKILL_BTN_START_CD, &Self::onSkillStartCD);
  listen(SKILL_BTN_CLEAR_CD, &Self::onSkillClearCD);
}

void MainUIController::onGuideData() { view().guideDataPushdown(); }
void MainUIController::onLevelUpdated() { view().playerLevelUpdate(); }
void MainUIController::onLastTaskCode() { view().lastestTaskCodePushdown(); }

void MainUIController::onShowWarning(const MainUiShowWarning& warning) {
  if (auto* navbar = view().getNavbar()) navbar->showWarningByModuleType(warning.moduleType, warning.shown);
}

void MainUIController::onAddNavbarModule(const GuideAddNavbarModule& module) {
  // The guide names the module by a string here, while the warnings above use the module type.
  if (auto* navbar = view().getNavbar()) navbar->showIconByModuleName(module.name);
}

void MainUIController::onGiftItemTip(const GiftItemTipShow& tip) {
  if (auto* giftBag = view().getGiftBag()) giftBag->showTip(tip.funcType, tip.shown);
}

void MainUIController::onActivityIconHideShow(const ActivityIconHideShow& box) {
  auto* buttons = view().getSmallMapLeftBtn();
  if (!buttons) return;
  if (box.shown)
    buttons->showNode();
  else
    buttons->hideNode();
}

void MainUIController::onTipIconAdd(const TipIconAdd& icon) {
  // The box may queue the icon or refuse it as a repetition, and the node it returns is not needed
  // here.
  if (auto* box = view().getTipIconBox()) box->addIcon(icon.iconType, icon.data);
}

void MainUIController::onTipIconBlink(const TipIconBlink& icon) {
  auto* box = view().getTipIconBox();
  if (!box) return;
  // The two directions are not symmetrical. Starting adds the icon if it is missing and builds its
  // real type from the data. Stopping leaves the icon in the row and looks it up by the name
  // given, which must therefore include "#" and the index if it has one.
  if (icon.blink)
    box->startBlinkIcon(icon.iconType, icon.data);
  else
    box->stopBlinkIcon(icon.iconType);
}

void MainUIController::onTipIconHide(const TipIconHide& icon) {
  // This also reaches a request that still waits for a place, so a withdrawn notice does not turn
  // up later.
  if (auto* box = view().getTipIconBox()) box->removeIcon(icon.iconType);
}

void MainUIController::onSkillDataInited() {
  // A reconnection finishes the skill data in this frame.
  onNextFrame([this] {
    // The slot is read inside the delayed call, not before it, as its component may have been
    // replaced by then.
    if (auto* buttons = view().getSkillButtons()) buttons->init();
  });
}

void MainUIController::onSkillAtIndex(const SkillUpdateSkillAtIndex& skill) {
  // The last argument marks the XP skill, which is recognized by its index alone: index 5 passes
  // true, any other false.
  if (auto* buttons = view().getSkillButtons())
    buttons->updateSkillAtIndex(skill.skillInfo, skill.index, skill.index == XP_SKILL_INDEX);
}

void MainUIController::onSkillStartCD(const SkillBtnStartCd& button) {
  if (auto* buttons = view().getSkillButtons()) buttons->startCD(button.type, button.skillId);
}

void MainUIController::onSkillClearCD(const SkillBtnClearCd& button) {
  if (auto* buttons = view().getSkillButtons()) buttons->clearCD(button.type, button.skillId);
}

// The side panels

void MainUIController::listenForPanels() {
  // Three different events share one handler, which ignores their payloads and reads the present
  // state. It therefore does not matter which of them comes first or whether one is repeated.
  listen(AUTO_FIGHT_HANGUP_TYPE_CHANGED, &Self::onHangupChanged);
  listen(TASK_DAILY_HANG_UP_CHANGE, &Self::onHangupChanged);
  listen(TASK_TRACE_HANG_UP, &Self::onHangupChanged);
  listen(GUILD_PARTY_MAIN_UI_PANEL_SHOW, &Self::onGuildPartyPanel);
  listen(MEDITATE_PANEL_VISIBLE_EVENT, &Self::onMeditatePanel);
  listen(AUTO_HUANGUP_GAIN_EVENT, &Self::onHangupGain);
}

void MainUIController::onHangupChanged() {
  // Both conditions must hold: hanging up on a task is not enough, as the task must also be the
  // daily one. The query is asked only if the first holds, and in any other case the panel is told
  // to hide.
  const bool isOnTask = Cache::autoFightCache().getHangupType() == HangupType::TASK;
  view().showTaskHangupPanel(isOnTask && queries().isDailyTaskHangup());
}

void MainUIController::onGuildPartyPanel(const GuildPartyMainUiPanelShow& panel) {
  view().showGuildPartyPanel(panel.shown);
}

void MainUIController::onMeditatePanel(const MeditatePanelVisibleEvent& panel) {
  view().showMeditatePanel(panel.visible);
  // The hang-up display receives the same flag as the panel, so the two appear and disappear
  // together.
  dispatchEvent(AUTO_HUANGUP_FORCE_VISIBLE_EVENT, {panel.visible});
}

void MainUIController::onHangupGain(const AutoHuangupGainEvent& gain) {
  // The cache is written before the event goes out, so that a listener reading the flag there sees
  // the new value.
  Cache::autoFightCache().setIsHangupGain(gain.visible);
  dispatchEvent(AUTO_HUANGUP_FORCE_VISIBLE_EVENT, {gain.visible});
}
