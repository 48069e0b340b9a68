// The live main interface, from the player's finger on.
#include "GameTest.h"
#include "Heard.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/queries/MainUIQueries.h"
#include "app/managers/FlowManager.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/AutoFight/AutoFightEvents.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUtils/VoiceUtil.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Map/Joystick.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/PublicEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/SceneTier/SceneTierCache.h"
#include "engine/draw/Frame.h"
#include "engine/draw/Stats.h"
#include "engine/files/KeyValueStore.h"
#include "engine/nodes/ProgressTimer.h"
#include "engine/widgets/LoadingBar.h"
#include "engine/widgets/TextField.h"
#include "rules/Knights.h"
#include "rules/scene/Stage.h"
#include "schema/binary/common.h"
#include "schema/binary/fuben.h"

using namespace EventType;
using namespace standin;
using Define::EChannelId;
using Define::PropertyIndex;
using EventDispatcher::dispatchEvent;
using Names = std::vector<std::string>;
using enum MainUIModes;

namespace {

// Holds the steps the tests share. Most call enter() themselves, because some have to change the
// device, the settings or the platform before the game is entered.
class MainInterface : public GameTest {
 protected:
  void enter() {
    enterGame();
    // The loading screen would still cover the interface, so no tap may come before it has gone.
    waitUntil([this] { return !has("scene_loading"); });
  }
  /// Holds the voice button for that many tenths of a second, and lets go `away` from it.
  void holdVoice(int ticks, pv::Point away = {}) {
    const pv::Point button = middleOf("btn_voice");
    pv::TouchDispatch::down(0, button);
    // The extra 0.05 s puts the release between two ticks: 15 ticks last 1.55 s, clearly past the
    // fifteenth and short of the sixteenth.
    run(ticks * 0.1 + 0.05);
    // The finger moves before it lifts, so the button learns that it was left. Without a distance
    // both points are the button's middle.
    pv::TouchDispatch::move(0, button + away);
    pv::TouchDispatch::up(0, button + away);
    step();
  }
  /// The names among these that can be seen.
  Names shownOf(Names names) const {
    // Works on its own copy and keeps the order, so the expected lists must name the parts in the
    // same order as the question.
    std::erase_if(names, [this](const std::string& name) { return !has(name); });
    return names;
  }
  static void closeWindows() {
    ModuleManager::closeAll(ModuleManager::Kind::Ordinary);
    // Views can be opened without a module, so what is left in the window layer is removed
    // directly.
    LayerManager::layers().windowLayer->removeAllChildren();
  }
  static MainUIQueries& queries() { return featureQueries<MainUIQueries>(); }
  static MainUICache& cache() { return Cache::mainUICache(); }
};

}  // namespace

TEST_F(MainInterface, TheTopBarAndTheExperienceFollowTheServer) {
  pv::Device::answers().battery = 35;
  enter();
  EXPECT_EQ(text("name_text"), role().name());
  EXPECT_EQ(text("map_name_text"), "柳汀村");
  // The starting time for the check at the end: 65 minutes later the clock must read 09:05.
  EXPECT_EQ(text("phone_time"), "08:00");

  raiseToLevel(role(), 7);
  recruitKnight(role(), 1011);
  setProperties(role(), {{PropertyIndex::P_COIN, 1234567}, {PropertyIndex::P_YB, 88}});
  setExperience(role(), Cache::playerCache().getPlayerMaxExp() / 2);
  wait();
  EXPECT_EQ(text("levle_text"), "7");
  // Cut off, not rounded: 1234567 is 123.4567 times ten thousand, which rounding would turn into
  // 123.5.
  EXPECT_EQ(text("money_text"), "123.4万");
  EXPECT_EQ(text("gold_text"), "88");
  const std::int64_t knights = Cache::heroCache().getKnightFightValue();
  ASSERT_GT(knights, 0);
  // The number shown is the player's own fight value plus that of the knights, which is why one is
  // recruited above and must count for more than 0.
  EXPECT_EQ(text("xiuwei_text"), std::to_string(Cache::playerCache().getFightValue() + knights));
  const auto bar = find<pv::LoadingBar>("exp_strip_bar");
  // The factor 1.0 forces a floating division; between whole numbers the share would come out as
  // 0.
  const double share = 1.0 * Cache::playerCache().getPlayerExp() / Cache::playerCache().getPlayerMaxExp();
  ASSERT_GT(share, 0);
  EXPECT_NEAR(bar->getPercent(), share * 100, 1e-6);
  // The glow sits where the filled part ends: the bar's left edge plus its width times the share.
  EXPECT_NEAR(middleOf("exp_glow").x, bar->screenRect().x + bar->screenRect().width * share, 0.01);

  // With no maximum there is nothing to divide by, and the bar has to read 0.
  setProperties(role(), {{PropertyIndex::P_MAX_EXP, 0}, {PropertyIndex::P_MAX_EXP_EX, 0}});
  skipTime(65 * 60);
  server().push(Protos::ServerHeartBeat{1000});
  wait();
  EXPECT_EQ(bar->getPercent(), 0);
  EXPECT_EQ(text("phone_time"), "09:05");
  EXPECT_EQ(find<pv::LoadingBar>("phone_cell")->getPercent(), 35);
}

