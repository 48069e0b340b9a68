/*
 * Stands between the server's activity pushes, the shared `activityCache()`, the pages and the
 * main interface. A push handler stores its message in the cache first and then, for some
 * messages, dispatches an event on which pages redraw; the other way round, events of the pages go
 * to `ActivityProxy` as requests. `_openActivity` builds the tip icon, the icons and their prompts
 * from the cache. It runs after each activity list, when the main interface shows and when the
 * player's level changes, so it must bear repetition: `target_` and `isCircle_` remember what has
 * already been done, until `reset` clears them together with the cache.
 */
#include "app/modules/Activity/ActivityController.h"

#include "app/common/CountDownUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/public/BuyWindow.h"
#include "app/gamedefine/client/ActivityIconType.h"
#include "app/gamedefine/client/AlertType.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/managers/AlertManager.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityModule.h"
#include "app/modules/Activity/ActivityPromotionBuy/PromotionPurchase.h"
#include "app/modules/Activity/ActivityPromotionBuyShape/ActivityPromotionBuyShapeCache.h"
#include "app/modules/Activity/ActivityProxy.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/MainUI/Unlocks.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/PublicEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/command.h"

using namespace EventType;
using namespace Proto::Game;
using namespace Proto::Public;
using Cache::activityCache;
using EventDispatcher::dispatchEvent;
using Self = ActivityController;
using enum EActiveType;

namespace {

constexpr int BEFORE_PAGES = 10;  // so that the cache is current when the pages hear a push
// `onOpenModule` has to close the window before the opening itself is handled; afterwards it would
// close the window just asked for.
constexpr int BEFORE_OPENING = 10;
constexpr int SECONDS_A_DAY = 86400;
constexpr EActiveType WAYS_TO_GROW{3002};  // the page that tells where one grows stronger

bool hasLevel(const char* feature) { return Unlocks::hasLevel(Unlocks::find(feature)); }

void openWindow(const ActivityOpening& opening) { openModule(ModuleType::ACTIVITY, {.values = opening}); }

/// Types without an icon are opened from elsewhere.
bool hasIcon(const std::string& type) {
  // `showIcons` skips these groups altogether, so it does not update their prompts either.
  return type != "activity_seven" && type != "activity_webpay" && type != "leverlup_fund" && type != "nil";
}

// Midnight by the server's clock, not the device's. With 82800 seconds of the day gone, 86400 -
// 82800 leaves 3600.
std::int64_t secondsToMidnight() { return SECONDS_A_DAY - Cache::serverTimeCache().todayTime(); }

}  // namespace

ActivityController& ActivityController::get() {
  return *GameController::getCtrl<ActivityController>(ModuleType::ACTIVITY);
}

std::shared_ptr<View> ActivityController::_initViewClass() { return pv::make<ActivityModule>(); }

Proxy* ActivityController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::ACTIVITY); }

void ActivityController::_onInit() {
  listenToPushes();
  listenToPages();
  // A level change needs the same refresh as the main interface: `_openActivity` tests unlock
  // levels, so icons can become due without a new list from the server.
  listen(MAIN_UI_ON_SHOW, &Self::_openActivity);
  listen(PLAYER_LEVEL_UPDATED, &Self::_openActivity);
  listen(PUBLIC_OPEN_MODULE, &Self::onOpenModule, BEFORE_OPENING);
  // Registering only stores the callback. A feature that registers after a list has come hears
  // nothing until the next one.
  listen(ACTIVITY_SPECIAL_ADD_EVENT, &Self::_specialActivityAdd);
  listen(DAILY_TARGET_GROW_UPDATE, &Self::onDailyTargets);
  listen(DAILY_TARGET_OPEN_STRONG_WIN, &Self::onStrongWin);
}

