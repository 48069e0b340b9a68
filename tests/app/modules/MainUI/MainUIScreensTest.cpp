/*
 * Photographs the whole main interface at two window heights and checks that its parts do not
 * cover each other. The fixture's constructor sets the window size and enters the game, so each
 * test starts from a fresh interface. The tests then bring up parts through events, cached state,
 * server messages and taps, and take a picture of each state. Where no expectation follows, the
 * picture is the only result.
 */
#include "GameTest.h"
#include "ScreenCheck.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/queries/MainUIQueries.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "engine/files/KeyValueStore.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "schema/binary/common.h"
#include "schema/remote/gamepublic.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;

namespace {

class MainUIScreens : public GameTest, public testing::WithParamInterface<int> {
 protected:
  MainUIScreens() {
    // The size has to be set before entering, so that the interface is laid out for this height.
    pv::setWinSize({750, static_cast<double>(GetParam())});
    enterGame(demoRole());
    wait(2);
  }
  /// As from the test window.
  void openRows(std::initializer_list<const char*> captions) {
    // A caption has to match that of a registered row exactly, as the row found is opened at once.
    for (const char* caption : captions)
      std::ranges::find(Features::all().testRows, caption, &Features::TestRow::caption)->open();
    wait(1.5);
  }
  /// Those that can be seen must not touch each other.
  void expectApart(const std::vector<std::string>& names) {
    // Each new place is compared with the ones before it, so a pair is checked once. Names not on
    // screen are skipped, which lets one list serve many states.
    std::vector<std::pair<std::string, pv::Rect>> places;
    for (const std::string& name : names) {
      if (!has(name)) continue;
      const pv::Rect place = find(name)->screenRect();
      for (const auto& [other, taken] : places) {
        const pv::Rect both = place.intersection(taken);
        // Touching edges are allowed: neighbours that share a border have an intersection of zero
        // width or height.
        EXPECT_FALSE(both.width > 0 && both.height > 0) << name << " lies on " << other;
      }
      places.emplace_back(name, place);
    }
  }
  void shoot(const std::string& name) {
    wait(0.3);
    // The height in the name keeps the two runs apart, as in village_1334 and village_1624.
    GameTest::shoot("main_ui/" + name + "_" + std::to_string(GetParam()));
  }
};

}  // namespace

TEST_P(MainUIScreens, AtRestAndWithEverythingOpen) {
  shoot("village");
  for (const char* invitation : {TipIconType::FLOWER, TipIconType::MEDITATE})
    dispatchEvent(TIP_ICON_ADD, {.iconType = invitation});

  Cache::autoFightCache().setHangUpInfo({.expValue = 1200});
  MainUI::shown()->setExpText();
  MainUI::shown()->setHnagShow();
  MainUI::shown()->setNewItemSign(true);
  server().push(Protos::ServerActorPropertyChange{{{static_cast<int>(Define::PropertyIndex::P_HP), 1}}});
  server().push(Protos::ServerChangeGather{1, 3});
  dispatchEvent(SHOW_JOYSTICK, {true});
  dispatchEvent(SHOW_ADDFRIEND, {true});
  dispatchEvent(PUNISH_ENTER_UPDATE_EVENT, {true});
  tap("btn_pake_activity");
  tap("btn_pack");
  wait(0.6);
  shoot("open");
  EXPECT_LE(find("main_activity_bg")->screenRect().right(), pv::winSize().width);
  // An empty answer means that nothing lies over the button.
  EXPECT_EQ(pv::ScreenCheck::obstacle(*find("btn_add_friend")), "");

  dispatchEvent(SHOW_ADDFRIEND, {false});
  dispatchEvent(SHOW_CHATFRIEND, {true});
  tap("btn_pack");
  tap("chat_expand");
  tap("btn_pack");
  tap("btn_voice");
  wait(0.6);
  shoot("channels");
}

