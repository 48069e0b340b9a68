/*
 * Plays through the character window and the windows opened from it (titles, renaming,
 * achievements, level-up), and compares what they show with the role on the server. A test
 * prepares the role, enters the game, goes to a window and then reads its texts by node path. The
 * role can also change on the server during play, and a wait has to stand between such a change
 * and its check, so that the news can reach the client. The CharacterScreens tests walk the same
 * windows to take pictures.
 */
#include "GameTest.h"
#include "Tampering.h"
#include "app/common/Date.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/nodes/Label.h"
#include "engine/widgets/ScrollView.h"
#include "rules/Properties.h"
#include "rules/Trade.h"
#include "schema/binary/achieve.h"
#include "schema/binary/common.h"
#include "schema/binary/title.h"

using Cache::playerCache;

namespace {

class CharacterWindows : public GameTest {
 protected:
  // The button has to belong to the character window, which the first press opens. The game must
  // have been entered before.
  void open(std::string_view button) {
    press("head_bg");
    press(button);
  }
};
using CharacterScreens = CharacterWindows;

}  // namespace

// The limit is level 10: at 9 the button only brings a message and the character window stays, at
// 10 it opens the titles. The level rises while the window is open, so its figures must change
// without reopening it.
TEST_F(CharacterWindows, TitlesOpenAtTheirLevelAndTheFiguresFollow) {
  standin::raiseToLevel(role(), 9);
  enterGame();
  open("heroBtn2");
  EXPECT_TRUE(has("等级不足，称号尚未开启"));
  EXPECT_EQ(text("heroTitlrName"), "无");
  EXPECT_EQ(text("帮会/../numText"), "无");

  standin::raiseToLevel(role(), 10);
  wait(3);
  EXPECT_EQ(text("natureBg/numText[1]"), "10");
  press("heroBtn2");
  EXPECT_TRUE(has("no_titles"));
  EXPECT_FALSE(has("heroName"));
  press("closeBtn");
  EXPECT_TRUE(has("heroName"));
}

TEST_F(CharacterWindows, ANameIsSentUnlessItIsEmptyAndTheDialogWaitsForTheServer) {
  enterGame();
  const OtherPlayer& neighbour = join("石头");
  open("alterBtn");
  press("renameBtn");
  // The field is still empty at the first press, so nothing may have gone to the server. The
  // message that comes instead is closed with 确定.
  EXPECT_TRUE(server().received.all<Protos::ClientChangeActorName>().empty());
  press("确定");

  typeInto("TextField_1", demoRole().name());
  // The first name belongs to another role. The dialog must outlast this attempt, or the next
  // typeInto() would find no field.
  press("renameBtn");
  typeInto("TextField_1", "听雨");
  press("renameBtn");
  EXPECT_FALSE(has("renameBtn"));
  EXPECT_EQ(text("heroName"), "听雨");
  EXPECT_TRUE(has("king/听雨"));
  EXPECT_EQ(neighbour.last<Protos::ServerOtherActorAppear>().actorName, "听雨");
}

TEST_F(CharacterWindows, ANameWhoseAnswerWasLostWithTheLineIsNotSaidToBeTaken) {
  enterGame();
  open("alterBtn");
  typeInto("TextField_1", "听雨");
  // The server has made the change but its answer never arrives. The dialog must close all the
  // same, as the role already bears the name.
  loseAnswerTo([&] { press("renameBtn"); });
  EXPECT_EQ(role().name(), "听雨");
  EXPECT_FALSE(has("renameBtn"));
}

TEST_F(CharacterWindows, ATitleIsActivatedDisplayedCountedDownAndLost) {
  enterGame(demoRole());
  press("head_bg");
  EXPECT_EQ(text("帮会/../numText"), "汀上会");
  press("heroBtn2");
  EXPECT_THAT(text("title_3/numText"), testing::EndsWith("暴击率+1.5%"));
  press("title_2/frameBtn");
  tap("leftBtn");
  EXPECT_TRUE(has("leftBtnShow"));
  press("rightBtnShow");
  EXPECT_EQ(playerCache().getHeroTitleName(), 2);
  EXPECT_EQ(text("nameShowText"), "护村人");
  EXPECT_EQ(text("showBg/numText"), text("oneText"));
  EXPECT_FALSE(has("title_1/jihuoImg"));

  // Seven days less 600 seconds are skipped. With the 1.5 seconds waited, a little under ten
  // minutes remain, hence 0:9: and the seconds left out of the check.
  skipTime(7 * 24 * 3600 - 600);
  wait(1.5);
  EXPECT_THAT(text("youxiaoNum"), testing::StartsWith("0:9:"));
  // These 600 seconds pass the end of the title: its countdown and row go, and the name shown
  // falls back to 无.
  skipTime(600);
  wait(1.5);
  EXPECT_FALSE(has("youxiaoNum"));
  EXPECT_FALSE(has("title_2"));
  EXPECT_EQ(text("nameShowText"), "无");

  // The answer takes 1.2 seconds, so the titles window is closed before it arrives. The character
  // window first still says 无 and must pick up the title by itself.
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef) { return 1.2; };
  const std::string first = text("title_1/nameText");
  press("title_1/frameBtn");
  press("rightBtnShow");
  press("closeBtn");
  EXPECT_EQ(text("heroTitlrName"), "无");
  wait(1);
  EXPECT_EQ(text("heroTitlrName"), first);
}