void ActivityController::listenToPushes() {
  using enum Proto::Command::EGateCommand;
  using enum Proto::Command::EPublicCommand;
  listen(ECmdPublicActiveListToClient, &Self::onActivityList, BEFORE_PAGES);
  listen(ECmdGateActiveMsg, &Self::onProgress, BEFORE_PAGES);
  listen(ECmdPublicUpdateCollectWordProgress, &Self::onCollectProgress, BEFORE_PAGES);
  listen(ECmdPublicFerrisWheel, &Self::onFerrisWheel, BEFORE_PAGES);
  listen(ECmdGateTimeLimitBuyPushInfo, &Self::onSeckillInfos, BEFORE_PAGES);
  listen(ECmdPublicSendFlowerPushData, &Self::onSendFlowers, BEFORE_PAGES);
  listen(ECmdPublicRecvFlowerPushData, &Self::onReceivedFlowers, BEFORE_PAGES);
  listen(ECmdPublicPromotionBuyShopNewShape, &Self::onPromotion, 100);
  // From here on the default order applies. Some of these handlers dispatch an event of their own
  // after storing, so a page that waits for that event reads the new value.
  listen(ECmdPublicSevenDayActiveInfo, &Self::onSevenDayCodes);
  listen(ECmdGateGetLuckyStarDiamond, &Self::onLuckyStarDiamond);
  listen(ECmdGateLuckyStarPushRecord, &Self::onLuckyStarRecord);
  listen(ECmdGateGetLuckyStarExCredit, &Self::onLuckyStarExCredit);
  listen(ECmdGateLuckyStarExPushRecord, &Self::onLuckyStarExRecord);
  listen(ECmdGateGetGoldWashDiamond, &Self::onGoldWashDiamond);
  // Both commands carry the same message with the whole value, so one handler can overwrite the
  // stored number for either.
  listen(ECmdGateUpdateGoldWashDiamond, &Self::onGoldWashDiamond);
  listen(ECmdGatePushRACToplistData, &Self::onRACToplist);
  listen(ECmdPublicFirstGroupChargePlayerNum, &Self::onFirstChargePlayers);
  listen(ECmdGatePushKillBossData, &Self::onBossRank);
  listen(ECmdGateBossRaidExsitInfo, &Self::onBossRaid);
  listen(ECmdGateLuckyDrawInfo, &Self::onLuckyDraw);
}

void ActivityController::listenToPages() {
  // An event that needs nothing but the request goes straight to a proxy method. Those with
  // `listen` need something more here: a wrapped callback, a window to show, or the opening of
  // recharge.
  forward<&ActivityProxy::getActiveInfo>(ACTIVITY_MSG_RES);
  // The claim events all derive from `ActivityClaim`, which is why one proxy method can serve
  // them.
  forward<&ActivityProxy::getActiveReward>(ACTIVITY_GET_REWARD_RES);
  forward<&ActivityProxy::getActiveReward>(COLLECT_WORD);
  listen(GIFT_EXCHANGE, &Self::onGiftExchange);
  forward<&ActivityProxy::getActiveReward>(DAILY_RECHARGE_GET_DIAMOND);
  forward<&ActivityProxy::getActiveReward>(VIPLIMITBUY_GETREWARD);
  forward<&ActivityProxy::getActiveReward>(FIRSTCHARGE_GROUP_GETREWARD);
  forward<&ActivityProxy::getActiveReward>(LUCKYSTAR_GET_AWARD);
  forward<&ActivityProxy::getActiveReward>(LUCKYSTAREX_GET_AWARD);
  forward<&ActivityProxy::luckyDiamondGo>(ACTIVITY_LUCKY_GO);
  forward<&ActivityProxy::rebateLottery>(RABATE_LOTTERY);
  forward<&ActivityProxy::luckyStarLotteryAward>(LUCKYSTAR_LOTTERY_AWARD);
  forward<&ActivityProxy::luckyStarExLotteryAward>(LUCKYSTAREX_LOTTERY_AWARD);
  forward<&ActivityProxy::drawGoldWashLotteryAward>(GOLDWASH_LOTTERY_AWARD);
  forward<&ActivityProxy::getTreasureIndex>(ACTIVITY_BEGIN_FIND_TREASURE);
  forward<&ActivityProxy::batchFindTreasure>(ACTIVITY_BEGIN_BATCH_FIND_TREASURE);
  forward<&ActivityProxy::getTreasureHuntData>(OPEN_GRID_TREASURE_HUNT);
  forward<&ActivityProxy::buyPromotionItem>(ACTIVITY_BUY_PROMOTION_ITEM);
  forward<&ActivityProxy::buyTimeLimitBuyItem>(BUY_LIMIT_TIME_ITEM);
  listen(MALL_QUICK_BUY, &Self::onQuickBuy);
  forward<&ActivityProxy::getSevenDayActiveData>(GET_SEVENDAY_ACTIVE_INFO);
  listen(MALL_RECHARGE, &Self::onRecharge);
}

