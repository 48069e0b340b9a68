/*
 * Tests the buttons that lead from the main view to the features: the fight mode, the navigation
 * bar, the icons beside the small map, the gift row and the activity icons. Level, quests, guides
 * and settings decide which are shown, so the tests raise the role step by step and look again.
 * Prompts go through the shared prompt cache, which is read directly. Some components gather
 * events or check again on a timer, so a run of about a second often stands between a change and
 * its check.
 */
#include "SlotTest.h"
#include "app/gamebase/queries/EntranceQueries.h"
#include "app/gamebase/queries/MainUIQueries.h"
#include "app/gamedefine/client/FunctionIconType.h"
#include "app/globalvar/Settings.h"
#include "app/managers/FileCacheManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/GameGuide/GuideCache.h"
#include "app/modules/MainUI/Components/ActivityAlertRecord.h"
#include "app/modules/MainUI/Components/ActivityIcon.h"
#include "app/modules/MainUI/Components/GiftBag.h"
#include "app/modules/MainUI/Components/ModeSwitcher.h"
#include "app/modules/MainUI/Components/Navbar.h"
#include "app/modules/MainUI/Components/SmallMapBtnBox.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/MainUI/SlotArea.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "rules/scene/Stage.h"
#include "schema/remote/operation.h"

using namespace EventType;
namespace Icon = FunctionIconType;

namespace {

class FeatureButtons : public SlotTest {
 protected:
  void goTo(int sceneId) {
    standin::moveToScene(role(), sceneId, {20, 20});
    // Gives the loading view time to appear; without this the wait below could end before the
    // loading has begun.
    wait(1);
    waitUntil([&] { return !has("scene_loading"); });
  }
  void skipTo(int hour) {
    // Always goes forward, to five seconds past the hour. From 11:00:05 to 12 it is (43200 + 86400
    // + 5 - 39605) % 86400 = 3600 seconds. An hour that has passed today is reached tomorrow,
    // since the added day keeps the difference positive.
    skipTime(static_cast<double>((hour * 3600 + 86400 + 5 - Cache::serverTimeCache().todayTime()) % 86400));
  }
  /// The module that a tap on that node asks for.
  std::optional<ModuleType> opens(std::string_view path) {
    // Listens only during this one tap, so earlier requests are not counted.
    Heard opened(PUBLIC_OPEN_MODULE);
    tap(path);
    return opened.empty() ? std::nullopt : std::optional(opened.front().moduleType);
  }
};
using FeatureButtonScreens = FeatureButtons;

constexpr const char* TEAM_MODE = "队伍：可攻击队伍以外的玩家";

}  // namespace

TEST_F(FeatureButtonScreens, TheChosenFightModeOutlastsARestart) {
  enterAtLevel(20);
  goTo(1100001);
  fill<ModeSwitcher>(MainUISlot::modeSwitcher);
  // The same button opens the menu and closes it again; the last round leaves it open for the
  // choice.
  for (const bool isOpen : {true, false, true}) {
    tap("modeSwitcher");
    wait();
    EXPECT_EQ(has(TEAM_MODE), isOpen);
  }
  shoot("slots/fight_modes");
  tap(TEAM_MODE);
  waitFor("已切换为队伍模式");
  EXPECT_EQ(Cache::playerCache().getFightMode(), 2);

  // A fresh start of the client, so the mode must come from what was kept outside it.
  start();
  enterGame();
  wait();
  EXPECT_EQ(Cache::playerCache().getFightMode(), 2);

  using Proto::Game::IOperationProxy;
  // The same role joins from elsewhere and changes its mode. The first client learns of it when it
  // reconnects.
  join(role()).call(IOperationProxy::setMode{.mode = Proto::Public::EPlayerFightMode::EPlayerFightModePeace});
  press("快速重连", 2);
  EXPECT_EQ(Cache::playerCache().getFightMode(), 0) << "it was chosen elsewhere";
}

TEST_F(FeatureButtons, TheFightModeMenuSaysWhyItStaysClosed) {
  // Level 19 is too low from beginning to end. The other two tips still come first, so the map is
  // checked before the hour and the hour before the level.
  enterAtLevel(19);
  fill<ModeSwitcher>(MainUISlot::modeSwitcher);
  const auto expectRefusal = [&](const char* tip) {
    tap("modeSwitcher");
    waitFor(tip);
    EXPECT_FALSE(has(TEAM_MODE));
  };
  expectRefusal("当前地图禁止争斗");
  goTo(1106001);
  skipTo(7);
  expectRefusal("零点到八点是保护时间，不能切换模式");
  // The protection ends with the start of the eighth hour, so five seconds later only the level is
  // in the way.
  skipTo(8);
  expectRefusal("等级不足，不能切换模式");
}

