/*
 * Fills a paced list with rows and checks how it grows and that it keeps its scroll position. Rows
 * are handed over as creators, so the list can build a few at once and the rest in later frames.
 */
#include "GameTest.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Activity/Kit/PacedList.h"
#include "app/modules/Activity/Kit/RankRow.h"

namespace {

struct Toplists : GameTest {
  std::shared_ptr<PacedList> show(int count) {
    start();
    const auto list = pv::make<PacedList>(pv::Size{710, 500});
    list->setPosition(20, 400);
    LayerManager::layers().windowLayer->addChild(PVUI::newLayerColor());
    LayerManager::layers().windowLayer->addChild(list);
    std::vector<ActivityRow> rows;
    for (int rank = 1; rank <= count; ++rank)
      rows.push_back({.creator = [rank] {
        // Odd ranks show what was spent and even ones what is needed, so the screenshot has both
        // kinds of row.
        const bool isReached = rank % 2 == 1;
        return newRankRow({rankCell(80, rank), textCell(190, "杜守田", isReached ? "消费：1200" : ""),
                           textCell(230, "10阶4星/10阶5星"),
                           rewardCell(200, {{3, 20049, 5}, {3, 25140, 1}}, isReached ? "" : "需1000")});
      }});
    list->setRows(rows);
    return list;
  }
};
using ToplistScreens = Toplists;

}  // namespace

TEST_F(Toplists, BeginWithFiveRowsAndGrowByOneEachFrame) {
  const auto list = show(12);
  // Five rows stand before a frame has run. About three frames fit into 0.05 seconds, which makes
  // some eight of the twelve.
  EXPECT_EQ(list->getRowCount(), 5);
  run(0.05);
  EXPECT_GT(list->getRowCount(), 5);
  EXPECT_LT(list->getRowCount(), 12);
  run(1);
  EXPECT_EQ(list->getRowCount(), 12);
  list->setRows({});
  run(0.1);
  EXPECT_EQ(list->getRowCount(), 0);
}

TEST_F(Toplists, KeepTheirPlaceWhenTheyAreRenewed) {
  const auto list = show(0);
  std::vector<ActivityRow> rows;
  for (int rank = 1; rank <= 40; ++rank)
    rows.push_back({.creator = [rank] {
      const auto row = PVUI::newNode({.width = 700, .height = 80});
      row->setName("row_" + std::to_string(rank));
      return row;
    }});
  list->setRows(rows);
  run(1);
  // Forty rows of 80 are 3200 high in a view of 500. The ninth begins at 640, so it comes into
  // view only by this drag of 400.
  drag({300, 450}, {300, 850});
  const pv::Rect row = find("row_9")->screenRect();
  // No frame runs between the two, so the second renewal meets a list that is still growing, and
  // the position has to outlast both.
  for (int push = 0; push < 2; ++push) list->setRows(rows);
  run(1);
  EXPECT_EQ(find("row_9")->screenRect(), row);
}

TEST_F(ToplistScreens, Rows) {
  show(8);
  run(1);
  shoot("activity/toplist");
}
