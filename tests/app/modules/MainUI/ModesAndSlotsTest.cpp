// The modes, and what the main interface does with components in its slots and with taps on their icons.
#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/queries/MainUIQueries.h"
#include "app/gamedefine/client/ActivityIconType.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/Date/DateCache.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIModule.h"
#include "app/modules/MainUI/MultiModeContainer.h"
#include "app/modules/MainUI/SkillBtnEvents.h"
#include "app/modules/MainUI/SpareWidgets.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/scene/Scene.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;
using Names = std::vector<std::string>;
using enum MainUIModes;

namespace {

using MainUIModeRules = GameTest;
using MainUISlotRules = GameTest;

// Records each mode it is told to enter, so a test can compare the whole sequence and notice a
// repeated call as well as a missing one.
struct Container : MultiModeContainer {
  std::vector<MainUIModes> modes;
  void setUp() override {}
  void onEnterMode(MainUIModes mode) override { modes.push_back(mode); }
};

// Writes every call down as a verb and the icon's type, so one comparison of the list checks which
// method an event reached and in what order. It creates no icons, and addIcon() returns null
// accordingly.
struct TipIcons : pv::Node, MainUISlots::ITipIconBox {
  Names calls;
  Ptr addIcon(const std::string& type, const std::any&) override {
    calls.push_back("add " + type);
    return nullptr;
  }
  void startBlinkIcon(const std::string& type, const std::any&) override { calls.push_back("blink " + type); }
  void stopBlinkIcon(const std::string& type) override { calls.push_back("rest " + type); }
  void removeIcon(const std::string& type) override { calls.push_back("remove " + type); }
  void roleLevelUpdate() override { calls.push_back("level"); }
};

}  // namespace

TEST_F(MainUIModeRules, ARefusedChangeIsSilent) {
  start();
  MainUICache& cache = Cache::mainUICache();
  cache.setCurMode(QUESTION);
  // The listener starts after the change to QUESTION, so anything it hears comes from the calls
  // below.
  Heard changes(MAIN_SCREEN_SWITCH_MODE);
  cache.setCurMode(QUESTION);
  // FUNCTION is not entered from QUESTION, and exitFuncMode() has no effect while another mode is
  // current. The lock that follows then stops gotoPrevMode() too, so the previous mode is still
  // NORMAL.
  cache.setCurMode(FUNCTION);
  cache.exitFuncMode();
  cache.setModeModifyEnabled(false);
  cache.gotoPrevMode();
  EXPECT_TRUE(changes.empty());
  EXPECT_EQ(cache.getPrevMode(), NORMAL);

  cache.setModeModifyEnabled(true);
  // Going back exchanges the two modes: NORMAL becomes the current one and QUESTION the previous
  // one.
  cache.gotoPrevMode();
  EXPECT_EQ(changes.at(0).mode, NORMAL);
  EXPECT_EQ(cache.getPrevMode(), QUESTION);
}

TEST_F(MainUIModeRules, AContainerTakesTheModeWhenItEntersAndFinishesOnlyItsLastTransition) {
  start();
  const auto node = pv::make<Container>();
  // The mode changes while the node is off the scene, so it can learn of it only on entering. The
  // second entry finds SPA again and is not reported, which leaves SPA and NORMAL from three
  // entries.
  for (const MainUIModes mode : {SPA, SPA, NORMAL}) {
    node->removeFromParent(false);
    Cache::mainUICache().setCurMode(mode);
    pv::Scene::running()->addChild(node);
  }
  Cache::mainUICache().setCurMode(FUNCTION);
  EXPECT_EQ(node->modes, (std::vector{SPA, NORMAL}));

  Names finished;
  // The node already stands at the origin, so there is nothing to animate and the callback runs
  // although no time has passed.
  node->moveTo({}, {.onFinish = [&] { finished.push_back("at once"); }});
  node->moveTo({50, 0}, {.onFinish = [&] { finished.push_back("replaced"); }});
  node->fadeTo(0, {.onFinish = [&] { finished.push_back("stopped"); }});
  run(0.2);
  // Stopping cuts the fade short after 0.2, which is why the opacity is still above zero at the
  // end and why "stopped" is missing from the list.
  node->stopActions();
  node->moveTo({0, 80}, {.hideOnFinish = true, .onFinish = [&] { finished.push_back("last"); }});
  run(1.1);
  EXPECT_EQ(finished, (Names{"at once", "last"}));
  EXPECT_EQ(node->getPosition(), (pv::Point{0, 80}));
  EXPECT_GT(node->getOpacity(), 0);
  EXPECT_FALSE(node->isVisible());
}

