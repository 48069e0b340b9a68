/*
 * Drives single components of the main interface with events and taps, then checks which named
 * nodes appear and what the callbacks received. The suite names are aliases of SlotTest, so the
 * tests share its helpers for raising a level and filling a slot. Most enter the game, put a
 * component into its slot, dispatch events to it and let time run. The lengths of those runs are
 * tuned to the animations and pauses between the checks.
 */
#include "SlotTest.h"
#include "app/gamebase/pvui/basic/ProgressBar.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/InfoTip/InfoTipEvents.h"
#include "app/modules/InfoTip/InfoTipIcon.h"
#include "app/modules/MainUI/Components/ExpEffectView.h"
#include "app/modules/MainUI/Components/HangupPanel.h"
#include "app/modules/MainUI/Components/MeditatePanel.h"
#include "app/modules/MainUI/Components/NodeStack.h"
#include "app/modules/MainUI/Components/TaskHangupPanel.h"
#include "app/modules/MainUI/Components/TipIconBox.h"
#include "app/modules/MainUI/Components/Wifi.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/Meditate/MeditateUtil.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"

using namespace EventType;
using HudNotices = SlotTest;
using SidePanels = SlotTest;
using SidePanelScreens = SlotTest;

// Six icons fit. Indices 1 to 6 take the places, the second 1 is dropped as a repeat, and 7 waits
// until a tap frees a place.
TEST_F(HudNotices, SixTipIconsAreShownAndTheRestWait) {
  enterGame();
  fill<TipIconBox>(MainUISlot::tipIconBox, TipIconBox::Direction::leftToRight);
  const auto name = [](int index) { return "icon_tip_star#" + std::to_string(index); };
  int taps = 0;
  const auto data = [&](int index) {
    return TipIconData{.onClick = [&] { ++taps; }, .autoRemove = true, .index = index};
  };
  for (const int index : {1, 2, 3, 4, 5, 6, 1}) dispatchEvent(TIP_ICON_ADD, {TipIconType::STAR, data(index)});
  // No add event is sent for 7: the blink request alone has to queue it, together with its data.
  dispatchEvent(TIP_ICON_BLINK, {.blink = true, .iconType = TipIconType::STAR, .data = data(7)});
  run(1.1);
  EXPECT_FALSE(has(name(7)));

  Heard tapped(TIP_ICON_TAPPED);
  tap(name(1));
  run(1.25);
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(tapped.at(0).iconType, name(1));
  // With 1 gone the row closes up: 2 stands at 0 and 7 takes the sixth place, 5 * 67 = 335.
  EXPECT_EQ(find(name(2))->getPositionX(), 0);
  EXPECT_EQ(find(name(7))->getPositionX(), 5 * 67);
  EXPECT_LT(find(name(7))->getOpacity(), 255);
  dispatchEvent(TIP_ICON_BLINK, {.blink = false, .iconType = name(7)});
  tap(name(2));
  run(1.25);
  EXPECT_EQ(find(name(7))->getOpacity(), 255);
  EXPECT_FALSE(has(name(1)));  // its repeated request has not queued
}

TEST_F(HudNotices, TheRedPacketIconWaitsForItsLevelAndTheClockTicks) {
  enterAtLevel(24);
  fill<TipIconBox>(MainUISlot::tipIconBox);
  fill<Wifi>(MainUISlot::wifi);
  dispatchEvent(TIP_ICON_ADD, {TipIconType::RED_MONEY});
  EXPECT_FALSE(has(TipIconType::RED_MONEY));
  // No second add event follows, so the request refused at 24 must have been kept until 25.
  raiseTo(25);
  EXPECT_TRUE(has(TipIconType::RED_MONEY));
  waitFor("wifi/" + Cache::serverTimeCache().getServerTimeFormat("hh:mm:") + "05", 6);
}