TEST_F(CharacterWindows, AnAchievementIsPreviewedThenClaimedAndSinksBelowTheClaimableOnes) {
  standin::raiseToLevel(role(), 19);
  enterGame();
  open("heroBtn4");
  EXPECT_EQ(text("loadText"), "2/20");
  EXPECT_TRUE(has("finishBtn2/warning")) << "its reward waits behind the other tab";
  EXPECT_EQ(text("小有所成/../clickGetText"), "19/20");
  // At 19/20 the reward can't be claimed yet, so pressing its icon shows it without sending a
  // request. The tap in the corner closes the preview.
  press("row_1/iconBtn");
  EXPECT_TRUE(server().received.all<Protos::ClientReqGetReward>().empty());
  tap(pv::Point{20, 20});

  standin::raiseToLevel(role(), 20);
  wait(3);
  press("finishBtn2");
  press("row_1/clickGetText");
  EXPECT_EQ(server().last<Protos::ClientReqGetReward>().id, 1001u);
  waitFor("获得银币×500");
  EXPECT_EQ(text("row_1/achieveName"), "小有所成");
  // The claimed achievement has moved from row_1 to row_3, below the two that can still be
  // claimed. It bears the day of the claim and has no icon any more.
  EXPECT_EQ(text("row_3/clickGetText"), createDate().asString("YYYY.MM.DD"));
  EXPECT_FALSE(has("row_3/iconBtn"));
  // Two rewards are left. A claimed row sinks, so row_1 is a different achievement at the second
  // press, and the warning goes once both are taken.
  for (int i = 0; i < 2; ++i) press("row_1/iconBtn");
  EXPECT_FALSE(has("finishBtn2/warning"));
}

TEST_F(CharacterWindows, EachLevelUpViewClosesByItsOwnTimerOrAtATap) {
  enterGame();
  // Read before the rise, because the cache holds the new value afterwards.
  const int oldLife = playerCache().getMaxHp();
  standin::raiseToLevel(role(), 2);
  wait(1);
  EXPECT_EQ(text("textNode4/numText"), std::to_string(oldLife));
  EXPECT_EQ(text("textNode4/nummText"), std::to_string(playerCache().getMaxHp()));
  for (const std::string row : {"textNode1", "textNode2", "textNode3", "textNode4"})
    EXPECT_GT(std::stoi(text(row + "/nummText")), std::stoi(text(row + "/numText"))) << row;
  // The second rise comes a second after the first. Its view must still stand 1.4 seconds later,
  // so a timer left from the first view may not close it.
  standin::raiseToLevel(role(), 3);
  wait(1.4);
  EXPECT_EQ(text("lvText"), "3");
  tap(pv::Point{20, 20});
  wait(0.2);
  EXPECT_FALSE(has("level_up"));
}

// CharacterScreens is an alias of the fixture, which gives the picture tests a suite name of their
// own with the same helpers.
TEST_F(CharacterScreens, Full) {
  enterGame(demoRole());
  press("head_bg");
  shoot("character/info");
  press("heroBtn1");
  shoot("character/rank");
  press("tipBtn");
  EXPECT_TRUE(has("侠义令"));
  tap(pv::Point{375, 900});
  EXPECT_FALSE(has("侠义令"));
  press("closeBtn");
  press("heroBtn2");
  press("title_3/frameBtn");
  shoot("character/titles");
  press("closeBtn");
  press("heroBtn3");
  shoot("character/renown");
  EXPECT_TRUE(has("600/1000") && has("混个脸熟")) << "his own school knows him";
  press("tipBtn");
  EXPECT_TRUE(has("tipBg"));
  tap(pv::Point{375, 600});
  press("closeBtn");
  press("heroBtn4");
  press("finishBtn2");
  shoot("character/achieved");
  press("closeBtn");
  press("alterBtn");
  shoot("character/rename");
}

TEST_F(CharacterScreens, Fresh) {
  enterGame();
  standin::raiseToLevel(role(), 10);
  // A short wait catches the level-up view while it is open. The longer one after the picture lets
  // it close by its own timer, so that it doesn't cover the button pressed next.
  wait();
  shoot("character/level_up");
  wait(2);
  open("heroBtn4");
  shoot("character/achievements");
  find<pv::ScrollView>("ScrollView_1")->jumpToBottom();
  shoot("character/last_achievements");
  press("closeBtn");
  press("heroBtn2");
  shoot("character/no_titles");
}