/// The bag may change only after the answer, so the page counts it again a little later.
void ActivityController::onGiftExchange(const GiftExchange& exchange) {
  // The event is const and its callback has to be wrapped, so the proxy gets a changed copy.
  GiftExchange request = exchange;
  // The page's own callback runs first, so an exchange window can close before the delay starts. A
  // failure keeps the page's `onFailed` and brings no recount.
  request.onSuccess = owned([this, done = exchange.onSuccess] {
    done();
    scheduleOnce(1, [] { dispatchEvent(ACTIVITY_EXCHANGE_UPDATE_EVENT); });
  });
  getProxy<ActivityProxy>().getActiveReward(request);
}

// Pushes

void ActivityController::onActivityList(const SActiveListToClient& message) {
  // The cache comes first, because `_openActivity` reads the groups from it and the registered
  // callbacks run last, when cache and icons are already renewed.
  activityCache().setActivityData(message);
  _openActivity();
  for (const auto& record : message.actives) {
    const auto special = specialActivityList_.find(static_cast<EActiveType>(record.code));
    // Two records with the same code lead to two calls. Each call runs on a copy of the function,
    // because a callback that registers anew for its code would otherwise destroy its own captures
    // while still running.
    if (special != specialActivityList_.end()) std::function(special->second)(record);  // may replace itself
  }
}

void ActivityController::onProgress(const SActiveMsg& message) {
  // The handler does not look at which activity the progress belongs to. It updates the cache and
  // then tells these kinds of pages in turn, so a page must be able to redraw although nothing of
  // its own has changed.
  activityCache().setActivityMsg(message);
  dispatchEvent(ACTIVITY_GAIN_UPDATE_EVENT);
  // Unlike the events around it, this one carries the message itself; `push` is false by default
  // and marks here that the server sent it.
  dispatchEvent(ACTIVITY_KAI_FU_SEVEN_DAY_WANRNING_MAIN, {.tempValue = message, .push = true});
  dispatchEvent(ACTIVITY_COLLECT_UPDATE_EVENT);
  dispatchEvent(ACTIVITY_EXCHANGE_UPDATE_EVENT);
  dispatchEvent(ACTIVITY_DAILYRECHARGE_UPDATE_EVENT);
  dispatchEvent(ACTIVITY_CROSSBUY_UPDATE_EVENT);
  dispatchEvent(ACTIVITY_CUMULATIVE_UPDATE_EVENT);
  dispatchEvent(ACTIVITY_WHEEL_UPDATE_EVENT);
}

void ActivityController::onCollectProgress(const SCollectWordProgress& message) {
  activityCache().updateCollectProgress(message);
  dispatchEvent(ACTIVITY_COLLECT_UPDATE_EVENT);
}

void ActivityController::onFerrisWheel(const SSeqInt& message) {
  // The prizes are kept as well as sent along, so they can still be read after the event has
  // passed.
  activityCache().ferrisWheelPrizes = message.intSeq;
  dispatchEvent(ACTIVITY_WHEEL_RESULT_EVENT, {.prizes = message.intSeq});
}