TEST_F(MainInterface, EveryButtonRaisesItsEvents) {
  enter();
  struct Case {
    const char* button;
    Names events;
    // Stays empty for buttons whose events are checked by name alone. Otherwise it holds the
    // module or the view that the last open event must carry.
    std::variant<std::monostate, ModuleType, UIMap> opens = {};
  };
  const std::string module = "PUBLIC_OPEN_MODULE", view = "PUBLIC_OPEN_VIEW";
  // The order matters. Buttons inside a panel come after the one that opens it, which raises none
  // of these events itself, and btn_exit_copy comes before the activity panel, which would hide
  // it.
  const Case cases[] = {
      {"head_bg", {view}, UIMap::HERO_INFO},
      {"map_img_bg", {module}, ModuleType::SMALL_MAP},
      {"btn_punish", {module}, ModuleType::PUNISH},
      {"btn_exit_copy", {"VILLA_STOPTIME", "EXIT_COPY"}},
      {"btn_add_friend", {view}, UIMap::ADDFIREND_VIEW},
      {"btn_pake_activity", {}},
      {"btn_activity_5", {view}, UIMap::SHARE_OPENVIEW},
      {"houseBtn", {view}, UIMap::WARE_HOUSE},
      {"main_hang_btn", {view}, UIMap::BREAD_HANG},
      {"speed_btn", {"AUTO_GETLOADDATA", module}, ModuleType::AUTO_FIGHT},
      {"btn_chat_img", {"CHAT_SET_EMJOY"}},
      {"btn_pack", {}},
      {"pake_btn_1", {view}, UIMap::METHODLAYER},
      {"pake_btn_2", {module, "FIREND_OPEN_VIEW"}, ModuleType::FIREND},
      {"pake_btn_3", {module, "GUILD_OPEN_CREATE_OR_JOIN_GUILD"}, ModuleType::GUILD},
      {"pake_btn_4", {module, "SKILL_GET_INFO", "SKILL_COLUMN_INFO_SKILL"}, ModuleType::SKILL},
      {"pake_btn_5", {module}, ModuleType::HERO},
      {"pake_btn_6", {module}, ModuleType::MAILBOX},
      {"pake_btn_7", {module, "SETTINF_OPENVIEW"}, ModuleType::SYSTEMSETUP},
      {"pake_btn_8", {module, "HAND_ART_OPEN_VIEW"}, ModuleType::HAND_ART},
      {"btn_bag", {"PLAYER_OPEN_VIEW", "EQUIPINFO_PLAYER_INFO"}},
      {"btn_dazuo", {"PLAYER_DAZUO"}},
  };
  // Buttons such as btn_exit_copy and btn_add_friend are there only on request, so what brings
  // them up is arranged before the table runs.
  server().push(Protos::ServerSendCavernInfo{{{.fbid = 2, .maxPassFloor = 5}}});
  Cache::autoFightCache().addTimeBagItem({});
  setProperty(role(), PropertyIndex::P_HP, 1);
  wait();
  MainUI::shown()->setHnagShow();
  dispatchEvent(SHOW_TIMEBAG);
  dispatchEvent(SHOW_ADDFRIEND, {true});
  dispatchEvent(PUNISH_ENTER_UPDATE_EVENT, {true});
  dispatchEvent(MAIN_UI_SHOW_EXITCOPY, {4});

  // Only the recorders listen from here on, so that what the features make of the events does not count.
  for (const auto& [moduleType, make] : Features::all().controllers)
    if (moduleType != ModuleType::MAIN_UI) GameController::getCtrl(moduleType)->unlistenAll();
  // One recorder keeps the names across all these events in the order they came; the two after it
  // keep the contents of the open events.
  HeardNames heard(PUBLIC_OPEN_MODULE, PUBLIC_OPEN_VIEW, VILLA_STOPTIME, EXIT_COPY, AUTO_GETLOADDATA,
                   CHAT_SET_EMJOY, FIREND_OPEN_VIEW, GUILD_OPEN_CREATE_OR_JOIN_GUILD, SKILL_GET_INFO,
                   SKILL_COLUMN_INFO_SKILL, SETTINF_OPENVIEW, HAND_ART_OPEN_VIEW, PLAYER_OPEN_VIEW,
                   EQUIPINFO_PLAYER_INFO, PLAYER_DAZUO);
  Heard modules(PUBLIC_OPEN_MODULE);
  Heard views(PUBLIC_OPEN_VIEW);
  for (const auto& [button, events, opens] : cases) {
    SCOPED_TRACE(button);
    tap(button);
    // Taking empties the record, so each button answers for its own events. The comparison also
    // fails on an extra event or a different order.
    EXPECT_EQ(heard.take(), events);
    if (const auto* moduleType = std::get_if<ModuleType>(&opens))
      EXPECT_EQ(modules.back().moduleType, *moduleType);
    if (const auto* viewPath = std::get_if<UIMap>(&opens)) {
      EXPECT_EQ(views.back().viewPath, *viewPath);
      EXPECT_EQ(views.back().mask.openType, Define::OPEN_WINDOWS_SCALE);
      EXPECT_TRUE(views.back().mask.isAddAlertBg);
    }
    // Whatever the tap opened is cleared away, or it could lie over the next button.
    closeWindows();
    MainUI::shown()->fill(MainUISlot::emotePicker, nullptr);
  }
  // The exit and friend buttons have gone after their use, and the pack panel is closed by the
  // end.
  EXPECT_EQ(shownOf({"btn_exit_copy", "btn_add_friend", "main_pake_bg"}), Names{});
}