TEST_F(HudNotices, InfoTipsAreCountedListedAndUsedUp) {
  enterAtLevel(4);
  fill<InfoTipIcon>(MainUISlot::infoTipIcon);
  int taps = 0;
  dispatchEvent(TIP_INFO_ADD, {.key = "a", .name = "旧信"});
  // The same key replaces the first entry, so the count below is 2, not 3, and the list shows the
  // newer name.
  dispatchEvent(TIP_INFO_ADD, {.key = "a", .name = "新信", .onClick = [&] { ++taps; }});
  dispatchEvent(TIP_INFO_ADD, {.key = "b", .name = "常驻", .onClick = [&] { ++taps; }, .autoRemove = false});
  EXPECT_FALSE(has("infoTipIcon"));
  raiseTo(5);
  EXPECT_TRUE(has("infoTipIcon/2"));
  dispatchEvent(TIP_INFO_VISIBLE, {.shown = false});
  EXPECT_FALSE(has("infoTipIcon"));
  dispatchEvent(TIP_INFO_VISIBLE, {.shown = true});
  for (const bool isOpen : {true, false}) {
    tap("infoTipIcon");
    wait();
    EXPECT_EQ(has("新信"), isOpen);
  }

  ModuleManager::open(ModuleType::INFO_TIP);
  wait();
  tap("常驻");
  // This entry is marked to outlast its tap, so an event takes it away. Tapping the other one then
  // empties the list, which closes the window and leaves no icon to show again.
  dispatchEvent(TIP_INFO_REMOVE, {"b"});
  wait(1);
  tap("新信");
  EXPECT_EQ(taps, 2);
  EXPECT_FALSE(ModuleManager::isOpened(ModuleType::INFO_TIP));
  dispatchEvent(TIP_INFO_VISIBLE, {.shown = true});
  EXPECT_FALSE(has("infoTipIcon"));
}

// The expected course: 8 overtakes 1, 2 fails its recheck, 3 and 5 are removed by key and 6 is
// dismissed, which leaves 8, 1, 4 and 7 as accepted.
TEST_F(HudNotices, GetTipsTakeTurns) {
  enterGame();
  fill<NodeStack>(MainUISlot::nodeStack);
  std::vector<std::int64_t> accepted;
  // The power is both the key and the value recorded on a click, so the accepted list tells which
  // tips were taken and in what order.
  const auto offer = [&](int power, int group = 100, bool isStillWanted = true) {
    dispatchEvent(
        PUBLIC_SHOW_NODE_TIP,
        {.key = std::to_string(power),
         .id = group,
         .recheck = [isStillWanted](const ItemData&) { return isStillWanted; },
         .creatorParams = {.itemData = ItemData(21001, 1),
                           .power = power,
                           .onClick = [&](const GetTipParams& tip) { accepted.push_back(*tip.power); }}});
  };
  // The run bridges the pause between two tips, when there is no button to tap.
  const auto accept = [&] {
    run(0.15);
    tap("getTip/立即装备");
  };
  offer(1);
  offer(1);
  offer(2, 100, /*isStillWanted=*/false);
  for (const int power : {3, 4, 5, 6, 7}) offer(power);
  run(1);
  EXPECT_TRUE(has("getTip/circle"));
  offer(8, 50);  // goes first, and the open panel returns after it
  accept();
  accept();
  EXPECT_FALSE(has("getTip"));
  dispatchEvent(PUBLIC_REMOVE_NODE_TIP, {"3"});  // in the pause before it
  accept();
  run(0.15);
  dispatchEvent(PUBLIC_REMOVE_NODE_TIP, {"5"});  // while it is shown
  run(0.55);
  tap(pv::Point{100, 600});  // beside 6
  accept();
  run(0.15);
  EXPECT_EQ(accepted, (std::vector<std::int64_t>{8, 1, 4, 7}));
  EXPECT_FALSE(has("getTip"));

  // The slot is emptied with two tips outstanding, and the run gives anything still scheduled its
  // chance to fire. Getting through it is the check.
  offer(9);
  offer(10);
  MainUI::shown()->fill(MainUISlot::nodeStack, nullptr);
  run(0.15);
}

TEST_F(HudNotices, TheExperienceLightRunsToTheNewFill) {
  enterGame();
  std::vector<double> reached;
  const auto gain = [&](const char* codeName, double from, double to) {
    return ExpEffectView::show({.codeName = codeName,
                                .referPos = {50, 10},
                                .width = 600,
                                .oldPercent = from,
                                .newPercent = to,
                                .onPosChange = [&](double share) { reached.push_back(share); }});
  };
  // With no light running this code is refused. The zazen code starts one, and while it runs the
  // other gain is let in and moves the goal from 0.5 to 0.6.
  EXPECT_FALSE(gain("other", 0.2, 0.6));
  EXPECT_TRUE(gain("EUpdateCodeZazen", 0.2, 0.5));
  run(1);
  EXPECT_TRUE(gain("other", 0.5, 0.6));
  EXPECT_FALSE(has("burst"));
  waitUntil([&] { return !has("expEffect"); }, 3);
  EXPECT_TRUE(std::ranges::is_sorted(reached));
  EXPECT_DOUBLE_EQ(reached.front(), 0.2);
  EXPECT_DOUBLE_EQ(reached.back(), 0.6);

  // A fill below the old one means a level was gained: the light first runs to the end of the bar
  // and reports the new fill last.
  for (const double newFill : {0.0, 0.3}) {  // after a new level
    reached.clear();
    gain("EUpdateCodeZazen", 0.6, newFill);
    waitUntil([&] { return !has("expEffect"); }, 4);
    EXPECT_GT(std::ranges::max(reached), 0.99);
    EXPECT_DOUBLE_EQ(reached.back(), newFill);
  }
}

