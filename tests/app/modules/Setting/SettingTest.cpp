/*
 * Plays the settings through their windows and checks what reaches the server, the device's store
 * and the game. The cache holds two copies: native is what the player is editing, server is what
 * has been confirmed, and checkChanged() tells whether they differ. Saving sends the shielding
 * keys to the server, while sound settings such as silence stay on the device and need no request.
 * Several tests call start() and enter again to see which values come back, and others replace the
 * server's handler to see what a refusal leaves behind.
 */
#include "GameTest.h"
#include "Heard.h"
#include "Tampering.h"
#include "app/gamebase/pvui/basic/CheckBox.h"
#include "app/gamedefine/client/EventType.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/Joystick.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "app/modules/Setting/SettingEvents.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/KeyValueStore.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/operation.h"
#include "schema/remote/player.h"

using namespace Proto::Game;
using EventDispatcher::dispatchEvent;
using Save = IPlayerProxy::saveSysSetting;
using Shield = IOperationProxy::shieldPlayerEntity;

namespace {

class SettingTest : public GameTest {
 protected:
  static SettingCache& cache() { return Cache::settingCache(); }

  void openWindow() {
    ModuleManager::open(ModuleType::SETTING);
    wait();
  }
  void openMenu() {
    tapAndWait("btn_pack");
    wait();
    tapAndWait("pake_btn_7");
  }
  void tapAndWait(std::string_view path) {
    tap(path);
    wait();
  }
  // Drags from the middle of the slider to the given share of its width. A share outside 0 to 1
  // ends beyond the edge, which is how the tests reach the ends surely: -0.1 gives 0 and 1.1 gives
  // 100.
  void slide(std::string_view path, double share) {
    const auto slider = find(path);
    const pv::Size size = slider->getContentSize();
    drag(slider->convertToWorldSpace({size.width / 2, size.height / 2}),
         slider->convertToWorldSpace({size.width * share, size.height / 2}));
  }
  // Works on its own copy of the list, so taking the king out leaves the map cache as it was.
  static auto otherPlayers() {
    auto players = Cache::mapCache().getSpecifiedEntities(Define::EEntityType::enActor);
    std::erase(players, Cache::mapCache().getKing());
    return players;
  }
  void pushSettings(const std::string& text) {
    role().push(Proto::Command::EGateCommand::ECmdGateSysSetting, SSysSetting{.jsStr = text});
    wait();
  }
};
using SettingScreens = SettingTest;

TEST_F(SettingTest, ShieldingIsKeptByTheServerForOneRole) {
  standin::Role& first = role();
  enterGame();
  join("石头");
  openWindow();
  const auto stone = otherPlayers().at(0);
  ASSERT_FALSE(stone->getBodyShielded());
  tap("屏蔽翅膀");
  slide("players/slider", -0.1);
  EXPECT_TRUE(has("同屏人数：0"));
  tap("保存");
  waitFor("设置已保存");
  // Key 7 carries hideWing and key 8 showPlayerNum. Just the two changed values are sent, not the
  // whole record.
  EXPECT_EQ(server().last<Save>().jsStr, R"({"7":true,"8":0})");
  EXPECT_TRUE(stone->getBodyShielded());

  enterGame(newRole("芦花"));
  wait();
  // A second role on the same device must start from the defaults, or it would inherit the
  // shielding of the first.
  EXPECT_EQ(cache().server, SettingData());
  start();
  enterGame(first);
  wait();
  EXPECT_TRUE(cache().server.hideWing);
  // The values from the server must land in both copies. If native lagged behind, the window would
  // report a change that the player had not made.
  EXPECT_EQ(cache().checkChanged(), 0);
}

TEST_F(SettingTest, OnlyWhatTheServerConfirmedComesIntoForce) {
  enterGame();
  openWindow();
  tap("保存");
  waitFor("设置没有改动");

  int successes = 0;
  pv::Owner caller;
  Heard changes(EventType::MAP_SHIELD_SETTING_CHANGED);
  // Edits native directly and saves by event, without the window's button. The callback then has
  // to run once, and the change event has to name hideHalo alone, since nothing else differs.
  cache().native.hideHalo = true;
  dispatchEvent(EventType::SETTING_SAVE_SETTING_REQ, {caller.owned([&] { ++successes; })});
  wait();
  EXPECT_EQ(successes, 1);
  ASSERT_EQ(changes.size(), 1u);
  EXPECT_EQ(changes[0].keys, decltype(changes[0].keys){"hideHalo"});

  // From here on the server refuses to save. The wing stays unconfirmed in server but set in
  // native, and this difference is what makes closing ask.
  server().replace([](standin::Role&, const Save&) { standin::require(false, "不行"); });
  cache().native.hideWing = true;
  tapAndWait("保存");
  EXPECT_FALSE(cache().server.hideWing);
  tapAndWait("close");
  EXPECT_TRUE(has("设置已改动，是否保存？"));
}

TEST_F(SettingTest, WhatTheDeviceKeepsIsInForceThoughTheServerRefusesTheRest) {
  enterGame();
  openWindow();
  // One save now carries two kinds of values: the wing, which the server refuses, and the silence,
  // which the device stores by itself.
  server().replace([](standin::Role&, const Save&) { standin::require(false, "不行"); });
  tap("屏蔽翅膀");
  tap("基础");
  tap("静音");
  tapAndWait("保存");
  EXPECT_FALSE(cache().server.hideWing);
  tapAndWait("close");
  // Answering no drops the refused wing but must not bring the sound back, because the silence was
  // already saved.
  tapAndWait("no");
  EXPECT_TRUE(SoundManager::getIsSilence());
  start();
  EXPECT_TRUE(SoundManager::getIsSilence()) << "as before";
}

TEST_F(SettingTest, ClosingAsksAndUndoesTheSound) {
  enterGame();
  openWindow();
  tap("基础");
  tap("静音");
  slide("music/slider", 1.1);
  EXPECT_TRUE(has("音乐音量：100"));
  tapAndWait("close");
  // The path climbs from the yes button to the question's own close button. Closing the question
  // decides nothing: the window stays open and the volume being tried out stays at 100.
  tapAndWait("yes/../../close");
  EXPECT_EQ(SoundManager::getMusicVolume(), 100);
  tapAndWait("close");
  tapAndWait("no");
  EXPECT_FALSE(has("保存"));
  // Sound changes are heard before they are saved, so answering no has to put back both the
  // silence and the volume, here from 100 to 50.
  EXPECT_FALSE(SoundManager::getIsSilence());
  EXPECT_EQ(SoundManager::getMusicVolume(), 50);
  EXPECT_EQ(cache().checkChanged(), 0);

  openWindow();
  tap("基础");
  tap("静音");
  tapAndWait("close");
  tapAndWait("yes");
  EXPECT_FALSE(has("保存"));
  EXPECT_TRUE(cache().server.silence);
  // Silence is confirmed in the cache without a request, because it was the sole change and
  // belongs to the device.
  EXPECT_TRUE(server().received.all<Save>().empty());
}

TEST_F(SettingTest, AQuestionDoesNotOutliveItsWindow) {
  enterGame();
  openWindow();
  tap("屏蔽翅膀");
  tapAndWait("close");
  EXPECT_TRUE(has("设置已改动，是否保存？"));
  // The connection breaks while the question is open. After the reconnect the map is back, and the
  // question must be gone with the window it was about.
  server().drop();
  wait();
  tapAndWait("快速重连");
  EXPECT_TRUE(has("king"));
  EXPECT_FALSE(has("设置已改动，是否保存？"));
}

TEST_F(SettingTest, WhatTheDeviceKeepsSurvivesAKill) {
  // A kill leaves only what is in the files at that moment.
  const std::string folder = pv::EngineUtil::writableFolder();
  // SQLite may hold committed data in the write-ahead log until a checkpoint moves it into the
  // main file, so both files are searched. The search finds the key's text and says nothing about
  // its value.
  const auto isOnDisk = [&](std::string_view key) {
    return (pv::EngineUtil::read(folder + "store.db") + pv::EngineUtil::read(folder + "store.db-wal"))
               .find(key) != std::string::npos;
  };
  enterGame();
  openWindow();
  tap("基础");
  tap("静音");
  tapAndWait("保存");
  EXPECT_TRUE(isOnDisk("_silence"));
  tapAndWait("close");

  openMenu();
  tapAndWait("settingBtn1");
  // These sliders have no save button: the value must be on disk as soon as the drag is over.
  slide("Slider_1", 1.1);
  EXPECT_EQ(SoundManager::getMusicVolume(), 100);
  EXPECT_TRUE(isOnDisk("musicNum"));
  slide("Slider_2", -0.1);
  EXPECT_EQ(SoundManager::getSoundVolume(), 0);
  tap("btn2");
  EXPECT_TRUE(isOnDisk("boolNumm"));
  EXPECT_TRUE(MapDefines::Joystick::getInstance()->isShown());
  EXPECT_TRUE(has("btn2/btnImg"));
  EXPECT_FALSE(has("btn1/btnImg"));

  start();
  EXPECT_TRUE(SoundManager::getIsSilence());
  EXPECT_EQ(SoundManager::getMusicVolume(), 100);
  EXPECT_EQ(SoundManager::getSoundVolume(), 0);
}

TEST_F(SettingTest, OtherPlayersCanBeHidden) {
  enterGame();
  join("石头");
  openMenu();
  tapAndWait("settingBtn1");
  // The same button switches both ways, so the first tap hides the body and the second shows it
  // again.
  for (const bool isHidden : {true, false}) {
    tap("btn1");
    EXPECT_EQ(otherPlayers().at(0)->getBodyShielded(), isHidden);
    EXPECT_TRUE(has("石头")) << "names have a setting of their own";
  }
}

TEST_F(SettingTest, ValuesOfAWrongTypeOrRangeAreNotTaken) {
  // The bad values are put into the store before the game is entered. Text under a numeric key is
  // ignored, so the music volume remains 50, while the number 1000 is cut to the 100 expected
  // below.
  pv::KeyValueStore::setText(pv::Device::id() + "_silence", "yes");
  pv::KeyValueStore::setInteger(pv::Device::id() + "_soundVolume", 1000);
  pv::KeyValueStore::setText("musicNum", "loud");
  pv::KeyValueStore::setInteger("musicNumm", -7);
  enterGame();
  EXPECT_EQ(SoundManager::getMusicVolume(), 50);
  EXPECT_EQ(SoundManager::getSoundVolume(), 0);

  const SettingData expected{.soundVolume = 100, .hideWing = true, .showPlayerNum = 0, .autoDrugApply = 4};
  // The order of the texts matters. The first one sets the expected values: key 7 hides the wings
  // and -5 under key 8 becomes 0. The other three hold no usable settings and must leave those
  // values standing.
  for (const char* text :
       {R"({"7":true,"8":-5,"9":"yes","20":[2],"40":9999999999,"0":true})", "", "[]", "{"}) {
    // An unsaved edit is planted before each push. The comparison of native below shows that even
    // an unusable text puts it back to the confirmed values.
    cache().native.hideHalo = true;
    pushSettings(text);
    EXPECT_EQ(cache().server, expected) << text;
    EXPECT_EQ(cache().native, expected) << text;
  }
}

TEST_F(SettingTest, SelectAllAndAdvancedShielding) {
  enterGame();
  join("石头");
  openWindow();
  tap("全选");
  EXPECT_EQ(cache().native.changedShieldKeys({}).size(), 10u);
  // With one box cleared the button offers to select all again, and with all of them set it offers
  // to clear them. The two taps end where the test began, hence no change.
  tap("屏蔽足迹");
  tap("全选");
  tap("取消全选");
  EXPECT_EQ(cache().checkChanged(), 0);

  const char* advanced = "高级屏蔽（不显示其他玩家）";
  tapAndWait(advanced);
  tapAndWait("no");
  EXPECT_TRUE(server().received.all<Shield>().empty());
  tapAndWait(advanced);
  tapAndWait("yes");
  EXPECT_EQ(server().last<Shield>().shieldType, EShieldType::EShieldTypeAll);
  EXPECT_TRUE(cache().advanceShield);
  // Somebody who arrives while the shielding is on has to be hidden too. When it is switched off
  // both players appear, which gives the 2 below.
  join("阿芦");
  wait();
  EXPECT_EQ(otherPlayers().size(), 0u);
  tapAndWait(advanced);
  EXPECT_EQ(server().last<Shield>().shieldType, EShieldType::EShieldTypeNormal);
  EXPECT_FALSE(cache().advanceShield);
  EXPECT_EQ(otherPlayers().size(), 2u);

  // Gives messages a delay of 1, which the wait(2) below outlasts. The second tap therefore falls
  // before the outcome is known, and the box must end up showing the outcome rather than the tap.
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef) { return 1; };
  const auto box = find<PVUI::CheckBox>("advanceShield/[1]");
  tapAndWait(advanced);
  tapAndWait("yes");
  tap(advanced);
  EXPECT_FALSE(box->isSelected());
  wait(2);
  EXPECT_TRUE(box->isSelected()) << "it shows what is in force";
  // The delay is taken away before entering again, so that it cannot affect the last checks. The
  // advanced shielding does not carry over to the new entry.
  server().transient<standin::Tampering>() = {};
  enterGame();
  wait();
  EXPECT_FALSE(cache().advanceShield);
  EXPECT_EQ(otherPlayers().size(), 2u);
}

