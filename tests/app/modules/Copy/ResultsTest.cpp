// The screens that end a run, fed with results that no entry has led to.
#include "DungeonTest.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/pvui/public/PublicSweepWindows.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamebase/queries/MaterialCopyQueries.h"
#include "app/managers/LayerManager.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/Copy/CopyEntrance/CopyEntranceGeneral.h"
#include "app/modules/Copy/CopyResultCustomView.h"
#include "app/modules/TaskDialog/TaskDialogEvents.h"
#include "config/Hangup.h"

using Define::ECopyType;
using namespace EventType;
using namespace Protos;

namespace {

constexpr int COUNT = 128;  // the kind of report that opens a result
constexpr pv::Point BESIDE{375, 300};
using Items = std::vector<std::pair<int, std::int64_t>>;

class ResultScreens : public DungeonTest {
 protected:
  // Walks the tree depth first and lists what its item cells hold, in child order, so a comparison
  // fixes the order as well as the contents. A cell ends the walk: its own children are not
  // visited, and one without data adds nothing.
  static Items itemsIn(const pv::Node::Ptr& node) {
    if (const auto cell = std::dynamic_pointer_cast<ItemCell>(node)) {
      const ItemData* item = cell->getItemData();
      return item ? Items{{item->getItemCode(), item->getItemAmount()}} : Items{};
    }
    Items items;
    for (const auto& child : node->getChildren())
      std::ranges::copy(itemsIn(child), std::back_inserter(items));
    return items;
  }
};

}  // namespace

TEST_F(ResultScreens, ASecondResultUpdatesThePanelAndBadRewardsAreSkipped) {
  enterGame();
  Heard covers(TASK_DIALOG_FULL_SCREEN_CHANGE);
  push(ServerSendFubenResult{.type = 1});
  EXPECT_FALSE(has("copy_result"));
  // The tap follows as soon as the screen has settled and must not dismiss the result that early.
  server().push(ServerSendFubenResult{.type = COUNT});
  settle();
  tap(BESIDE);
  EXPECT_TRUE(has("copy_result")) << "nobody has seen it yet";
  // isFirst alone does not announce a first clearing; result has to be 1 too, as in the next test.
  // With num1 left out there is no record to praise either.
  push(ServerSendFubenResult{.type = COUNT, .isFirst = 1, .result = 0});
  EXPECT_FALSE(has("新纪录！") || has("continueBtn"));
  // Rewards are split at # into entries and at the comma into code and amount. Of the seven
  // entries here just 20049,2 and 28151,4 survive: the others have an amount of 0, a code that is
  // no number, no amount, no text at all, or a code too large for an int.
  push(ServerSendFubenResult{
      .type = COUNT, .num1 = 2, .str1 = "20049,2#20123,0#x,3#20123##9999999999,1#28151,4"});
  EXPECT_TRUE(has("新纪录！"));
  EXPECT_EQ(itemsIn(find("copy_result/rewards")), (Items{{20049, 2}, {28151, 4}}));
  tap(BESIDE);
  EXPECT_FALSE(has("copy_result"));
  // The later reports refreshed the open panel, so there is one event for covering the screen and
  // one for uncovering it.
  ASSERT_EQ(covers.size(), 2U);
  EXPECT_TRUE(covers[0].isOn && !covers[1].isOn);
}

TEST_F(ResultScreens, TheFirstClearingWaitsBehindTheResultWhateverFollows) {
  enterAsChampion();
  const ServerSendFubenResult cleared{.type = COUNT, .isFirst = 1, .result = 1, .fbid = MILL};
  push(cleared);
  push(ServerExitFuben{});
  EXPECT_THROW(tap("continueBtn"), std::exception) << "the result covers it";
  const auto winner = find("winner")->getChildren().at(0);
  EXPECT_TRUE(std::dynamic_pointer_cast<UIPublic::ShowEntity>(winner)) << "the player's own figure";
  tap(BESIDE);
  wait(1);
  EXPECT_FALSE(has("copy_result"));
  tap("continueBtn");
  wait(1);

  // The same report in a fight: now both windows have to wait, and the plain result that arrives
  // after it must not wipe out the first clearing.
  standin::startFight(role(), {.monsterIds = {401020010}});
  waitUntil([] { return mode() == MainUIModes::TRUN_COMBAT; });
  push(cleared);
  push(ServerSendFubenResult{.type = COUNT});
  EXPECT_FALSE(has("copy_result") || has("continueBtn"));
  watchFight();
  wait();
  tap(BESIDE);
  // The result has been dismissed, but the first clearing has not been confirmed. The server does
  // not report it a second time, so the client must carry it over the reconnection itself.
  server().drop();
  wait();
  press("快速重连", 6);
  EXPECT_TRUE(has("continueBtn")) << "nobody tells it again";
}

