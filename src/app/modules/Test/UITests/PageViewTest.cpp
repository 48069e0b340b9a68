/*
 * Builds a page view with eight pages and, below it, controls that insert and remove pages. Every
 * page gets a numbered label, and the first three also receive other content, including a tile
 * list and a scroll view that scroll inside their page. In the second frame a radio group chooses
 * the page number that the plus and minus buttons pass to the page view. Page numbers and radio
 * indexes both start at 1, so they are passed on without conversion.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/PageView.h"
#include "app/gamebase/pvui/basic/RadioButton.h"
#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/modules/Test/UITests/Samples.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr PageViewTest() {
  auto gallery = make<Gallery>();
  gallery->title("这是PageView测试");

  constexpr double width = 560, height = 330;
  // The extra 50 leaves 30 below the view, which starts at y = 30, and 20 above it for the border.
  auto frame = gallery->frame("newPageView", height + 50);
  const auto pages =
      PVUI::newPageView({.x = Gallery::WIDTH / 2,
                         .y = 30,
                         .width = width,
                         .height = height,
                         .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                         .numPages = 8,
                         .defaultPage = 2,
                         .scrollThreshold = 50,
                         .style = {.bgColor = PVUI::COLOR_GRAY_B, .pagePoint = {.offset = -30}}});
  addFramed(*frame, pages);
  // Runs from 1 to 8 to match numPages; the number in the text is the page's position at the
  // start, and it moves with the page.
  for (int i = 1; i <= 8; ++i)
    pages->addChildToPage(i, PVUI::newLabel({.x = width / 2,
                                             .y = height - 35,
                                             .anchorPoint = PVUI::POINT_CENTER,
                                             .text = StringUtil::formatText("这是第%d页", i),
                                             .style = {.size = 40, .color = PVUI::COLOR_RED}}));
  // These buttons have no click handler; they serve as content for the page.
  const auto button = [&](int page, double x, double y, const char* text) {
    pages->addChildToPage(page, PVUI::newButton({.x = x, .y = y, .text = text}));
  };
  // 9999 entries in a width of 250, so nearly all of them lie outside the visible part.
  pages->addChildToPage(1, PVUI::newTileList<Sample>({.x = 20,
                                                      .y = 10,
                                                      .width = 250,
                                                      .direction = ScrollView::Horizontal,
                                                      .itemTemplate = newButtonTile,
                                                      .dataProvider = samples(9999),
                                                      .style = {.bgColor = PVUI::COLOR_WHITE},
                                                      .isCancelState = true,
                                                      .onSelectedIndexChange = [] {}}));
  button(1, 420, 180, "btn1");
  button(1, 420, 90, "btn2");
  // The content is 300 by 300 behind a window of 200 by 200, which leaves 100 to scroll in either
  // direction.
  const auto view = PVUI::newScrollView({.x = 40,
                                         .y = 30,
                                         .width = 200,
                                         .height = 200,
                                         .innerWidth = 300,
                                         .innerHeight = 300,
                                         .style = {.bgColor = PVUI::COLOR_BLACK}});
  view->addChild(PVUI::newButton({.x = 100, .y = 200, .text = "scrooView"}));
  // addFramed adds two nodes to a parent, so it is given the page itself and not a page number.
  // The view's coordinates then count from that page.
  addFramed(*pages->getPage(2), view);
  button(2, 420, 130, "btn2");
  button(3, 420, 130, "btn3");

  frame = gallery->frame("insertPage, removePageAtIndex", 130);
  PVUI::RadioGroupParams places{.selectedButtonIndex = 1};
  for (int i = 0; i < 8; ++i) {
    // Subtracting 3.5 centres the eight places: the first lies 210 left of the middle and the last
    // 210 right of it, 60 apart. The labels use the same formula and so stand above their buttons.
    places.dataProvider.push_back({.x = Gallery::WIDTH / 2 + (i - 3.5) * 60, .y = 75});
    frame->addChild(PVUI::newLabel({.x = Gallery::WIDTH / 2 + (i - 3.5) * 60,
                                    .y = 112,
                                    .anchorPoint = PVUI::POINT_CENTER,
                                    .text = i + 1}));
  }
  const auto group = PVUI::newRadioGroup(places);
  frame->addChild(group);
  frame->addChild(
      PVUI::newButton({.x = Gallery::column(1, 4), .y = 25, .text = "+", .onClick = [pages, group] {
                         // The choice is read at the moment of the click. The group keeps its
                         // eight places however many pages there are, and inserting or removing a
                         // page does not move the selection.
                         pages->insertPage(group->getSelectedButtonIndex());
                       }}));
  frame->addChild(
      PVUI::newButton({.x = Gallery::column(2, 4), .y = 25, .text = "-", .onClick = [pages, group] {
                         pages->removePageAtIndex(group->getSelectedButtonIndex());
                       }}));
  return gallery;
}

}  // namespace UITests
