/*
 * Plays the treasure hunt of activity 2036 by tapping cells of the board. A turned cell without
 * the chest shows its distance, counted in rows plus columns. Turns are free at first and then
 * cost coins; the chest brings credit and, once accepted, a new board. Low dice fix the place of
 * the chest, on which all the hints below rest. A tap during a turn is ignored, so tests wait for
 * TURN between two cells.
 */
#include "ActivityTest.h"
#include "rules/activity/Credit.h"
#include "schema/remote/activity.h"

using namespace standin;
using Proto::Game::IActivityProxy;

namespace {

constexpr int TREASURE_HUNT = 2036;
constexpr double TURN = 1.2;

struct TreasureHunt : ActivityTest {
  /// On a board of 8 × 4, in the middle of its view.
  void tapCell(int row, int column) {
    // Cells are 80 wide and the origin is the middle of the board. Rows count downwards while y
    // grows upwards: row 1, column 1 lies at (-280, 120).
    tap(find("board")->convertToWorldSpace({(column - 4.5) * 80, (2.5 - row) * 80}));
  }
};
using TreasureHuntScreens = TreasureHunt;

}  // namespace

TEST_F(TreasureHunt, HintsLeadToTheChestAndItsCredit) {
  server().dice.alwaysLow();  // it lies under the first cell that is no corner
  activity(TREASURE_HUNT).progress.set("free_time", 3);
  give(role(), {coins(500)});
  enterGame();
  openActivity(TREASURE_HUNT);
  EXPECT_TRUE(has("剩2/5次"));
  tapCell(4, 8);
  tapCell(4, 8);  // costs nothing more
  wait(TURN);
  // The chest is in row 1, column 2. From row 4, column 8 that is 3 + 6 = 9 steps; from row 1,
  // column 4 it is 2.
  EXPECT_TRUE(has("board/9")) << "the longest way";
  tapCell(1, 4);
  wait(TURN);
  EXPECT_TRUE(has("board/2"));
  EXPECT_TRUE(has("剩10/10次")) << "now for coins";
  EXPECT_FALSE(Cache::activityCache().isActivityCanGet(activity(TREASURE_HUNT).id));

  tapCell(1, 2);
  wait(0.5);
  tapCell(2, 1);  // not while one turns
  waitFor("找到宝箱！获得50信誉");
  EXPECT_EQ(creditOf(role()), 50);
  // The two free turns are gone by now, so this third one has cost all 500 coins.
  EXPECT_EQ(getProperty(role(), Define::PropertyIndex::P_COIN), 0);
  // Five taps, three flips: the second tap on the corner and the one during a turn were not sent.
  EXPECT_EQ(server().received.all<IActivityProxy::flipChest>().size(), 3u);
  tap("收下");
  wait();
  EXPECT_FALSE(has("board/2")) << "a new board";
  tapCell(1, 1);
  waitFor("银币不足");
}

TEST_F(TreasureHunt, AHugeOrEmptyBoardDoesNoHarm) {
  // A board far too large, one without cells, and sides whose product would overflow 64 bits. The
  // page has to open with each of them.
  for (const std::int64_t side : {std::int64_t{10000}, std::int64_t{0}, INT64_MAX}) {
    pv::Json& content = activity(TREASURE_HUNT).showContent;
    content.set("viewData", pv::Json(content["viewData"]).set("width", side).set("height", side));
    enterGame();
    openActivity(TREASURE_HUNT);
    EXPECT_TRUE(has("翻一格："));
  }
}

TEST_F(TreasureHuntScreens, TurningAndFound) {
  server().dice.alwaysLow();
  enterGame(demoRole());
  openActivity(TREASURE_HUNT);
  for (const auto& [row, column] : {std::pair(3, 3), {2, 6}, {1, 4}}) {
    tapCell(row, column);
    wait(TURN);
  }
  tapCell(2, 2);
  // 0.75 of the 1.2 seconds, so the cell is caught in mid-turn.
  wait(0.75);
  shoot("activity/treasure_hunt_turning");
  // The turn must be over before the next tap, or that tap would be lost.
  wait();
  tapCell(1, 2);
  wait(2);
  shoot("activity/treasure_hunt_found");
}