void ActivityController::onSeckillInfos(const STimeLimitBuyInfos& message) {
  activityCache().seckillInfo = message.timeLimitBuyInfos;
  dispatchEvent(ACTIVITY_SECKILL_UPDATE_EVENT);
}

void ActivityController::onSevenDayCodes(const SDictIntSeqInt& message) {
  activityCache().sevenCodeMap = message.intSeqIntDict;
  dispatchEvent(ACTIVITY_SEVENDAY_NEW2);
}

void ActivityController::onLuckyStarDiamond(const SLuckyStarDiamond& message) {
  // Stored without an event, as in the four handlers below. A display that must follow the value
  // at once needs another trigger.
  activityCache().luckyStarDiamond = message.value;
}

void ActivityController::onLuckyStarRecord(const SSeqLuckyStarRecord& message) {
  activityCache().luckyStarRecord = message.records;
}

void ActivityController::onLuckyStarExCredit(const SLuckyStarExCredit& message) {
  activityCache().luckyStarExCredit = message.value;
}

void ActivityController::onLuckyStarExRecord(const SSeqLuckyStarExRecord& message) {
  activityCache().luckyStarExRecord = message.records;
}

void ActivityController::onGoldWashDiamond(const SIntType& message) {
  activityCache().goldWashDiamond = message.value;
}

void ActivityController::onRACToplist(const SSeqRACToplistData& message) {
  activityCache().setRACToplistData(message);
  dispatchEvent(ACTIVITY_RACTOPLIST_UPDATE);
}

void ActivityController::onFirstChargePlayers(const SInteger& message) {
  FirstChargeGroup& group = activityCache().firstChargeGroupData;
  // The number is stored before the lookup, so it is kept even if the activity is not in the cache
  // or has no progress yet. In those cases only the prompt is left out.
  group.num = message.v;
  const ActivityPtr activity = activityCache().getActivityById(group.activityId);
  if (!activity || activity->msg.isNull()) return;
  // `hrc_get` is 1 when there is something to claim. Writing 0 matters too, as it takes back an
  // earlier 1. The prompt is updated afterwards, so that it goes by the new flag.
  activityCache().setProgress(activity->id, "hrc_get", group.updateRedDotFirstChargeGroup() ? 1 : 0);
  activityCache().addPromptTipByItem(*activity);
}

void ActivityController::onBossRank(const SSeqKillBossInfo& message) {
  activityCache().bossRankData = message;
}

void ActivityController::onBossRaid(const SInteger& message) { activityCache().bossAttackInfo = message.v; }

void ActivityController::onLuckyDraw(const SLuckyDrawInfo& message) {
  activityCache().luckyDrawData = message;
  dispatchEvent(LUCKY_DRAW_UPDATE);
}

void ActivityController::onSendFlowers(const SSeqKillBossInfo& message) {
  // Both flower lists use the same message type and the same event; the code alone tells the cache
  // and the pages which list is meant.
  activityCache().setFlowerList(EActiveTypeSendFlowerToplist, message);
  dispatchEvent(ACTIVITY_FLOWER_RANK_UPDATE_EVENT, {.code = EActiveTypeSendFlowerToplist});
}

void ActivityController::onReceivedFlowers(const SSeqKillBossInfo& message) {
  activityCache().setFlowerList(EActiveTypeRecvFlowerToplist, message);
  dispatchEvent(ACTIVITY_FLOWER_RANK_UPDATE_EVENT, {.code = EActiveTypeRecvFlowerToplist});
}

void ActivityController::onPromotion(const SNewPromotionBuyItemsMsg& message) {
  Cache::promotionBuyShapeCache().updatePromotionBuyShapeData(message);
}