TEST_F(SidePanelScreens, AMeditationCountsItsTimeAndExperience) {
  using Update = MeditatePanelUpdateEvent;
  enterGame();
  dispatchEvent(MEDITATE_PANEL_VISIBLE_EVENT, {.visible = true});
  EXPECT_TRUE(has("双修") && has("贵宾1级可加成20%"));
  // The 350 told at the end is this 50 plus the 300 gained under the zazen code; the 7 under the
  // other code must stay out.
  dispatchEvent(MEDITATE_PANEL_UPDATE_EVENT, {.reason = Update::EExpAddUpdate, .exp = 50});
  dispatchEvent(PLAYER_EXP_ADD_UPDATED, {.gain = 300, .codeName = "EUpdateCodeZazen"});
  dispatchEvent(PLAYER_EXP_ADD_UPDATED, {.gain = 7, .codeName = "EUpdateCodeBagMove"});
  const auto tab = MeditatePanel::createTabBarDisplay(140, 44);
  tab->setPosition(375, 600);
  MainUI::shown()->fill(MainUISlot::wifi, tab);
  dispatchEvent(MEDITATE_PANEL_UPDATE_EVENT,
                {.reason = Update::EStateUpdate,
                 .state = {.meditateState = MeditateConfig::EMeditateState::EVipUnion,
                           .name = "六个字的名字",
                           .vipLevel = 3,
                           .vipAdd = 30}});
  // Stops just past the fifth second, so that 00:05 does not hang on the edge of a tick.
  run(5.1);
  EXPECT_FALSE(has("双修"));
  EXPECT_TRUE(has("meditatePanel/00:05"));
  EXPECT_TRUE(has("双人打坐中.."));
  shoot("slots/paired_meditation");
  dispatchEvent(MEDITATE_END_EXP_TIP_EVENT);
  waitFor("本次打坐共获得350经验");

  // The hour appears from 3600 on, and 25 hours read as 2 days because a begun day counts.
  for (const auto& [seconds, text] : {std::pair{3599, "59:59"}, {3600, "01:00:00"}, {25 * 3600, "2天"}})
    EXPECT_EQ(MeditateUtil::secondsConvert(seconds), text);
}

TEST_F(SidePanels, ThePartyBarHasASegmentForEachLevel) {
  enterGame();
  dispatchEvent(GUILD_PARTY_MAIN_UI_PANEL_SHOW, {.shown = true});
  // A level takes 100 on the bar whatever degree it needs: 450 is half way through the segment
  // after level 2, so 2 * 100 + 50 = 250. From 1500 on the bar stays at 500 and the raise button
  // is gone.
  const std::tuple<int, const char*, double> cases[] = {
      {0, "Lv.0", 0}, {300, "Lv.2", 200}, {450, "Lv.2", 250}, {1500, "Lv.5", 500}, {9000, "Lv.5", 500}};
  for (const auto& [degree, level, value] : cases) {
    SCOPED_TRACE(degree);
    queries().getPartyDegree.answer(degree);
    dispatchEvent(GUILD_PARTY_ENV_UPDATE);
    EXPECT_TRUE(has(std::string("marker/") + level));
    EXPECT_EQ(find<PVUI::ProgressBar>("guildPartyPanel/bar")->getValue(), value);
    EXPECT_EQ(has("raise"), degree < 1500);
  }
}

TEST_F(SidePanels, TheHangupPanelsAnimateAndClose) {
  enterGame();
  fill<TaskHangupPanel>(MainUISlot::taskHangupPanel);
  // The dots change with time: not yet three at 1.6 s, three at 2.1 s.
  run(1.6);
  EXPECT_TRUE(has("taskHangupPanel/日常任务挂机中"));
  EXPECT_FALSE(has("taskHangupPanel/..."));
  run(0.5);
  EXPECT_TRUE(has("taskHangupPanel/..."));

  fill<HangupPanel>(MainUISlot::hangupGainPanel, MainUI::HangupScreen::offline);
  tap("close_btn");
  EXPECT_FALSE(MainUI::shown()->component(MainUISlot::hangupGainPanel));
}