TEST_F(SettingTest, WithoutRemoteCallsOnlyTheDevicesKeysAreSaved) {
  // Has to be set before the game is entered. Without remote calls the silence can still be saved,
  // but the wing cannot.
  given.REMOTE_CALLS = false;
  enterGame();
  openWindow();
  tap("基础");
  tap("静音");
  tap("保存");
  waitFor("设置已保存");
  tap("屏蔽");
  tap("屏蔽翅膀");
  tapAndWait("保存");
  EXPECT_TRUE(server().received.all<Save>().empty());
  tapAndWait("close");
  tapAndWait("no");
  EXPECT_FALSE(has("保存"));
  // The silence saved earlier remains, and answering no has undone the wing.
  EXPECT_EQ(cache().native, SettingData{.silence = true});
  EXPECT_EQ(cache().checkChanged(), 0);
}

TEST_F(SettingScreens, Windows) {
  enterGame(demoRole());
  openWindow();
  tap("屏蔽翅膀");
  wait();
  shoot("setting/shield");
  tapAndWait("屏蔽翅膀");
  tapAndWait("基础");
  shoot("setting/base");
  tapAndWait("close");

  openMenu();
  shoot("setting/menu");
  tapAndWait("settingBtn2");
  tapAndWait("btn_notice");
  tapAndWait("settingBtn1");
  tapAndWait("btn2");
  shoot("setting/music");
  // Two windows with a closeBtn are open, so each path starts from something found in one of them
  // and steps to its neighbour.
  tapAndWait("banbenText/../closeBtn");
  tapAndWait("settingBtn1/../closeBtn");
  EXPECT_FALSE(has("settingBtn1"));

  dispatchEvent(EventType::SETTINF_SHAREVIEW);
  wait();
  shoot("setting/share");
  // Clears what was logged before, so that the list below holds just the calls made by the six
  // share buttons. Four of them reach the sdk.
  journal().clear();
  for (const char* button : {"btn1", "btn2", "btn3", "btn4", "btn5", "btn6"}) tap(button);
  std::vector<std::string> sdkCalls;
  for (const auto& entry : journal())
    if (entry.kind == "sdk") sdkCalls.push_back(entry.text);
  EXPECT_EQ(sdkCalls, (std::vector<std::string>{"shareWx", "shareWxZone", "shareNewsLocal", "shareQZone"}));
  EXPECT_TRUE(has("这台机器上没有能分享的应用"));
  tapAndWait("close_btn");
  EXPECT_FALSE(has("shareAllbg"));
}

}  // namespace