TEST_F(ResultScreens, AFirstClearingThatWaitsForTheEndOfAFightOutlastsALostLine) {
  enterAsChampion();
  standin::startFight(role(), {.monsterIds = {401020010}});
  waitUntil([] { return mode() == MainUIModes::TRUN_COMBAT; });
  push(ServerSendFubenResult{.type = COUNT, .isFirst = 1, .result = 1, .fbid = MILL});
  EXPECT_FALSE(has("continueBtn"));
  // Unlike in the test above, the line is lost while the fight still holds the window back.
  server().drop();
  wait();
  press("快速重连", 6);
  EXPECT_TRUE(has("continueBtn"));
}

TEST_F(ResultScreens, WithoutAVisitTheModuleHasNothingToShow) {
  enterGame();
  ModuleManager::open(ModuleType::COPY);
  EXPECT_FALSE(ModuleManager::isOpened(ModuleType::COPY));
}

TEST_F(ResultScreens, TowerDefenceAndEliteDungeonsHaveLinesOfTheirOwn) {
  standin::raiseToLevel(role(), 50);
  enterGame();
  HeardNames heard(MAGIC_TOWER_OPEN_REWARD_WINDOW, SHOW_COPY_ENTRANCE);
  // One row for each kind: the line its result must show and the events that closing it must send.
  // take() has to empty the list between rows, or the tower's event would still be there when
  // defence expects none.
  const struct {
    ECopyType kind;
    const char *name, *line;
    std::vector<std::string> onClosing;
  } kinds[] = {{ECopyType::ECopyTower, "tower", "最高纪录：9层", {"MAGIC_TOWER_OPEN_REWARD_WINDOW"}},
               {ECopyType::ECopyDefense, "defence", "本次守住：7波", {}},
               {ECopyType::ECopyEliteCopy, "elite", "用时：2分5秒", {"SHOW_COPY_ENTRANCE"}}};
  for (const auto& [kind, name, line, onClosing] : kinds) {
    // Filled by position, so the order of the fields counts. The 7 returns as the waves held, the
    // 9 as the record floor and the 125 as 2 minutes 5 seconds.
    push(ServerSendFubenResult{COUNT, 1, 7, 9, 500, 125, 80, static_cast<int>(kind), MILL, "20049,2"});
    EXPECT_TRUE(has(line));
    EXPECT_EQ(itemsIn(find("copy_result/rewards")).size(), kind == ECopyType::ECopyEliteCopy ? 3U : 1U);
    shoot(std::string("dungeons/result_") + name);
    has("查看奖励") ? tap("查看奖励") : tap(BESIDE);
    EXPECT_EQ(heard.take(), onClosing);
  }
}

TEST_F(ResultScreens, AKindWithRowsOfItsOwnShowsThemUnlessItWasSwept) {
  enterGame();
  const auto rowsOf = [](const ServerSendFubenResult& info) {
    CopyResultData::Rows rows;
    CopyResultCustomView::newCopyReward(info, rows);
    return rows;
  };
  featureQueries<MaterialCopyQueries>().getCopyResultViewData.answer(
      std::make_shared<CopyResultData>(CopyResultData{.getCustomNodeData = rowsOf, .isNoAutoHide = true}));
  // num5 is still 0 here, which keeps both windows shut; once it is set to 9 below, the same
  // report opens the one with its own rows.
  ServerSendFubenResult result{.type = COUNT, .num4 = 50, .num7 = static_cast<int>(ECopyType::ECopyMaterial)};
  push(result);
  EXPECT_FALSE(has("copy_custom_result") || has("copy_result"));
  result.num5 = 9;
  push(result);
  // The amount of 0 drops out, 28151,3 stays, and the 50 in num4 appears as item 30310006 after
  // it.
  result.str1 = "20049,0#28151,3";
  push(result);
  tap(BESIDE);
  EXPECT_EQ(itemsIn(find("copy_custom_result")), (Items{{28151, 3}, {30310006, 50}}));
  CopyResultCustomView::close();
  EXPECT_FALSE(has("copy_custom_result"));
}

TEST_F(ResultScreens, TheTranscriptShowsTheRiseOfItsFloor) {
  enterGame();
  for (const auto& [floor, rise] : {std::pair{5, hangupconfig().firstPassBossFloor[0]},
                                    std::pair{6, hangupconfig().nextPassBossFloor[0]}}) {
    // The result names the dungeon but not the floor, so the cavern's state has to arrive before
    // it.
    push(ServerSendCavernInfo{{{CAVERN, static_cast<std::uint16_t>(floor)}}});
    Cache::autoFightCache().setHangUpInfo({.expValue = 900, .lilianValue = 120, .moneyValue = 300});
    push(ServerSendFubenResult{.isFirst = 1,
                               .result = 1,
                               .fbid = CAVERN,
                               .item_list = {{0, 21005, 1}, {0, 20049, 7}, {0, 4711, 1}}});
    // The cached 900 is the value after the rise, and the window works back to the one before: a
    // rise of 100 would give 800/m and (↑100).
    EXPECT_EQ(find("ImgText1")->caption(), std::to_string(900 - rise) + "/m");
    EXPECT_EQ(find("queenText1")->caption(), "(↑" + std::to_string(rise) + ")");
    EXPECT_TRUE(find("count_text[1]")->caption().starts_with("LV."));
    EXPECT_EQ(find("count_text[2]")->caption(), "7");
    EXPECT_EQ(find("ScrollView_1")->getPosition().x, 135);
    shoot("dungeons/transcript");
    tap("closeBtn");
    wait();
  }
}

