/*
 * Follows idle fighting from the choice of a place to the collected reward, with a client playing
 * against a server whose clock and dice the tests control. Time spent online is paid as it passes,
 * whereas an absence is gathered into a reward that waits in a window after the next login. Drops
 * that find no room go through the temporary bag, which has its own window and tests. Most
 * expectations are worked out from the rates per minute given at the fixture, so a change to those
 * rates or to the places moves many numbers here.
 */
#include "GameTest.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/managers/FlowManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/AutoFight/AutoFightController.h"
#include "app/modules/AutoFight/AutoFightModule.h"
#include "app/modules/Setting/SettingCache.h"
#include "config/Items.h"
#include "config/Levels.h"
#include "engine/core/Clock.h"
#include "rules/Hangup.h"
#include "rules/dungeon/Dungeons.h"
#include "schema/binary/bag.h"

using namespace standin;
using namespace Protos;
using Cache::autoFightCache;
using Define::EBagType;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int CAVERN = 2, MILL = 3, INCENSE = 28251, ROBE = 21003, BRACER = 21004, BELT = 21005,
              AMULET = 21010, BOOTS = 21151, GEM = 25120;
constexpr double MINUTE = 60, HOUR = 60 * MINUTE;
constexpr std::uint8_t ITEM = 0, SILVER = 2, INGOTS = 4, EXPERIENCE = 5, STUDY = 7;

/// The role earns 48 experience, 30 silver and 3 study points a minute.
struct HangupScreens : GameTest {
  // Places are tiers of five floors counted from 1, so ten passed floors cover the first two.
  HangupScreens() {
    raiseToLevel(role(), 40);
    passFloors(role(), CAVERN, 10);
  }

  void tapAndWait(std::string_view path) {
    tap(path);
    wait();
  }
  void stayAway(double seconds) { stayAway(seconds, role()); }
  // The logout is settled before the clock jumps, so that the skipped time counts as absence and
  // not as play.
  void stayAway(double seconds, Role& player) {
    FlowManager::backToLogin();
    settle();
    skipTime(seconds);
    enterGame(player);
    wait();
  }
  // The message carries the moment of leaving, not a duration. A negative value therefore puts
  // that moment in the future.
  void pushReward(std::vector<CommAwardData> awards, std::int64_t secondsAway) {
    server().push(
        ServerSendHangupReward{std::move(awards), static_cast<std::uint32_t>(shortTime() - secondsAway)});
    wait();
  }
  std::int64_t silver() { return role().actor.coin; }
};

}  // namespace

TEST_F(HangupScreens, TheFirstClearBringsTheButtonsAndPaysByTheMinute) {
  enterGame(newRole("新手"));
  EXPECT_FALSE(has("btn_hang"));
  EXPECT_FALSE(has("houseBtn"));
  passFloors(role(), CAVERN, 5);
  role().notify(FirstCleared{CAVERN, 5});
  waitFor("20/m");
  const std::int64_t before = silver();
  // The dice are fixed before the time is skipped, so that thirty minutes bring exactly 30 * 20 =
  // 600 silver.
  server().dice.alwaysLow();
  skipTime(30 * MINUTE);
  waitFor("houseBtn");
  EXPECT_EQ(silver() - before, 30 * 20);

  // A second new role on the same client must not inherit the buttons of the first.
  enterGame(newRole("路人"));
  EXPECT_FALSE(has("btn_hang"));
  EXPECT_FALSE(has("houseBtn"));
}