TEST_F(MainUISlotRules, AProvidedComponentHearsItsEventsAndMakesRoomForThePanels) {
  enterGame();
  // An empty slot has no receiver for the event, and the dispatch has to pass without failing.
  MainUI::shown()->fill(MainUISlot::tipIconBox, nullptr);
  dispatchEvent(TIP_ICON_ADD, {"lost"});
  MainUI::shown()->fill(MainUISlot::tipIconBox, pv::make<TipIcons>());
  MainUISlots::provide<pv::Node>(MainUISlot::meditatePanel);
  MainUISlots::provide<pv::Node>(MainUISlot::taskHangupPanel);
  auto& box = dynamic_cast<TipIcons&>(*MainUI::shown()->getTipIconBox());
  // Forgets whatever the box was told while it was put in place, so the comparison below covers
  // just the four events.
  box.calls.clear();
  dispatchEvent(TIP_ICON_ADD, {"a"});
  // The leading flag selects the method: true starts the blinking and false ends it.
  dispatchEvent(TIP_ICON_BLINK, {true, "a"});
  dispatchEvent(TIP_ICON_BLINK, {false, "a"});
  dispatchEvent(TIP_ICON_HIDE, {"a"});
  EXPECT_EQ(box.calls, (Names{"add a", "blink a", "rest a", "remove a"}));
  dispatchEvent(PLAYER_LEVEL_UPDATED);
  EXPECT_EQ(box.calls.back(), "level");

  // The height without any panel is the reference for the rest of the test. Opening and closing
  // the meditation panel must not bring the box back down to it, because the hang-up panel still
  // needs the room.
  const double low = box.getPositionY();
  Cache::autoFightCache().setHangupType(HangupType::TASK);
  featureQueries<MainUIQueries>().isDailyTaskHangup.answer(true);
  dispatchEvent(TASK_TRACE_HANG_UP);
  dispatchEvent(MEDITATE_PANEL_VISIBLE_EVENT, {true});
  dispatchEvent(MEDITATE_PANEL_VISIBLE_EVENT, {false});
  EXPECT_GT(box.getPositionY(), low);

  const auto panel = MainUI::shown()->component(MainUISlot::taskHangupPanel);
  // Both components are hidden but stay in their slots, so restore() can show the same objects
  // again.
  MainUI::shown()->showOnlyPlayerAvatar();
  EXPECT_FALSE(box.isShown() || panel->isShown());
  EXPECT_TRUE(has("head_bg"));
  MainUI::shown()->restore();
  EXPECT_TRUE(box.isShown() && panel->isShown());

  // Once the query denies the daily task, the event takes the panel off the stage and the box
  // returns to exactly its first height.
  featureQueries<MainUIQueries>().isDailyTaskHangup.answer(false);
  dispatchEvent(TASK_DAILY_HANG_UP_CHANGE);
  EXPECT_FALSE(panel->isRunning());
  EXPECT_EQ(box.getPositionY(), low);
}