TEST_F(MainInterface, TheModesShowAndHideItsParts) {
  enter();
  MainUI::shown()->setHnagShow();
  const Names parts = {"main_up_bg", "main_down_bg", "btn_bag", "btn_pack", "btn_hang", "successImg"};
  // All but the last, successImg, which belongs to the dungeon's progress.
  const Names walking(parts.begin(), parts.end() - 1);
  cache().setCurMode(QIYU_FUBEN);
  dispatchEvent(MAIN_UPATE_FUBEN_PROGRESS, {"击败山贼", 3, 3, true});
  // Each step starts from the mode before it. FUNCTION straight after QIYU_FUBEN keeps successImg,
  // TASK_DIALOG hides it, and the return to QIYU_FUBEN must bring it back.
  const std::pair<MainUIModes, Names> steps[] = {
      {FUNCTION, parts},     {TASK_DIALOG, walking}, {QIYU_FUBEN, parts}, {TRUN_COMBAT, {"main_down_bg"}},
      {FIGHT_COPY, walking}, {TASK_DIALOG, walking}, {NORMAL, walking},
  };
  for (const auto& [mode, shown] : steps) {
    cache().setCurMode(mode);
    EXPECT_EQ(shownOf(parts), shown) << static_cast<int>(mode);
  }
  // Progress that arrives in NORMAL mode is not taken over: on return the dungeon still shows 3/3.
  dispatchEvent(MAIN_UPATE_FUBEN_PROGRESS, {"unseen", 1, 2});
  cache().setCurMode(QIYU_FUBEN);
  EXPECT_TRUE(has("击败山贼(3/3)"));
  EXPECT_FALSE(has("task_trace"));
  cache().setCurMode(NORMAL);
  EXPECT_TRUE(has("task_trace"));

  cache().setCurMode(FUNCTION);
  // A tap on the open field is enough to leave FUNCTION mode.
  tap(pv::Point{400, 600});
  EXPECT_EQ(cache().getCurMode(), NORMAL);
}