TEST_P(MainUIScreens, NothingAboveTheChatCoversAnother) {
  using namespace TipIconType;
  const std::vector<std::string> parts = {
      "chat_lines",     "btn_hang",      "main_hang_btn",    "speed_btn", "houseBtn",
      "btn_dazuo",      FLOWER,          MEDITATE,           FRIEND,      EMAIL,
      "joystick",       "meditatePanel", "collect_progress", "cruise",    "btn_add_friend",
      "guildPartyPanel"};
  // Has to be set before SHOW_JOYSTICK, which goes by this setting when it carries no value.
  pv::KeyValueStore::setBool("boolNumm", true);  // the joystick
  MainUI::shown()->setHnagShow();
  server().push(Protos::ServerActorPropertyChange{{{static_cast<int>(Define::PropertyIndex::P_HP), 1}}});
  for (const char* notice : {FLOWER, MEDITATE, FRIEND, EMAIL}) dispatchEvent(TIP_ICON_ADD, {notice});
  dispatchEvent(SHOW_JOYSTICK);
  wait(1.2);
  shoot("notices");
  expectApart(parts);

  dispatchEvent(MEDITATE_PANEL_VISIBLE_EVENT, {true});
  dispatchEvent(GUILD_PARTY_MAIN_UI_PANEL_SHOW, {true});
  server().push(Protos::ServerChangeGather{1, 30});
  ModuleManager::open(ModuleType::DATE, {.isResident = true});
  dispatchEvent(SHOW_ADDFRIEND, {true});
  shoot("panels");
  expectApart(parts);

  // Whoever rides in a carriage neither meditates nor sits at a feast.
  dispatchEvent(MEDITATE_PANEL_VISIBLE_EVENT, {false});
  dispatchEvent(GUILD_PARTY_MAIN_UI_PANEL_SHOW, {false});
  tap("chat_expand");
  wait(1);
  shoot("ride_expanded");
  expectApart(parts);
  // The chat is folded and the ride closed before the other two panels return, so that the next
  // pictures show them without the ride.
  tap("chat_expand");
  ModuleManager::close(ModuleType::DATE);
  dispatchEvent(MEDITATE_PANEL_VISIBLE_EVENT, {true});
  dispatchEvent(GUILD_PARTY_MAIN_UI_PANEL_SHOW, {true});
  wait(1);
  tap("chat_expand");
  wait(1);
  shoot("expanded");
  expectApart(parts);
  tap("chat_expand");
  tap("btn_chat_img");
  shoot("emotes");
  expectApart(parts);
}

TEST_P(MainUIScreens, InEachMode) {
  MainUICache& cache = Cache::mainUICache();
  cache.setCurMode(MainUIModes::TASK_DIALOG);
  shoot("dialog");
  cache.setCurMode(MainUIModes::QIYU_FUBEN);
  dispatchEvent(MAIN_UI_SHOW_EXITCOPY, {4});
  dispatchEvent(MAIN_UPATE_FUBEN_PROGRESS, {"击败旧磨坊里的山贼", 3, 3, true});
  shoot("dungeon");
  cache.setCurMode(MainUIModes::TRUN_COMBAT);
  // The finger goes down inside the button and is not lifted, so the picture shows the button
  // while it is held.
  pv::TouchDispatch::down(0, find("btn_voice")->convertToWorldSpace({38, 38}));
  wait();
  shoot("combat");
}

TEST_P(MainUIScreens, WithItsSlotsFilled) {
  openRows({"首领头像", "攻击者", "宠物与礼包", "提醒图标", "战斗模式", "地图按钮", "消息图标", "打坐条"});
  shoot("slots");
}

TEST_P(MainUIScreens, WithTheOtherComponentsAndUnderTheSettings) {
  openRows({"熔岩首领", "活动图标", "寻路提示", "宴会气氛", "导航栏"});
  shoot("more_slots");
  // The rows opened before are not closed, so the settings come up on top of them.
  openRows({"设置"});
  shoot("settings");
}

// The printed height becomes the end of the test's name, as in InEachMode/1334.
INSTANTIATE_TEST_SUITE_P(Height, MainUIScreens, testing::Values(1334, 1624),
                         testing::PrintToStringParamName());
