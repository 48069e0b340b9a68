/*
 * Checks a recycling list of text rows by the cells it creates and by where the rows stand on
 * screen. Each test works on a list that is already laid out, and reads positions in units of
 * rows, so that fractions show a slide in progress. Indices passed to the list and reported by it
 * start at one.
 */
#include "GameTest.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Chat/ChatUI/ChatMemberList.h"

namespace {

/// Ten rows "a" to "j" at a pitch of 50, of which four fit.
class ChatMembers : public GameTest {
 protected:
  void SetUp() override {
    enterGame();
    // Counts each cell the list asks for; reused cells only get a new text through the setter and
    // leave the count alone.
    const auto newRow = [this] {
      ++created;
      const auto row = PVUI::newNode({.width = 200, .height = 40});
      const auto label = PVUI::newLabel();
      row->addChild(label);
      return PVUI::Tile<std::string>(row, [label](const std::string& name) { label->setText(name); });
    };
    list = ChatMemberList::newList<std::string>(
        {.geometry = {.y = 500, .itemH = 40, .itemGap = 10},
         .dataProvider = {"a", "b", "c", "d", "e", "f", "g", "h", "i", "j"},
         .itemTemplate = newRow,
         .onSelectedIndexChange = [this](const ChatMemberList::Selection& selection) {
           selections.emplace_back(selection.index, selection.lastIndex);
         }});
    LayerManager::add2TopLayer(list);
    run(0.4);
  }
  /// In rows below the top of the view.
  double placeOf(const char* name) const { return (660 - find(name)->screenRect().y) / 50; }

  std::shared_ptr<ChatMemberList::List<std::string>> list;
  std::vector<std::pair<int, int>> selections;
  int created = 0;
};

TEST_F(ChatMembers, CellsAreMadeOnlyForRowsInViewOrNearTheSelection) {
  EXPECT_EQ(created, 4);
  list->setSelected(3);
  step();
  EXPECT_EQ(created, 7);
  // The height 680 falls into the top row, reported as 1. The -1 in the first pair means that
  // nothing was selected before.
  tap(pv::Point{100, 680});
  EXPECT_EQ(selections, (std::vector<std::pair<int, int>>{{3, -1}, {1, 3}}));

  // Scrolling to 9 puts that row last in view, so "f" to "i" fill the four places. The 11 lies
  // past the end and changes nothing.
  list->setSelected(10);
  list->scrollTo(9);
  list->scrollTo(11);
  run(0.1);
  EXPECT_EQ(placeOf("f"), 0);

  list->setDataProvider({"x"});
  run(0.1);
  EXPECT_EQ(placeOf("x"), 0);
}

TEST_F(ChatMembers, RowsSlideToTheirNewPlaces) {
  // After 0.17 seconds the slide is about halfway: "a" on its way from 0 to 2 is near 1, "b" from
  // 1 to 0 near 0.5.
  list->moveToIndex(1, 3);
  run(0.17);
  EXPECT_NEAR(placeOf("a"), 1, 0.2);
  EXPECT_NEAR(placeOf("b"), 0.5, 0.1);
  run(0.3);
  EXPECT_EQ(placeOf("a"), 2);
  EXPECT_EQ(created, 4);

  // An index beyond the end is refused. The valid insert gives b, z, c, a, d, and the removal of
  // "b" comes while that slide is still running; the final places must be right all the same.
  EXPECT_FALSE(list->insertCellByIndex(12, "z"));
  EXPECT_TRUE(list->insertCellByIndex(2, "z"));
  run(0.17);
  EXPECT_NEAR(placeOf("c"), 1.5, 0.1);
  EXPECT_TRUE(list->removeCellByIndex(1));
  run(0.3);
  EXPECT_EQ(placeOf("z"), 0);
  EXPECT_EQ(placeOf("d"), 3);
}

}  // namespace
