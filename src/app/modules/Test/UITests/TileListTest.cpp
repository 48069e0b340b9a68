/*
 * Shows four tile lists, two that scroll down and two that scroll sideways, with buttons above
 * that change the samples of all four at once. Each list gets its own vector from `samples`, so a
 * change to one leaves the others alone. The frame for the buttons is made first to get its place
 * at the top, but filled last, because the buttons need the finished lists.
 */
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/modules/Test/UITests/Samples.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr TileListTest() {
  auto gallery = make<Gallery>();
  gallery->title("这是TileList测试");
  auto buttons = gallery->frame("", 110);

  auto frame = gallery->frame("newTileList: colCount 3, colCount 1", 270);
  // Fifty samples in three columns make 17 rows, the last with two tiles.
  const auto grid = PVUI::newTileList<Sample>({.x = 60,
                                               .y = 10,
                                               .height = 250,
                                               .colCount = 3,
                                               .itemTemplate = newButtonTile,
                                               .dataProvider = samples(50),
                                               .style = {.bgColor = PVUI::COLOR_WHITE},
                                               .isCancelState = true,
                                               .onSelectedIndexChange = [] {}});
  const auto column = PVUI::newTileList<Sample>({.x = 450,
                                                 .y = 10,
                                                 .height = 250,
                                                 .colCount = 1,
                                                 .itemWidth = 120,
                                                 .itemRowGap = 1,
                                                 .itemColGap = 2,
                                                 .itemTemplate = newLabelTile,
                                                 .dataProvider = samples(9999),
                                                 .onSelectedIndexChange = [] {}});
  addFramed(*frame, grid);
  addFramed(*frame, column);

  frame = gallery->frame("newTileList: rowCount 5, rowCount 1 (点击测试删除动画)", 310);
  // With the direction set to Horizontal it is the rows that are fixed: 9999 samples in five rows
  // make 2000 columns, the last with four tiles.
  const auto rows = PVUI::newTileList<Sample>({.x = 10,
                                               .y = 10,
                                               .width = 250,
                                               .direction = ScrollView::Horizontal,
                                               .rowCount = 5,
                                               .itemColGap = 10,
                                               .itemTemplate = newButtonTile,
                                               .dataProvider = samples(9999),
                                               .style = {.bgColor = PVUI::COLOR_WHITE},
                                               .isCancelState = true,
                                               .onSelectedIndexChange = [] {}});
  // Picking a tile here deletes its sample. The position comes from the change itself, and `true`
  // is the same argument that the deleteData button passes. The other three lists have empty
  // handlers, so there a pick does nothing beyond selecting.
  const auto row = PVUI::newTileList<Sample>(
      {.x = 290,
       .y = 145,
       .width = 370,
       .direction = ScrollView::Horizontal,
       .rowCount = 1,
       .itemRowGap = 1,
       .itemColGap = 2,
       .itemTemplate = newLabelTile,
       .dataProvider = samples(9999),
       .onSelectedIndexChange = [](const auto& change) { change.data->remove(change.selected.pos, true); }});
  addFramed(*frame, rows);
  addFramed(*frame, row);

  // Two lists start with a selection, so the selected look of both kinds of tile can be seen at
  // once.
  grid->setSelected(5);
  column->setSelected(3);
  // Each list turns into a SampleList through its converting constructor, which must not become
  // explicit if this call is to compile. The buttons work through the lists in this order.
  buttons->addChild(newDataButtons({column, row, rows, grid}));
  return gallery;
}

}  // namespace UITests