TEST_F(HangupScreens, APlaceIsChosenAmongTheFloorsThatTheRoleFightsOn) {
  // Six floors put the role in the middle of the second tier. Floors 6 to 10 can be chosen, while
  // 11 to 15 can be picked in the list but are turned down, and the stored place stays 0.
  passFloors(role(), CAVERN, 6);
  enterGame();
  const auto sent = [this] { return server().last<ClientSetOutlineHungUp>(); };
  tapAndWait("speed_btn");
  EXPECT_FALSE(has("tierChoose_btn"));
  shoot("hangup/place_empty");
  tapAndWait("OffLine_btn_ensure");
  EXPECT_EQ(sent(), ClientSetOutlineHungUp{});
  EXPECT_TRUE(has("还没有选择挂机地点"));
  wait(3);

  const auto choose = [this](std::string_view tier) {
    tapAndWait("speed_btn");
    tap("duplicateChoose_btn");
    tap("ListView_duplicate/回声洞");
    EXPECT_TRUE(has("10级装备"));
    tap("tierChoose_btn");
    shoot("hangup/place_tiers");
    tap(tier);
  };
  choose("第11至15层");
  EXPECT_TRUE(has("元宝"));
  tapAndWait("OffLine_btn_ensure");
  EXPECT_EQ(autoFightCache().getHangUpInfo()->floorIdx, 0);
  wait(3);

  choose("第6至10层");
  EXPECT_TRUE(has("15级装备"));
  EXPECT_FALSE(has("20级装备")) << "one piece stands for all";
  EXPECT_TRUE(has("银币"));
  shoot("hangup/place");
  tap("OffLine_btn_help");
  shoot("hangup/place_help");
  tap("OffLine_btn_help");
  tap("duplicateChoose_btn");
  tap("ListView_duplicate/请选择副本");
  EXPECT_TRUE(has("tierChoose_imgText/../第6至10层") && has("15级装备")) << "the choice stays";
  tap("OffLine_btn_ensure");
  waitFor("挂机地点已设好");
  EXPECT_EQ(sent(), (ClientSetOutlineHungUp{CAVERN, 2}));
  EXPECT_FALSE(has("OffLine_btn_ensure"));

  wait(3);
  // The window starts without a choice again, even though a place is now set.
  tapAndWait("speed_btn");
  EXPECT_TRUE(has("duplicateChoose_imgText/../请选择副本") && !has("tierChoose_btn"));
}

