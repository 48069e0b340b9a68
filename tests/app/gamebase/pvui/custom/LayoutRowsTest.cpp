/*
 * Drags rows of a one-column tile list and reads back which of them stand open. The fill callback
 * hands each row, with the id of its item, to the shared swipes object, and openRows turns the x
 * of the applyItem children into one character per row, 'o' for a negative x.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"

using LayoutRows = Toolkit;

TEST_F(LayoutRows, ASwipeToTheLeftOpensOneRowAtATime) {
  std::shared_ptr<PVUI::TileList<int>> list;
  // list is still null here. The callback holds it by reference, so it must not run before put()
  // has assigned it.
  PVUI::SwipedRows swipes([&] { list->updataAllItem(); });
  const auto fill = [&](const Layout& row, int id) { swipes.fill(row, "applyItem", id); };
  list = put(
      PVUI::newTileList<int>({.height = 700,
                              .colCount = 1,
                              .itemTemplate = PVUI::rowsFrom<int>("0_UIEdit/guild_apply_item.layout", fill),
                              .dataProvider = {7, 8, 9}}));
  const auto openRows = [&] {
    app.run(0.1);
    std::string open;
    for (int pos = 1; pos <= 3; ++pos)
      open += pv::LayoutFile::child("applyItem", list->getNode(pos))->getPositionX() < 0 ? 'o' : '-';
    return open;
  };
  const auto swipe = [&](int row, double way) {
    // Aims at the middle of a row 72 high, counted down from the list's top at 700: row 1 gives
    // 664, row 3 gives 520.
    const pv::Point start{300, 700 - 72 * (row - 0.5)};
    app.drag(start, start + pv::Point{way, 0});
    return openRows();
  };
  EXPECT_EQ(swipe(1, -80), "o--");
  EXPECT_EQ(swipe(3, -80), "--o");
  EXPECT_EQ(swipe(2, 80), "---");
  EXPECT_EQ(swipe(2, -80), "-o-");
  // Item 8 was open in row 2 and moves to row 3 with the new data, so the open state has to move
  // with its id.
  list->setDataProvider(std::vector<int>{1, 7, 8});  // it belongs to the item, not to its place
  EXPECT_EQ(openRows(), "--o");
}