TEST_F(FeatureButtons, TheNavigationBarGrowsWithThePlayer) {
  enterAtLevel(3);
  Cache::mainUICache().setCurMode(MainUIModes::FUNCTION);
  fill<Navbar>(MainUISlot::navbar);
  dispatchEvent(GUIDE_DATA_RECEIVED);
  wait(1.1);
  const auto x = [&](const char* icon) { return find(icon)->getPositionX(); };
  const double pitch = x(Icon::FRIEND) - x(Icon::ROLE);
  // The pitch is 64 - 30 / 9, about 60.67. With the first icon at 32, the second stands near 92.67
  // and the third near 153.33.
  EXPECT_NEAR(pitch, 64 - 30.0 / 9, 0.01);
  EXPECT_NEAR(x(Icon::ASSIST), 32 + 2 * pitch, 0.01);

  // The guide adds the guild between them; its prompt counts once it is seen.
  dispatchEvent(GUIDE_ADD_NAVBAR_MODULE, {"guild"});
  dispatchEvent(PUBLIC_ADD_PROMPT, {.promptType = "guild", .promptKey = "1", .isDot = true});
  wait(1.1);
  EXPECT_FALSE(has(Icon::GUILD) || Cache::mainUICache().isNavbarWarning());
  // The friends have already moved to the third place, though the guild's icon is still hidden;
  // its place is kept free.
  EXPECT_NEAR(x(Icon::FRIEND), 32 + 2 * pitch, 0.01);
  MainUI::shown()->getNavbar()->showUnVisibleIcon();
  EXPECT_NEAR(x(Icon::GUILD), 32 + pitch, 0.01);

  raiseTo(8);
  EXPECT_FALSE(has(Icon::FORGE));  // not before the first main quest
  finishFirstQuest();
  raiseTo(30);
  wait(1.1);
  EXPECT_TRUE(Cache::mainUICache().isNavbarWarning());
  EXPECT_EQ(opens(Icon::FORGE), ModuleType::EQUIPMENT);
  // Level 30 alone does not bring the shop; its guide must be finished too.
  for (const bool isGuided : {false, true}) {
    if (isGuided) Cache::guideCache().finished = {30};  // the shop's guide
    MainUI::shown()->getNavbar()->showIconByLevel();
    EXPECT_EQ(has(Icon::MYSTERY_SHOP), isGuided);
  }
  for (const bool isOpen : {true, false}) {
    tap(Icon::ASSIST);
    wait();
    EXPECT_EQ(has("train"), isOpen);
  }
}

TEST_F(FeatureButtons, TheButtonsBesideTheSmallMapMergeTheirPrompts) {
  enterAtLevel(2);
  const auto box = fill<SmallMapBtnBox>(MainUISlot::smallMapBtnBox);
  box->showIconByType(ModuleType::WAR);
  EXPECT_EQ(find(Icon::WAR)->getPositionX(), -96);
  raiseTo(15);
  // One more button has come in, which pushes this one 64 further to the left.
  EXPECT_EQ(find(Icon::WAR)->getPositionX(), -160);

  const auto& prompts = Cache::promptCache();
  int checks = 0;
  // Counts how often it is asked and says yes each time, so a reward is there in both rounds.
  featureQueries<EntranceQueries>().isAnyWelfareRewardCanGet = [&] { return ++checks > 0; };
  featureQueries<EntranceQueries>().isActivityTypeCanGet.answer(false);  // no gift for a login
  for (const bool isCircle : {false, true}) {
    queries().anyRechargeBackRewardCanGet.answer(isCircle);
    // Three events in a row are gathered into one check, which makes 2 checks for the two rounds.
    // The circle takes the place of the dot when both have a reason.
    for (int i = 0; i < 3; ++i) dispatchEvent(WELFARE_IS_REWARD_CAN_GET_EX);
    run(0.6);
    EXPECT_EQ(prompts.isCirclePromptByKey("welfare_entrance"), isCircle);
    EXPECT_EQ(prompts.isDotPromptByKey("welfare_entrance"), !isCircle);
  }
  EXPECT_EQ(checks, 2);

  queries().isWarningMainUI.answer({.shown = true});
  dispatchEvent(DAILY_TARGET_UPDATE);
  EXPECT_TRUE(prompts.isDotPromptByKey("daily_target"));
  EXPECT_EQ(opens(Icon::DAILY), ModuleType::DAILY_TARGET);
  // Opening the feature takes its prompt away.
  EXPECT_FALSE(prompts.isPromptByKey("daily_target"));
  tap(Icon::WELFARE);
  waitFor("welfare_hall");

  dispatchEvent(ACTIVITY_ICON_HIDE_SHOW, {.shown = false});
  run(1.1);
  EXPECT_FALSE(has(Icon::WAR));
}