TEST_F(ResultScreens, ASweepShowsPassAfterPassAndThenItsButtons) {
  enterGame();
  Heard closings(COPY_SWEEP_CLOSE_PANEL);
  Heard repeats(COPY_SWEEP_OVER_NOTITY);
  // Held by reference, so setting it later changes the answer that the window already open gets.
  bool isLast = false;
  const auto window = UIPublic::createSweepWind({.overCall =
                                                     [] {
                                                       return UIPublic::SweepWindParams::Again{2, "再来"};
                                                     },
                                                 .checkNextFunc = [&isLast](int) { return isLast; },
                                                 .getCostFunc = [] { return 20; }});
  LayerManager::add2WindowLayer(window);
  wait(0.7);
  EXPECT_TRUE(has("第1次扫荡.."));

  const Proto::Game::SSweepDrop drop{.rewards = {{3, 20049, 2}, {3, 28151, 1}}};
  window->notityRewardStart({.copyCode = CAVERN, .drops = {drop, drop, drop}});
  window->stopRewardAction();
  // Passes count from 0, so three drops leave the window at 2 while its caption says 3.
  EXPECT_EQ(window->getArrivedFloor(), 2);
  waitFor("再来");
  wait();
  EXPECT_TRUE(has("第3次扫荡"));
  shoot("dungeons/sweep");
  tap("再来");
  ASSERT_EQ(repeats.size(), 1U);
  EXPECT_EQ(std::pair(repeats[0].time, repeats[0].copyCode), std::pair(2, CAVERN));

  // Now no repeat may be offered, and the closing event must name the dungeon of the latest sweep,
  // not that of the first.
  isLast = true;
  window->sweepAgain();
  window->notityRewardStart({.copyCode = MILL, .drops = {drop}});
  waitFor("确定");
  EXPECT_FALSE(has("再来"));
  tap("确定");
  EXPECT_EQ(closings.at(0).copyCode, MILL);
}

TEST_F(ResultScreens, PicturesAreCroppedToCoverAndEntranceDropsAreRefilled) {
  using namespace CopyEntranceBgImage;
  enterGame();
  const std::string wide = "Frame/copytas/glow.png", tall = "Icon/Bust/default.png";  // 400 × 200, 400 × 500
  // The crop keeps the shape of the target and is as large as the picture allows: a square out of
  // 400 × 200 is 200 × 200, and the surplus width of 200 is split evenly, which starts it at 100.
  EXPECT_EQ(create(wide, {80, 80})->textureRect(), (pv::Rect{100, 0, 200, 200}));
  // The point {0, 1} moves the surplus to one end: x starts at 0, and in the tall picture y starts
  // at 500 - 400 = 100. An empty name leaves the picture as it was.
  const auto cover = create(wide, {80, 80}, {0, 1});
  cover->updateRes("");
  EXPECT_EQ(cover->textureRect(), (pv::Rect{0, 0, 200, 200}));
  cover->updateRes(tall);
  EXPECT_EQ(cover->textureRect(), (pv::Rect{0, 100, 400, 400}));
  EXPECT_EQ(cover->getContentSize(), (pv::Size{80, 80}));
  // 0.95 of 400 is 380; half the clip width less gives 330, but a clip 100 wide must start at 300
  // at the latest. Vertically 100 - 25 = 75 fits as it is.
  EXPECT_EQ(createSprClip(wide, {.size = {100, 50}, .point = {0.95, 0.5}, .isConvertMid = true}, {10, 10})
                ->textureRect(),
            (pv::Rect{300, 75, 100, 50}));
  // Here the point is in pixels. Centring on 20 would start at -30, so the clip stays at 0;
  // vertically it starts at 120 - 25 = 95. The offset is where the point lies inside the clip: 20
  // and 25.
  EXPECT_EQ(createSprClipEx(wide, {100, 50}, {20, 120}, true).offset, (pv::Point{20, 25}));

  const auto panel = CopyEntranceGeneral::createGeneralEntrance({.dropItems = {20049, 20123, 28151}});
  panel->updateDropItmes({25120, 28112});
  EXPECT_EQ(itemsIn(panel), (Items{{25120, 0}, {28112, 0}}));
}