/// The mall's own articles are not sold here.
void ActivityController::onQuickBuy(const MallQuickBuy& wish) {
  // `item` is dereferenced for the window, so a wish without one is dropped silently, even in the
  // right category.
  if (wish.buyCategory == UIPublic::BUY_PROMOTION_CATEGORY && wish.item)
    ModuleManager::showWindow(pv::make<PromotionPurchase>(*wish.item));
}

/// An open module ignores a further opening, but players go from one activity to another.
void ActivityController::onOpenModule(const PublicOpenModule& asked) {
  // This form of `any_cast` gives null instead of throwing, so an opening that holds other values,
  // or none, drops out at the next test.
  const auto* opening = std::any_cast<ActivityOpening>(&asked.opening.values);
  if (asked.moduleType != ModuleType::ACTIVITY || !opening) return;
  // The new type is recorded even while no window is open, so that the next opening has something
  // to compare with. After "leverlup_fund", an opening of "recharge_back" counts as other; a
  // second "recharge_back" does not.
  const bool isOther = std::exchange(shownType_, opening->activityType) != opening->activityType;
  // Closing lets the opening that follows build the window anew. An index asks for one particular
  // activity, so it closes the window even when the type is the same; without an index, a window
  // of that type stays as it is.
  if (isShow() && (isOther || !opening->index.empty())) closeModule(ModuleType::ACTIVITY);
}

void ActivityController::_specialActivityAdd(const ActivitySpecialAddEvent& event) {
  // One callback is kept for each code: a later one replaces the earlier, and an empty one is
  // ignored rather than removing it.
  if (event.callback) specialActivityList_[event.code] = event.callback;
}

void ActivityController::onRecharge() { openRecharge(); }

void ActivityController::onDailyTargets() { activityCache().updateLuckyGo(); }

void ActivityController::onStrongWin() {
  const ActivityPtr ways = activityCache().getActivityByCode(WAYS_TO_GROW);
  if (!ways) return MsgManager::showRollTipsMsg(langReader::getString(110804));  // not open yet
  // `openingOf` fills in the id as index, so `onOpenModule` also closes a window that already
  // shows this type, and the new one starts at this page.
  openWindow(openingOf(*ways));
}

// The main interface

void ActivityController::reset() {
  // The flags return to their initial values so that the next refresh blinks the tip icon and
  // raises the recharge-back prompt again. The timer is stopped because a pending reminder would
  // otherwise fire after the reset. Registered callbacks in `specialActivityList_` stay.
  activityCache().removeAll();
  target_ = true;
  isCircle_ = false;
  reminder_.stop();
}

void ActivityController::_openActivity() {
  // "active" gates everything here, while the other two features each gate their own part, so a
  // player may have the tip icon without the activity icons or the reverse.
  if (!hasLevel("active")) return;
  if (hasLevel("rechargeActivity")) {
    showTipIcon();
    // Kept in a member so that `reset` can stop it. Each refresh sets it again; `remindOfRebate`
    // itself sees to it that the reminder comes once a day.
    reminder_ = scheduleOnce(1, [this] { remindOfRebate(); });
  }
  if (hasLevel("kfactivity")) showIcons();
}

void ActivityController::showTipIcon() {
  const std::string icon = TipIconType::ACTIVITY;
  // The icon stands for this one group. Hiding it also covers an activity that was there at the
  // last refresh and has since gone.
  if (activityCache().getActivityInfoByType("recharge_back").empty())
    return dispatchEvent(TIP_ICON_HIDE, {.iconType = icon});
  const TipIconData data{.onClick = [icon] {
    openWindow({.activityType = "recharge_back"});
    dispatchEvent(TIP_ICON_BLINK, {.blink = false, .iconType = icon});
  }};
  // The first event hands over the click handler and the second sets the lasting state. `exchange`
  // returns the old `target_`: true at the first refresh after a reset, so the icon goes on
  // blinking, and false at later ones, so it comes to rest at once.
  dispatchEvent(TIP_ICON_BLINK, {.blink = true, .iconType = icon, .data = data});
  dispatchEvent(TIP_ICON_BLINK, {.blink = std::exchange(target_, false), .iconType = icon});
}