TEST_F(MainInterface, PanelsGiveWayToEachOtherAndToTheMap) {
  enter();
  dispatchEvent(MAIN_UI_SHOW_EXITCOPY, {4});
  // The activity panel takes the exit button's place while it is open and gives it back when
  // closed.
  tap("btn_pake_activity");
  EXPECT_EQ(shownOf({"btn_exit_copy", "main_activity_bg"}), Names{"main_activity_bg"});
  tap("btn_pake_activity");
  EXPECT_EQ(shownOf({"btn_exit_copy", "main_activity_bg"}), Names{"btn_exit_copy"});
  dispatchEvent(MAIN_UI_SHOW_EXITCOPY, {1});
  dispatchEvent(OPEN_COPY_VIEW);
  EXPECT_FALSE(has("btn_exit_copy"));

  const Names panels = {"main_pake_bg", "main_voice_select_bg"};
  // One point on each side of the middle, 375 of 750: a tap beside the panels closes both,
  // wherever it falls.
  for (const double x : {450, 250}) {
    tap("btn_pack");
    tap("btn_voice");
    EXPECT_EQ(shownOf(panels), panels);
    tap(pv::Point{x, 640});
    EXPECT_EQ(shownOf(panels), Names{});
  }

  const Names all = {"main_pake_bg", "main_voice_select_bg", "main_activity_bg"};
  for (const char* button : {"btn_pack", "btn_voice", "btn_pake_activity"}) tap(button);
  EXPECT_EQ(shownOf(all), all);
  cache().setCurMode(TASK_DIALOG);
  EXPECT_EQ(shownOf(all), all);
  // Combat hides all three, but afterwards the activity panel alone comes back; the other two were
  // closed for good. A dialog leaves them as they are, and a change of map keeps the activity
  // panel.
  cache().setCurMode(TRUN_COMBAT);
  EXPECT_EQ(shownOf(all), Names{});
  cache().setCurMode(NORMAL);
  EXPECT_EQ(shownOf(all), Names{"main_activity_bg"});
  standin::moveToScene(role(), 2000, {20, 20});
  waitUntil([] { return Cache::mapCache().getCurMapID() == 2000; });
  EXPECT_TRUE(has("main_activity_bg"));
}

TEST_F(MainInterface, TheBagButtonIsMarkedUntilTheBagIsOpened) {
  enter();
  give(role(), {item(30000301)});
  // The gift reaches the interface with a delay, so the mark is waited for; opening the bag then
  // clears it.
  waitFor("new_iten_sige");
  tap("btn_bag");
  wait();
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::PLAYER));
  EXPECT_FALSE(has("new_iten_sige"));
}

TEST_F(MainInterface, TheHangUpButtonsFoldAndMakeRoomForTheChat) {
  enter();
  // The text is made from the cached value, so this comes before setExpText.
  Cache::autoFightCache().setHangUpInfo({.expValue = 250});
  MainUI::shown()->setExpText();
  MainUI::shown()->setHnagShow();
  EXPECT_TRUE(has("250/m"));
  // An emptied cache knows of no dungeon that was passed, so the button answers with a message.
  Cache::sceneChooseCache() = {};
  tap("speed_btn");
  waitFor("当前未通关任何副本");

  // Measured before the chat grows, as the buttons must rise by exactly 225.
  const double low = middleOf("btn_hang").y;
  tap("chat_expand");
  EXPECT_EQ(middleOf("btn_hang").y, low + 225);
  // Folding hides the other two and leaves the button that unfolds them.
  tap("btn_hang");
  EXPECT_EQ(shownOf({"btn_hang", "speed_btn", "main_hang_btn"}), Names{"btn_hang"});
}