TEST_F(MainUISlotRules, TapsOnIconsLeadToTheirFeatures) {
  enterGame();
  HeardNames heard(CHAT_ICON_TAPPED, OPEN_TEAM_MODULE_EVENT, SHOW_COPY_ENTRANCE, TIP_ICON_HIDE,
                   GUILD_OPEN_BOSS_EVENT, BEACH_OPEN_ASK_EVENT, DATE_GET_INVITED_PARTNERS,
                   TASK_TRANSIT_ACTIVITY, PUBLIC_OPEN_MODULE);
  // Each row pairs the payload of a tap with the events it must cause, in order. A COPY icon
  // without a copy type causes none, while one with the elite type opens the entrance and then
  // removes the icon.
  const std::pair<TipIconTapped, Names> tips[] = {
      {{TipIconType::CHAT}, {"CHAT_ICON_TAPPED"}},
      {{TipIconType::TEAM}, {"OPEN_TEAM_MODULE_EVENT"}},
      {{TipIconType::COPY}, {}},
      {{TipIconType::COPY, Define::ECopyType::ECopyEliteCopy}, {"SHOW_COPY_ENTRANCE", "TIP_ICON_HIDE"}},
      {{TipIconType::GUILD_BOSS}, {"GUILD_OPEN_BOSS_EVENT", "TIP_ICON_HIDE"}},
      {{TipIconType::BEACH}, {"BEACH_OPEN_ASK_EVENT"}},
      {{TipIconType::FASHION}, {"TIP_ICON_HIDE"}},
      {{TipIconType::FLOWER}, {"DATE_GET_INVITED_PARTNERS"}},
  };
  // take() empties the record, so every row is judged by its own events.
  for (const auto& [tapped, events] : tips) {
    dispatchEvent(TIP_ICON_TAPPED, tapped);
    EXPECT_EQ(heard.take(), events) << tapped.iconType;
  }
  // During a cruise the same icon gives a notice instead of asking for the partners. The list
  // taken at the end would contain DATE_GET_INVITED_PARTNERS if the request still went out.
  Cache::dateCache().inCurise = true;
  dispatchEvent(TIP_ICON_TAPPED, {TipIconType::FLOWER});
  waitFor("正在同游，暂时不能查看邀请");

  // A tap without an icon type leads nowhere, so three taps leave two names.
  dispatchEvent(ACTIVITY_ICON_TAPPED);
  dispatchEvent(ACTIVITY_ICON_TAPPED, {ActivityIconType::DOUBLE_TRANSIT});
  dispatchEvent(ACTIVITY_ICON_TAPPED, {ActivityIconType::VIP_TAST});
  EXPECT_EQ(heard.take(), (Names{"TASK_TRANSIT_ACTIVITY", "PUBLIC_OPEN_MODULE"}));
}

TEST_F(MainUISlotRules, APotionButtonUsesAPotionOrOffersToBuySome) {
  constexpr int lifePotion = 30000301, manaPotion = 30000401;
  // The role owns a life potion but no mana potion: the first tap sends a request to use an item,
  // and the second offers two rows to buy.
  standin::give(role(), {standin::item(lifePotion)});
  enterGame();
  std::size_t offered = 0;
  featureQueries<MainUIQueries>().showQuickBuy = [&](const auto& rows) { offered += rows.size(); };
  Heard used(PLAYER_USE_ITEM_REQ);
  dispatchEvent(SKILL_BTN_TAPPED, {.type = SkillBtnTypes::ITEM, .itemCode = lifePotion});
  dispatchEvent(SKILL_BTN_TAPPED, {.type = SkillBtnTypes::ITEM, .itemCode = manaPotion});
  ASSERT_EQ(used.size(), 1u);
  // The request names the item by its uid, so the pack has to be searched to learn which potion it
  // was.
  EXPECT_EQ(Cache::packCache().backPackCache.getItemByUid(used[0].uid)->getCodeUnbind(), lifePotion);
  EXPECT_EQ(offered, 2u);
}

TEST_F(MainUISlotRules, TheSpareWidgetsWork) {
  enterGame();
  SpareWidgets::showSamples();
  step();
  EXPECT_TRUE(has("sepLine1[3]") && has("sepLine2[6]"));
  // The sparks are absent until the event reports a gain, so their later presence is due to the
  // event alone.
  EXPECT_FALSE(has("vip_sparks"));
  dispatchEvent(VIP_GAIN_UPDATE_EVENT, {true});
  EXPECT_TRUE(has("vip_sparks"));
  Heard opened(PUBLIC_OPEN_MODULE);
  tap("btn_vip");
  tap("bossWorld");
  EXPECT_EQ(opened.at(0).moduleType, ModuleType::VIP);
  EXPECT_EQ(opened.at(1).moduleType, ModuleType::ACTIVITY) << "the page of the bosses";
  EXPECT_NE(MainUIModule::createBiaoQing(7), nullptr);
}