TEST_F(FeatureButtons, TheGiftRowOffersWhatLevelAndSettingsAllow) {
  enterAtLevel(5);
  Cache::activityCache().addActivity(
      {.id = 1, .showContent = R"({"template": 22, "iconName": "activity_webpay"})"});
  const auto row = fill<GiftBag>(MainUISlot::giftBag);
  EXPECT_EQ(row->getChildrenCount(), 1);
  Heard handedOn(ACTIVITY_ICON_ADD);
  raiseTo(20);
  run(1);
  EXPECT_EQ(row->getPositionX(), SlotArea::LEFT + 50);
  EXPECT_EQ(handedOn.back().iconType, Icon::SHOP_LIMIT);
  EXPECT_EQ(find(Icon::RETURN_PROFIT)->getPositionX(), 0);
  // The third place in the row: two steps of 86 and 20 more make 192.
  EXPECT_EQ(find(Icon::FIRST_RECHARE_GIFT)->getPosition(), (pv::Point{2 * 86 + 20, 7}));
  EXPECT_EQ(opens(Icon::WEBPAY), ModuleType::ACTIVITY);
  ModuleManager::close(ModuleType::ACTIVITY);
  wait();

  row->addVipIcon();
  row->showActiveEffect(/*isShow=*/true, Icon::VIP_EXP);
  dispatchEvent(GIFT_ITEM_TIP_SHOW, {.funcType = Icon::VIP_EXP, .shown = true});
  EXPECT_TRUE(has("vip_tast/effect") && has("vip_tast/dot"));
  // This icon opens no module, but the tap still ends its effect.
  EXPECT_EQ(opens(Icon::VIP_EXP), std::nullopt);
  EXPECT_FALSE(has("vip_tast/effect"));
  Cache::playerCache().getEntityInfo().vipLevel = 1;
  row->removeVipIcon();
  // With a vipLevel of 1 the update must not bring the removed icon back.
  row->roleLevelUpdate();
  EXPECT_FALSE(has(Icon::VIP_EXP));

  settings().CLOSE_TRADE = true;
  // The row is filled anew, so that it is built under the changed setting.
  fill<GiftBag>(MainUISlot::giftBag);
  EXPECT_FALSE(has(Icon::RETURN_PROFIT));
}

TEST_F(FeatureButtons, AnActivityIconIsActiveOnceAndCountsDown) {
  enterAtLevel(39);
  int taps = 0;
  const ActivityIconData data{.defaultIcon = "kaifu", .oneTimeActive = true, .onClick = [&] { ++taps; }};
  const auto show = [&] {
    const auto icon = fill<ActivityIcon>(MainUISlot::giftBag, Icon::GUILD_WAR, data);
    icon->setPosition(400, 700);
    return icon;
  };
  const auto isPrompted = [] {
    return Cache::promptCache().isCirclePromptByKey("activityactivity_guild_war");
  };
  show();
  EXPECT_TRUE(isPrompted() && has("timed"));
  tap(Icon::GUILD_WAR);
  EXPECT_FALSE(isPrompted() || has("timed"));

  // A new icon from the same data: that it was active once is remembered outside the icon.
  const auto icon = show();
  EXPECT_FALSE(isPrompted());
  HeardNames events(RES_DOWNLOAD_WIN_OPEN, ACTIVITY_ICON_COUNT_DOWN_FINISH);
  featureQueries<EntranceQueries>().getActivityInfoByType.answer({{.sourcePackage = 99}});
  tap(Icon::GUILD_WAR);
  // Only the first tap reached onClick. The second opened the download window instead, because the
  // activity names a sourcePackage.
  EXPECT_EQ(taps, 1);
  icon->startClock(90, "mm:ss");
  // Replaces the clock of 90 seconds. After 1.1 seconds 00:01 is left, and the end is announced
  // once, not once for each start.
  icon->startClock(2, "mm:ss");
  run(1.1);
  EXPECT_TRUE(has("00:01"));
  run(2);
  EXPECT_FALSE(has("00:00"));
  EXPECT_EQ(events.take(),
            (std::vector<std::string>{"RES_DOWNLOAD_WIN_OPEN", "ACTIVITY_ICON_COUNT_DOWN_FINISH"}));

  EXPECT_EQ(icon->_getActivityPriority(), 200);
  EXPECT_TRUE(ActivityIcon::isLevelLimit("kaifu"));
  EXPECT_FALSE(ActivityIcon::isLevelLimit(Icon::RED_MONEY));

  UpdateFun everySecond([&] { ++taps; });
  everySecond.onEnter();
  run(2);
  everySecond.onExit();
  run(2);
  // One tap from before and one call in each of the two seconds make 3; after onExit nothing is
  // added.
  EXPECT_EQ(taps, 3);
}

TEST_F(FeatureButtons, AnActivityAlertsOnceInEachWindowOfADay) {
  enterGame();
  // A stored record that cannot be read must count as none.
  FileCacheManager::setStringForKey("activity_iconfeast", "{damaged");
  // A new object for every question, so the answer has to come from what was stored and not from a
  // member.
  const auto feast = [] { return ActivityAlertRecord(412, "feast"); };
  skipTo(11);
  // Outside the windows the alert counts as already given, so nothing is shown at 11.
  EXPECT_TRUE(feast().hasAlertThisTime());
  // The second 12 lies on the next day, because skipTo() only goes forward; the alert of the day
  // before no longer counts.
  for (const int hour : {12, 18, 12}) {
    skipTo(hour);
    EXPECT_FALSE(feast().hasAlertThisTime()) << hour;
    feast().setAlertThisTime();
    EXPECT_TRUE(feast().hasAlertThisTime()) << hour;
  }
}