TEST_F(HangupScreens, ASpeedUpIsPaidCountsDownAndMultipliesAnHour) {
  setHangupPlace(role(), CAVERN, 1);
  give(role(), {ingots(200), item(INCENSE)});
  putStack(role(), newStack(server().world, INCENSE));
  enterGame();
  tapAndWait("main_hang_btn");
  EXPECT_TRUE(has("00:00:00"));
  EXPECT_TRUE(has("距世界等级还差12级"));
  tapAndWait("speed_btn_1");
  EXPECT_EQ(bagOf(role()).count(INCENSE), 1);
  EXPECT_TRUE(has("96(48x2)"));
  EXPECT_TRUE(has("48/m"));
  // The countdown does not pad its numbers. From a full hour to 0:59:9 it takes 51 seconds, hence
  // the longer limit.
  waitFor("0:59:9", 60);
  shoot("hangup/speed_up");
  tap("explain_btn");
  shoot("hangup/speed_up_help");
  tap("explain_bg");

  tapAndWait("speed_btn_2");  // neither stack alone held the two that it costs
  EXPECT_EQ(server().last<ClientHungUpSpeedUp>(), (ClientHungUpSpeedUp{2, INGOTS}));
  tapAndWait("speed_btn_4");
  EXPECT_TRUE(has("50级才能加速到这一档"));
  // The second speed-up took 40 of the 200 ingots, and the one refused for the level took none.
  EXPECT_EQ(role().actor.YB, 160);

  // The experience value fits 32 bits only without a sign, and five times it, 20000000000, does
  // not fit them at all, so the product has to be computed in a wider type.
  server().push(ServerSendHungUpInfo{.endtime = shortTime() + 3, .expValue = 4'000'000'000, .rate = 5});
  waitFor("0:0:1");
  wait(3);
  EXPECT_TRUE(has("00:00:00"));
  EXPECT_TRUE(has("20000000000(4000000000x5)"));
  raiseToLevel(role(), role().actor.level + 1);
  wait();
  EXPECT_TRUE(has("距世界等级还差11级"));

  stayAway(2 * HOUR);
  // The push above changed what the client shows, not what the server pays. The two purchases make
  // the first hour triple, 60 * 144 = 8640, and the second is plain, 60 * 48 = 2880. One triple
  // minute of tolerance allows for the time already used up.
  EXPECT_NEAR(static_cast<double>(autoFightCache().getHangAward().awards.at(0).count), 60 * 144 + 60 * 48,
              144);
}

TEST_F(HangupScreens, WhoHasUsedUpHisIncensePaysInIngots) {
  setHangupPlace(role(), CAVERN, 1);
  give(role(), {ingots(20), item(INCENSE)});
  enterGame();
  tapAndWait("main_hang_btn");
  // The first round burns the incense and leaves the 20 ingots alone, and the second has to take
  // them.
  for (const int ingotsLeft : {20, 0}) {
    tapAndWait("speed_btn_1");
    EXPECT_EQ(bagOf(role()).count(INCENSE), 0);
    EXPECT_EQ(role().actor.YB, ingotsLeft);
  }
}

TEST_F(HangupScreens, AfterTheClockIsSetBackASpeedUpEndsAndAbsencesArePaid) {
  pv::Clock::setByHand("2035-01-01 12:00:00", "UTC");
  setHangupPlace(role(), CAVERN, 1);
  give(role(), {ingots(100)});
  enterGame();
  tapAndWait("main_hang_btn");
  tapAndWait("speed_btn_1");
  pv::Clock::setByHand("2020-01-02 12:00:00", "UTC");
  enterGame();
  // The speed-up was bought in 2035, so its stored end lies some fifteen years ahead after the
  // clock goes back. It must be cut to an hour from now, and the absence below must still be paid.
  EXPECT_NEAR(autoFightCache().getHangUpInfo()->endtime, shortTime() + HOUR, MINUTE);
  stayAway(3 * HOUR);
  EXPECT_TRUE(has("离线修行3小时0分钟"));
}

/// However the minutes of the hang-up lie to the moment of the purchase.
TEST_F(HangupScreens, AnHourOfDoubleExperienceIsSixtyMinutes) {
  setHangupPlace(role(), CAVERN, 1);
  give(role(), {ingots(20)});
  enterGame();
  // Half a minute shifts the purchase away from the beat of the payments.
  skipTime(MINUTE / 2);
  tapAndWait("main_hang_btn");
  tapAndWait("speed_btn_1");
  stayAway(3 * HOUR);
  std::map<int, std::int64_t> earned;
  for (const CommAwardData& award : autoFightCache().getHangAward().awards) earned[award.type] += award.count;
  // Study points are not multiplied, so at 3 a minute they tell how many minutes were paid. The
  // doubled hour adds 60 more minutes of experience: 180 paid minutes would give 48 * 240 = 11520.
  const std::int64_t minutes = earned[STUDY] / 3;
  EXPECT_EQ(earned[EXPERIENCE], 48 * (minutes + 60));
}

/// The first days go quickly, and later sleeping must not pay better than playing.
TEST_F(HangupScreens, ADayAwayPaysTwoLevelsAtFirstAndOneLater) {
  for (const auto& [level, expected] : {std::pair{12, 2.3}, {20, 2.0}, {30, 1.5}, {40, 1.0}}) {
    SCOPED_TRACE(level);
    Role& player = newRole(std::to_string(level) + "级");
    raiseToLevel(player, level);
    passFloors(player, CAVERN, level - 5);
    // No place is set by hand here; this notice is what gives the role one.
    player.notify(FirstCleared{MILL, 0});
    skipTime(MINUTE);  // the server limits the logins of a minute
    enterGame(player);
    stayAway(24 * HOUR, player);
    std::int64_t earned = 0;
    for (const CommAwardData& award : autoFightCache().getHangAward().awards)
      if (award.type == EXPERIENCE) earned += award.count;
    double levels = 0;
    // Turns experience into levels, the last one as a fraction. If the next two levels cost 100
    // and 200, then 200 earned gives 1 for the first and 100 / 200 for the second, 1.5 in all.
    for (int next = level + 1; earned > 0; earned -= levelupexps::get(next++))
      levels += std::min(1.0, static_cast<double>(earned) / static_cast<double>(levelupexps::get(next)));
    EXPECT_NEAR(levels, expected, 0.25);
  }
}

TEST_F(HangupScreens, ANightBringsEachPieceOfEquipmentOnce) {
  setHangupPlace(role(), CAVERN, 1);
  enterGame();
  stayAway(24 * HOUR);
  // A multiset keeps duplicates, so a piece that came twice would fail the comparison.
  std::multiset<int> pieces;
  for (const CommAwardData& award : autoFightCache().getHangAward().awards)
    if (award.type == ITEM && rowOf(award.id).isEquipment()) pieces.insert(static_cast<int>(award.id));
  EXPECT_EQ(pieces, (std::multiset{BRACER, BELT, BOOTS}));
}

/// What comes in a night is for the level at which one gets there, and the way down leads there by itself.
TEST_F(HangupScreens, WhoGetsFurtherIdlesThereUnlessHeChoseAnotherPlace) {
  Role& player = newRole("夜归人");
  enterGame(player);
  // Floor 0 passes nothing and sends just the notice. The place is read from the client's cache,
  // so this also checks that the server told the client.
  const auto clear = [&](int dungeonId, int floor) {
    if (floor > 0) passFloors(player, dungeonId, floor);
    player.notify(FirstCleared{dungeonId, floor});
    wait();
    const auto& place = autoFightCache().getHangUpInfo();
    return std::pair<int, int>(place->fubenId, place->floorIdx);
  };
  EXPECT_EQ(clear(MILL, 0), std::pair(MILL, 1));
  for (const int run : {1, 2, 3}) EXPECT_EQ(clear(CAVERN, 5 * run), std::pair(CAVERN, run));
  setHangupPlace(player, CAVERN, 1);  // where older saves have left everybody
  EXPECT_EQ(clear(CAVERN, 20), std::pair(CAVERN, 4));
  // A place sent by the player counts as his choice, unlike the one set directly above. From here
  // on further clears leave it alone, so floor 25 keeps tier 1 where tier 5 would be next.
  PimNetEngine::sendProto(ClientSetOutlineHungUp{.fubenId = CAVERN, .floorIdx = 1});
  wait();
  EXPECT_EQ(clear(CAVERN, 25), std::pair(CAVERN, 1));
}

TEST_F(HangupScreens, TheOfflineRewardWaitsUntilItIsClaimedOnce) {
  setHangupPlace(role(), CAVERN, 2);
  enterGame();
  stayAway(3 * HOUR + 20 * MINUTE);
  EXPECT_TRUE(has("离线修行3小时20分钟"));
  // The absence is 200 minutes, which makes 200 * 48 = 9600 experience and 200 * 3 = 600 study
  // points.
  EXPECT_TRUE(has("exp_node/9600"));
  EXPECT_TRUE(has("sp_node/600"));
  shoot("hangup/reward");
  tapAndWait("close_btn");
  // Closing the window is not claiming, so nothing has been paid yet.
  EXPECT_EQ(role().actor.lilian, 0);
  skipTime(HOUR);
  tapAndWait("speed_btn");
  tap("duplicateChoose_btn");
  tap("ListView_duplicate/回声洞");
  tapAndWait("OffLine_btn_ensure");
  EXPECT_TRUE(has("离线修行3小时20分钟")) << "who chooses where he idles finds it again";
  tapAndWait("close_btn");

  // Three years are cut to one day. The unclaimed 200 minutes do not come on top, since the claim
  // below pays 24 * 60 * 3 = 4320 study points and no more.
  stayAway(3 * 365 * 24 * HOUR);
  EXPECT_TRUE(has("离线修行24小时0分钟"));
  shoot("hangup/reward_of_a_day");
  const auto before = role().actor.lilian;
  tapAndWait("harvest_btn");
  EXPECT_FALSE(has("harvest_btn"));
  // Claims again past the closed window. The server has to answer that nothing is left, and the
  // points must have been paid once.
  dispatchEvent(EventType::OFFLINE_HANGUP_AWARD);
  waitFor("没有可以领取的收益");
  EXPECT_EQ(role().actor.lilian - before, 24 * 60 * 3);
  EXPECT_GT(bagOf(role()).count(GEM), 0);
  stayAway(MINUTE);
  EXPECT_FALSE(has("harvest_btn"));
}

TEST_F(HangupScreens, AnAbsenceBeginsWhenThePlayerLeaves) {
  setHangupPlace(role(), CAVERN, 2);
  skipTime(45);
  enterGame();
  for (const double seconds : {60, 50}) skipTime(seconds);  // the last payment was 95 seconds ago
  stayAway(10 * MINUTE);
  // Counted from the last payment, the absence would be 95 + 600 = 695 seconds and show as eleven
  // minutes.
  EXPECT_TRUE(has("离线修行0小时10分钟"));
}

TEST_F(HangupScreens, AnOfflineRewardThatWasClaimedElsewhereIsOfferedNoMore) {
  setHangupPlace(role(), CAVERN, 2);
  enterGame();
  stayAway(HOUR);
  // The same role claims over a second connection. The first client still has the reward on screen
  // and must drop it once it has reconnected.
  join(role()).send(ClientGetHangupReward{});
  press("快速重连", 3);
  EXPECT_FALSE(has("harvest_btn"));
}

TEST_F(HangupScreens, AsMuchOfTheRewardIsClaimedAsThereIsRoomFor) {
  setHangupPlace(role(), CAVERN, 2);
  enterGame();
  server().dice.alwaysLow();  // a belt, boots and gems
  stayAway(12 * HOUR);
  while (tryToGive(role(), item(ROBE), EBagType::ipTemp)) {
  }
  // One cell stays free and the temporary bag is full, so the belt fits and the boots and gems
  // have to wait. They are offered again after the next absence, although a minute alone opens no
  // window.
  while (std::ssize(bagOf(role()).stacks) < capacityOf(role()) - 1)
    putStack(role(), newStack(server().world, ROBE));
  press("harvest_btn");
  EXPECT_EQ(bagOf(role()).count(BELT), 1);
  stayAway(MINUTE);
  EXPECT_TRUE(has("ScrollView/row_2") && !has("ScrollView/row_3"));
}

TEST_F(HangupScreens, NoDropIsLostToFullBags) {
  setHangupPlace(role(), CAVERN, 2);
  enterGame();
  server().dice.alwaysLow();  // belts
  // With the temporary bag full, the first belt goes to the main bag. With both full, the second
  // belt shows up in neither, so the count stays 1; it is kept for the reward window and collected
  // once a robe has made room.
  for (const EBagType full : {EBagType::ipTemp, EBagType::ipBag}) {
    while (tryToGive(role(), item(ROBE), full)) {
    }
    skipTime(30 * MINUTE);
    EXPECT_EQ(bagOf(role()).count(BELT), 1);
  }
  stayAway(MINUTE);
  take(role(), {item(ROBE)});
  press("harvest_btn");
  EXPECT_EQ(bagOf(role()).count(BELT), 2);
}

TEST_F(HangupScreens, TheRewardWindowSumsUpWhateverComes) {
  enterGame();
  pushReward({{SILVER, 0, 100},
              {SILVER, 0, 50},
              {EXPERIENCE, 0, 300},
              {STUDY, 0, 20},
              {INGOTS, 0, 9},
              {ITEM, ROBE, 3},
              {ITEM, GEM, 5}},
             0);
  for (const char* path : {"money_node/150", "exp_node/300", "sp_node/20", "ScrollView/row_4/5"})
    EXPECT_TRUE(has(path)) << path;
  EXPECT_FALSE(has("ScrollView/row_5"));

  // A departure in the future counts as no time. The window itself does not cut at a day, as 25
  // hours less 30 seconds show as 24:59. A departure at moment 0 is shown as exactly 24 hours.
  const std::pair<std::int64_t, const char*> cases[] = {{-7200, "离线修行0小时0分钟"},
                                                        {25 * 3600 - 30, "离线修行24小时59分钟"},
                                                        {shortTime(), "离线修行24小时0分钟"}};
  for (const auto& [seconds, text] : cases) {
    // An odd id, a negative count and the largest 32-bit count must not keep the window from
    // opening.
    pushReward({{ITEM, 999, 1}, {ITEM, GEM, -1}, {ITEM, ROBE, INT32_MAX}}, seconds);
    EXPECT_TRUE(has(text)) << text;
  }
  tapAndWait("close_btn");
  EXPECT_FALSE(has("harvest_btn")) << "each push replaces the window of the last";
}

TEST_F(HangupScreens, TheTemporaryBagFollowsTheServerAndIsCollected) {
  trade(role(), {.give = {item(ROBE), item(GEM, 7), item(AMULET)}, .to = EBagType::ipTemp});
  enterGame();
  // The second login sends the same bag again, and the client must still count three stacks, not
  // six.
  enterGame();
  tapAndWait("houseBtn");
  for (const char* path : {"（3/16）", "row_1/LV.5", "row_2/7", "row_3/1"}) EXPECT_TRUE(has(path)) << path;
  EXPECT_FALSE(has("depot_remind_text"));
  shoot("hangup/temporary_bag");
  for (const auto& [cell, name] : {std::pair{"row_1", "青布长衫"}, {"row_2", "一品赤砂石"}}) {
    tapAndWait(std::string(cell) + "/itemNode");
    EXPECT_TRUE(has(name));
    shoot(std::string("hangup/temporary_bag_") + cell);
    tap(pv::Point{700, 60});
  }

  // The robe leaves the first cell, so the gems move up into it with 7 - 2 = 5.
  trade(role(), {.take = {item(ROBE), item(GEM, 2)}, .from = EBagType::ipTemp});
  wait();
  EXPECT_TRUE(has("row_1/5"));
  // With ten more cells the server can hold all twenty stacks: gems, amulet and 18 robes. The
  // window still says 16 of 16, but collecting must bring all 18 robes.
  addCells(role(), 10, EBagType::ipTemp);
  trade(role(), {.give = {item(ROBE, 18)}, .to = EBagType::ipTemp});
  wait();
  EXPECT_TRUE(has("（16/16）"));
  EXPECT_TRUE(has("depot_remind_text"));
  shoot("hangup/temporary_bag_full");

  tapAndWait("btn_gather");
  EXPECT_EQ(bagOf(role()).count(ROBE), 18);
  EXPECT_FALSE(has("btn_gather"));
  EXPECT_FALSE(has("houseBtn"));
}

TEST_F(HangupScreens, AFingerOnTheTemporaryBagOpensWhatItHasPressed) {
  trade(role(), {.give = {item(ROBE), item(GEM, 7), item(AMULET)}, .to = EBagType::ipTemp});
  enterGame();
  tapAndWait("houseBtn");
  const pv::Point finger = middleOf("row_2/itemNode");
  // Taking two gems leaves the pressed stack in its cell, so letting go opens it. Taking the robe
  // moves the amulet under the finger, and then neither the gems nor the amulet may open.
  for (const auto& [taken, opens] : {std::pair{item(GEM, 2), true}, {item(ROBE), false}}) {
    pv::TouchDispatch::down(0, finger);
    trade(role(), {.take = {taken}, .from = EBagType::ipTemp});
    wait();
    pv::TouchDispatch::up(0, finger);
    wait();
    EXPECT_EQ(has("一品赤砂石"), opens);
    EXPECT_FALSE(has("长命金锁"));
    if (opens) tap(pv::Point{700, 60});
  }
}

TEST_F(HangupScreens, AsMuchOfTheTemporaryBagIsCollectedAsThereIsRoomFor) {
  trade(role(), {.give = {item(GEM, 7), item(ROBE, 3)}, .to = EBagType::ipTemp});
  // Two cells are left in the main bag. The gems fill one and a single robe the other, so two of
  // the three robes stay behind.
  give(role(), {item(ROBE, capacityOf(role()) - 2)});
  enterGame();
  tapAndWait("houseBtn");
  tapAndWait("btn_gather");
  EXPECT_EQ(bagOf(role()).count(GEM), 7);
  EXPECT_EQ(bagOf(role(), EBagType::ipTemp).count(ROBE), 2);
  EXPECT_EQ(autoFightCache().getAllTimeItems().size(), 2u);
}

TEST_F(HangupScreens, TheFirstPageReplacesTheTemporaryBagAndLaterOnesAddToIt) {
  trade(role(), {.give = {item(ROBE)}, .to = EBagType::ipTemp});
  enterGame();
  // The page that starts at 0 throws out the robe from the login, and the page that starts at 1 is
  // appended to it.
  for (int start = 0; const int itemId : {GEM, INCENSE})
    server().push(ServerInitBagItem{.type = static_cast<std::uint8_t>(EBagType::ipTemp),
                                    .totalCount = 2,
                                    .startIdx = start++,
                                    .userItem_list = {newStack(server().world, itemId)}});
  wait();
  std::vector<std::int64_t> items;
  for (const auto& stack : autoFightCache().getAllTimeItems()) items.push_back(stack.baseData.wItemId);
  EXPECT_EQ(items, (std::vector<std::int64_t>{GEM, INCENSE}));
}

TEST_F(HangupScreens, TheDemoRoleEarnsWithoutHavingChosenAPlace) {
  enterGame(demoRole());
  stayAway(2 * HOUR, demoRole());
  EXPECT_TRUE(has("离线修行2小时0分钟"));
}

TEST_F(HangupScreens, SkillTogglesAndRepliesThatNothingAsksFor) {
  enterGame(demoRole());
  ModuleManager::open(ModuleType::AUTO_FIGHT, {.values = AutoFightOpening{.index = 2}});
  EXPECT_FALSE(has("OffLine_btn_ensure"));
  // The view is there to fetch because the module was opened just before. A cast to the wrong type
  // would throw here.
  auto& controller = dynamic_cast<AutoFightController&>(*GameController::getCtrl(ModuleType::AUTO_FIGHT));
  auto& module = dynamic_cast<AutoFightModule&>(*controller.getView());
  for (const int bit : {1, 2}) {
    const auto toggle = module.createSkillToggle(bit);
    toggle->setName("toggle_" + std::to_string(bit));
    toggle->setPosition(250.0 * bit, 600);
    module.getRealView()->addChild(toggle);
  }
  // Each tap flips one bit: 0 becomes 1, then 3, and the second tap on the first toggle leaves 2.
  for (const char* name : {"toggle_1", "toggle_2", "toggle_1"}) tap(name);
  EXPECT_EQ(Cache::settingCache().native.hangUseSkills, 2);
  shoot("hangup/skill_toggles");

  controller.requestLoadData();
  // The reply is handed straight to its handler, and its rate must reach the cache whether or not
  // it was asked for.
  controller.onLoadData({.rate = 3});
  wait();
  EXPECT_EQ(server().received.all<ClientGetLoadData>().size(), 1u);
  EXPECT_EQ(autoFightCache().getFirstUpInfo()->rate, 3);
}