TEST_F(MainInterface, TheFieldSendsFiftyCharactersEveryFourSeconds) {
  enter();
  Heard sent(CHAT_SEND_MESSAGE);
  std::string fifty;
  // Gives 50 characters but 100 bytes, 1 + 3 for each pair, so a limit that counted bytes would
  // cut the text too early.
  for (int i = 0; i < 25; ++i) fifty += "a汀";
  typeInto("TextField_2", fifty + "多余");
  // Comes within the four seconds, so it is refused with a notice. The field is emptied all the
  // same and nothing more is sent.
  typeInto("TextField_2", "太快");
  waitFor("发言太快了，请稍候再说");
  EXPECT_EQ(find<pv::TextField>("TextField_2")->getString(), "");
  ASSERT_EQ(sent.size(), 1u);
  EXPECT_EQ(sent[0].content, fifty);

  // With the four seconds over, the interval cannot be what holds the next text back: returning to
  // the login must drop a half-written line.
  wait(4);
  dispatchEvent(MAINUI_OPEN_CHAT_IME);
  type("半句");
  FlowManager::backToLogin();
  EXPECT_EQ(sent.size(), 1u);

  given.DEBUG = false;
  start();
  enter();
  Heard added(COMBAT_ADD_ENTITY);
  // Taken as a command and not sent as chat. The two numbers become two fighters, the second of
  // them a foe.
  typeInto("TextField_2", "@model1001,1004");
  waitFor("combat/own_5");
  wait(4);
  typeInto("TextField_2", "@model1001,1004");  // no more of them in a running fight
  EXPECT_EQ(sent.size(), 1u);
  ASSERT_EQ(added.size(), 1u);
  ASSERT_EQ(added[0].fighters.size(), 2u);
  EXPECT_EQ(added[0].fighters[0].modelID, 1001);
  EXPECT_EQ(added[0].fighters[1].modelID, 1004);
  EXPECT_TRUE(added[0].fighters[1].foe);
}

TEST_F(MainInterface, AChannelMayNeedALevelOrAGuild) {
  enter();
  tap("btn_voice");
  tap("btn_voice_1");
  waitFor("60级后才能在世界频道发言");
  tap("btn_voice_2");
  waitFor("你还没有加入帮会");
  // Neither refusal may change the channel.
  EXPECT_EQ(text("voice_text"), "综合");

  Heard applied(CHAT_CHANNEL);
  Heard sent(CHAT_SEND_MESSAGE);
  // With a guild the same tap succeeds: the panel closes, the label changes and the chosen channel
  // is announced, and typed text then goes out through it.
  Cache::playerCache().setGuildId(7);
  tap("btn_voice_2");
  EXPECT_FALSE(has("main_voice_select_bg"));
  EXPECT_EQ(text("voice_text"), "帮会");
  EXPECT_EQ(applied.at(0).channel, EChannelId::ciChannelGuild);
  typeInto("TextField_2", "在吗");
  EXPECT_EQ(sent.at(0).cId, EChannelId::ciChannelGuild);

  tap("btn_voice");
  // The chosen channel is left out of the list. Heights grow upwards, so the first entry stands
  // above the second.
  EXPECT_FALSE(has("btn_voice_2"));
  EXPECT_GT(middleOf("btn_voice_0").y, middleOf("btn_voice_1").y);
  // Exactly the level asked for, so 60 itself must pass.
  Cache::playerCache().setLevel(60);
  tap("btn_voice_1");
  EXPECT_EQ(text("voice_text"), "世界");

  tap("btn_voice");
  tap("btn_voice_3");
  holdVoice(15);  // nobody speaks in the combat channel
  EXPECT_TRUE(has("main_voice_select_bg"));
}

