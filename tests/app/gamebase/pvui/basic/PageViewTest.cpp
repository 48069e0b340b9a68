/*
 * Checks the paged views: a plain page view, a tiled view filled from data, and a tile list with
 * taps on its items. Page changes are written as the last page followed by the new one, so "12" is
 * a turn from page 1 to page 2. Pages and items count from 1, and 0 stands for no page or no item.
 * Tests run the app for a moment after a drag or a change of data, so that scrolling and layout
 * are finished before they look.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/PageTileList.h"

using namespace pv;

namespace {

struct Pages : Toolkit {
  std::string told;
  // The callback gets the new page first, but the text puts the last page in front.
  PVUI::Callback<PageView&, int, int> tell = [this](PageView&, int now, int last) {
    told += std::to_string(last) + std::to_string(now) + " ";
  };
};

}  // namespace

TEST_F(Pages, EachTurnIsToldOnce) {
  auto view = put(PVUI::newPageView(
      {.x = 100, .y = 100, .width = 400, .height = 200, .numPages = 4, .defaultPage = 2, .onChange = tell}));
  // Opening on page 2 is told as two turns, first onto page 1 and then to the default page.
  EXPECT_EQ(told, "01 12 ");
  told.clear();
  for (const int page : {0, 1, 99}) view->scrollToPage(page);
  // 0 is clamped to page 1 and 99 to page 4. The request for page 1 while it is current tells
  // nothing.
  EXPECT_EQ(told, "21 14 ");
  app.run(0.5);
  told.clear();
  // 90 of the page's 400 do not turn it; the 130 below are enough.
  app.drag({200, 200}, {290, 200});
  app.run(0.5);
  EXPECT_EQ(told, "") << "less than the threshold";
  app.drag({200, 200}, {330, 200});
  app.run(0.5);
  EXPECT_EQ(told, "43 ");
  told.clear();

  // 0 and 5 are no pages and are ignored. Removing 4 and then the current page 3 leaves page 2
  // current, and this move is not told as a turn.
  for (const int page : {0, 5, 4, 3}) view->removePageAtIndex(page);
  EXPECT_EQ(view->getPageNum(), 2);
  EXPECT_EQ(view->getCurPageIndex(), 2);
  EXPECT_EQ(view->addChildToPage(3, make<Node>()), nullptr);
  const auto mark = view->addChildToPage(2, make<Node>(), 0, 7);
  // The new page goes in front of the old second one, so the marked child is now found on page 3.
  view->insertPage(2);
  EXPECT_EQ(view->getChildAtPageByTag(3, 7), mark);
  EXPECT_EQ(told, "");
  view->removeAllPages();
  view->addPage();
  EXPECT_EQ(told, "21 ");
}

TEST_F(Pages, ItemsRunByRowsWithinAPage) {
  std::vector<int> items;
  for (int i = 1; i <= 10; ++i) items.push_back(i);
  auto view = put(PVUI::newPageTileView<int>({.colCount = 4,
                                              .rowCount = 2,
                                              .itemWidth = 50,
                                              .itemHeight = 40,
                                              .itemRowGap = 10,
                                              .itemColGap = 2,
                                              .itemTemplate =
                                                  [] {
                                                    auto label = PVUI::newLabel({.text = "00"});
                                                    return PVUI::Tile<int>(label, [label](int number) {
                                                      label->setString(std::to_string(number));
                                                    });
                                                  },
                                              .dataProvider = items,
                                              .onChange = tell}));
  const auto middle = [&](int pos) { return view->getPositionAtIndex(pos); };
  // Each item takes its gap with it: 4 * (50 + 10) = 240 and 2 * (40 + 2) = 84.
  EXPECT_EQ(view->getContentSize(), (Size{240, 84}));
  EXPECT_EQ(view->getPageNum(), 2);
  // The third cell of the upper row: 2 * 60 + 30 = 90 across and 42 + 21 = 63 up. Item 5 starts
  // the lower row.
  EXPECT_EQ(middle(2), (Point{90, 63}));
  EXPECT_EQ(middle(5), (Point{30, 21}));
  EXPECT_FALSE(app.has("9"));
  view->setMinViewPos(10);
  app.run(0.5);
  // Positions are relative to the item's own page, so item 9 has the place of item 1.
  EXPECT_EQ(middle(9), (Point{30, 63}));
  EXPECT_TRUE(app.has("9") && app.has("10") && !app.has("8"));

  // Ten items less two fill exactly one page of eight, so the second page has to go.
  for (int i = 0; i < 2; ++i) view->deleteData(1);
  app.run(0.5);
  EXPECT_EQ(view->getPageNum(), 1);
  EXPECT_TRUE(app.has("10"));
  view->setDataProvider({});
  EXPECT_EQ(view->getPageNum(), 0);
  told.clear();
  view->insertData(1);
  app.step();
  EXPECT_EQ(told, "01 ");
}

TEST_F(Pages, PlacesMayBeEmpty) {
  std::string taps;
  auto list = put(PVUI::newPageTileList<std::string>(
      {.width = 300,
       .height = 200,
       .colCount = 2,
       .rowCount = 1,
       .pageCount = 2,
       .itemTemplate =
           [] {
             auto label = PVUI::newLabel({.text = "00"});
             return PVUI::Tile<std::string>(label,
                                            [label](const std::string& name) { label->setString(name); });
           },
       .dataProvider = {"a", "b", "c", "d", "e"},
       .onPageChange = [&](int now, int last) { taps += std::to_string(last) + std::to_string(now); },
       .onItemTap = [&](int now,
                        int last) { taps += std::to_string(now) + "<" + std::to_string(last) + " "; }}));
  app.tap("b");
  list->setDataProvider({"a"});
  EXPECT_FALSE(app.has("b"));
  list->updateDataProvider({{2, "new"}, {5, "later"}});
  app.step();
  // The last item is told as 0 again, so the new data has cleared the selection made by the first
  // tap.
  app.tap("new");
  list->createNewPagePim(1);
  // With two places on a page, item 5 is on page 3, two turns away. Places 3 and 4 have no data
  // and leave page 2 empty.
  for (int i = 0; i < 2; ++i) {
    app.drag({250, 100}, {50, 100});
    app.run(0.5);
  }
  EXPECT_TRUE(app.has("later"));
  EXPECT_EQ(taps, "2<0 2<0 1223");
}