void ActivityController::showIcons() {
  // A copy: listeners may change the cache.
  for (const auto& [type, activities] : ActivityCache::Groups(activityCache().getActivityInfo())) {
    if (!hasIcon(type) || !activityCache().canShowWindow(type)) continue;
    // The first activity speaks for its group: its code picks the kind of icon and its content the
    // background. A group must therefore hold at least one activity, since `front()` of an empty
    // container is undefined.
    if (activities.front()->code == EActiveTypeReChargeBack)
      showRechargeBack();
    else
      dispatchEvent(ACTIVITY_ICON_ADD,
                    {.iconType = type,
                     .data = {.defaultIcon = FunctionIconType::INNER_ACTIVE,
                              .iconBgName = activities.front()->content["iconName"].toText(),
                              .oneTimeActive = type == FunctionIconType::INNER_ACTIVE,
                              .onClick = [type] {
                                // This type has a module of its own, so its icon does not lead to
                                // the activity window.
                                if (type == ActivityIconType::RECHARGE_CRAZY)
                                  openModule(ModuleType::RECHARGE_CRAZY);
                                else
                                  openWindow({.activityType = type});
                              }}});
    // Runs for each activity of the group, not just the first, and after the icon was asked for,
    // so the prompts have an icon to belong to. The recharge-back group passes here too.
    for (const ActivityPtr& activity : activities) activityCache().updatePrompt(*activity);
  }
}

void ActivityController::showRechargeBack() {
  const std::string icon = ActivityIconType::RECHARGE_BACK;
  dispatchEvent(ACTIVITY_ICON_ADD, {.iconType = icon, .data = {.textIcon = icon, .onClick = [] {
                                                                 openModule(ModuleType::RECHARGE_BACK);
                                                               }}});
  // Goes through the forward in `listenToPages` to `getActiveInfo`. As it stands above the guard,
  // each refresh that gets here asks for the progress again.
  dispatchEvent(ACTIVITY_MSG_RES, {.activeCode = EActiveTypeReChargeBack});
  // `exchange` returns the old flag: false the first time, so the prompt and the countdown are set
  // up, and true from then on, which ends the method here until `reset`.
  if (std::exchange(isCircle_, true)) return;
  dispatchEvent(
      PUBLIC_ADD_PROMPT,
      {.promptType = MainUICache::getActivityPromptType(icon), .promptKey = icon, .isCircle = true});
  dispatchEvent(ACTIVITY_ICON_COUNT_DOWN,
                {.iconType = icon, .timeTotal = static_cast<double>(secondsToMidnight()), .format = [] {
                   // The total is fixed when the countdown starts, but the text is worked out from
                   // the server's clock at each call. The seconds are turned into milliseconds for
                   // `formatTime`: 3600 become 3600000, shown as 01:00:00.
                   return CountDownUtil::formatTime(secondsToMidnight() * 1000, "hh:mm:ss");
                 }});
}

void ActivityController::remindOfRebate() {
  // Looked up when the timer fires rather than passed in, since the list may have changed in the
  // meantime.
  const ActivityPtr activity = activityCache().getActivityByCode(EActoveTypeDailyChargeRebate);
  if (!activity || !AlertManager::shouldTodayAlert(AlertType::ACTIVITY_DAILYCHARGEREBATE)) return;
  // The flag is set locally, without word from the server, to make the prompt appear. Marking the
  // day as done comes last, so a day on which the activity is missing is not used up and a later
  // refresh can still remind.
  activityCache().setProgress(activity->id, "hrc_get", 1);
  activityCache().addPromptTipByItem(*activity);
  AlertManager::setTodayNoAlert(AlertType::ACTIVITY_DAILYCHARGEREBATE);
}