TEST_F(MainInterface, HoldingTheVoiceButtonRecords) {
  given.platform = pv::Device::Platform::Desktop;
  given.agent.speechUploadURL = "";
  enter();
  // Counts the recordings begun, by their entries in the journal.
  const auto recordings = [this] { return std::ranges::count(journal(), pv::Log::Entry{"sdk", "record"}); };
  // Too short for a recording, so this press opens the list of channels.
  holdVoice(2);
  EXPECT_TRUE(has("main_voice_select_bg"));
  EXPECT_EQ(recordings(), 0);

  Heard sent(CHAT_SEND_MESSAGE);
  // Probes both ends of the range: 10 ticks are flagged and 11 are not, and 300 ticks, or 30 s,
  // are flagged again.
  const std::pair<int, bool> presses[] = {{10, true}, {11, false}, {300, true}, {15, false}};
  for (const auto& [ticks, isCancelled] : presses) {
    holdVoice(ticks);
    EXPECT_EQ(VoiceUtil::IS_CANCEL_VOICE(), isCancelled) << ticks;
  }
  EXPECT_EQ(recordings(), 4);
  ASSERT_EQ(sent.size(), 4u);
  // The number after the bar is the length of the last hold: 15 ticks of 100 ms make 1500.
  EXPECT_EQ(sent.back().content, "这是一条语音消息|1500");
  EXPECT_TRUE(sent.back().isVoice);

  // Long enough to count, but the finger lets go far from the button, which sets the flag and
  // takes the recording sign away.
  holdVoice(15, {200, 200});
  EXPECT_TRUE(VoiceUtil::IS_CANCEL_VOICE());
  EXPECT_FALSE(has("voice_recording"));
}

TEST_F(MainInterface, TheRingFillsWhileThePlayerGathers) {
  enter();
  server().push(Protos::ServerChangeGather{1, 3});
  wait(1.55);
  // 1.55 of 3 seconds is about 52 percent, within the 4 allowed around 50.
  EXPECT_NEAR(find<pv::ProgressTimer>("collect_progress")->getPercentage(), 50, 4);
  server().push(Protos::ServerChangeGather{0, 0});
  settle();
  EXPECT_FALSE(has("collect_ring"));
  // This time no stop message follows: the ring is still there at 2.8 s and must go by itself by
  // 3.2 s.
  server().push(Protos::ServerChangeGather{1, 3});
  wait(2.8);
  EXPECT_TRUE(has("collect_ring"));
  wait(0.4);
  EXPECT_FALSE(has("collect_ring"));
}

TEST_F(MainInterface, TheJoystickFollowsItsSettingAndIsReachedOnEveryScreen) {
  enter();
  const auto stick = MapDefines::Joystick::getInstance();
  EXPECT_FALSE(stick->isShown());
  // The setting is read on entering, so the stick appears with the enter() in the loop.
  pv::KeyValueStore::setBool("boolNumm", true);
  HeardNames moves(JOYSTICK_MOVE_BEGAN);
  for (const double height : {1334, 1624}) {
    pv::setWinSize({750, height});
    enter();
    EXPECT_TRUE(stick->isShown());
    // Starts 40 below the stick's centre and pulls 60 to the right, which must begin exactly one
    // movement at either height.
    const pv::Point low = stick->baseCenter() - pv::Point{0, 40};
    drag(low, low + pv::Point{60, 0});
    EXPECT_EQ(moves.take().size(), 1u) << height;
  }
  tap("chat_expand");
  EXPECT_FALSE(stick->isShown());
  // The expanded chat outranks the setting: the event cannot bring the stick back until the chat
  // is folded.
  dispatchEvent(SHOW_JOYSTICK);  // from the settings
  EXPECT_FALSE(stick->isShown());
  tap("chat_expand");
  EXPECT_TRUE(stick->isShown());
  dispatchEvent(SHOW_JOYSTICK, {false});
  EXPECT_FALSE(stick->isShown());
  // Without a value the event goes by the stored setting, which is still on, and so undoes the
  // false before it.
  dispatchEvent(SHOW_JOYSTICK);
  EXPECT_TRUE(stick->isShown());
}

TEST_F(MainInterface, EveryEntryStartsClean) {
  enter();
  // Leaves as much behind as it can: open panels, another channel, a running ring, a hidden view
  // and a mode that is locked. Entering again has to undo it all.
  tap("btn_voice");
  tap("btn_voice_3");
  tap("btn_pack");
  tap("btn_pake_activity");
  MainUI::shown()->updateSchedule(30, 30);
  MainUI::shown()->hideView();
  cache().setCurMode(TRUN_COMBAT);
  cache().setModeModifyEnabled(false);

  enter();
  EXPECT_EQ(shownOf({"main_pake_bg", "main_voice_select_bg", "main_activity_bg", "collect_ring"}), Names{});
  EXPECT_TRUE(LayerManager::layers().navbarLayer->isVisible());
  EXPECT_EQ(Cache::playerCache().getCurChannel(), EChannelId::ciChannelAll);
  dispatchEvent(MAIN_UI_SHOW_EXITCOPY, {4});
  tap("btn_pack");
  // One tap must open the pack panel, and the exit button must show; with either panel still
  // remembered as open, one of the two would be missing.
  EXPECT_EQ(shownOf({"btn_exit_copy", "main_pake_bg"}), (Names{"btn_exit_copy", "main_pake_bg"}));
  Heard forwarded(AUTO_HUANGUP_FORCE_VISIBLE_EVENT);
  dispatchEvent(AUTO_HUANGUP_GAIN_EVENT, {true});
  // A listener left over from the first entry would forward the event twice.
  EXPECT_EQ(forwarded.size(), 1u);
  // Works only if the lock on the mode was lifted too.
  cache().setCurMode(TRUN_COMBAT);
  EXPECT_FALSE(has("main_up_bg"));
}

TEST_F(MainInterface, ADungeonsNameTellsTheFloor) {
  enter();
  Cache::copyCache().setFloor(3);
  // A stored floor and the event do not change the name while the player is still in the village;
  // it takes the dungeon's own map.
  dispatchEvent(ENTER_DUNGON);
  EXPECT_EQ(text("map_name_text"), "柳汀村");
  role().tester = true;
  PimNetEngine::sendProto(Protos::ClientTeleportScene{1102001, 24, 18});
  waitFor("回声洞第3层");
}

TEST_F(MainInterface, RechargingGoesToASafeWebPageWhereThereIsOne) {
  Names opened;
  start();
  pv::Device::answers().browser = [&](const std::string& url) { opened.push_back(url); };
  // Of the three addresses only the last may reach the browser: the empty one and the one that
  // names a local file must open nothing.
  for (const char* address : {"", "file:///etc/passwd", "https://pay.example/"}) {
    // The address is spliced into the JSON text as it is, so it must not need escaping.
    const auto content =
        jsonDecode(R"({"template": 22, "iconName": "activity_webpay", "viewData": {"url": ")" +
                   std::string(address) + R"("}})");
    Cache::activityCache().addActivity({.id = 1, .showContent = content->print()});
    dispatchEvent(PUBLIC_OPEN_MODULE, {ModuleType::RECHARGE});
  }
  // Neither a recharge opened with values nor the VIP module goes to the web page, so the list
  // still holds one entry.
  dispatchEvent(PUBLIC_OPEN_MODULE, {ModuleType::RECHARGE, {.values = true}});
  dispatchEvent(PUBLIC_OPEN_MODULE, {ModuleType::VIP});
  EXPECT_EQ(opened, Names{"https://pay.example/"});
}

TEST_F(MainInterface, TheDevelopersOverlayTellsThePositionAndEntersADungeon) {
  given.HIDE_TEST = false;
  // The request is only to be recorded; the server must not act on it.
  server().ignore<Protos::ClientEnterFuben>();
  enter();
  // Only the beginning is compared, as the rest of the position is left open.
  EXPECT_TRUE(text("test_position").starts_with("[1,(7,25),(")) << text("test_position");
  EXPECT_FALSE(has("副"));
  tap("test_switch");
  tap("副");
  settle();
  EXPECT_EQ(server().last<Protos::ClientEnterFuben>().fbid, 4u);
}

TEST_F(MainInterface, AtRestItCostsThreeBatchesAndShapesNoText) {
  enter();
  pv::Frame frame;
  // Draws three times with time in between, so that one-time work is done before the count is
  // returned.
  const auto batches = [&] {
    for (int i = 0; i < 3; ++i) {
      wait(0.1);
      frame.draw(750);
    }
    return frame.batches();
  };
  const int withInterface = batches();
  LayerManager::layers().mapLayer->setVisible(false);
  // The count of shaped texts is taken with the map hidden, so that its texts play no part.
  // Drawing again must not raise it.
  const std::size_t shapings = pv::textShapings();
  batches();
  EXPECT_EQ(pv::textShapings(), shapings);
  LayerManager::layers().mapLayer->setVisible(true);
  LayerManager::layers().mainUILayer->setVisible(false);
  // The map has to be visible again here, as it was in the first count, so that the difference is
  // the interface alone.
  EXPECT_LE(withInterface - batches(), 3);
}
