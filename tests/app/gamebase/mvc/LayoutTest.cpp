// Access to the nodes of a layout by name. The login's tests cover its everyday use.
#include <numeric>

#include "Toolkit.h"
#include "app/gamebase/mvc/Layout.h"
#include "engine/widgets/ScrollView.h"

using namespace pv;
using LayoutByName = Toolkit;

// Thirty-seven rows in three columns need 13 lines of 100, so the inner height is 1300. Row 5 is
// second in the second line: x is 5 + 220 = 225 and y is 1300 - 2 * 100 = 1100. Row 37 stands
// alone in the last line, at y 0.
TEST_F(LayoutByName, RowsFillAGridFromTheTopAndReplaceEarlierOnes) {
  const auto ui = Layout::load("0_UIEdit/test_screens.layout");
  put(ui.root());
  int tapped = 0;
  const auto show = [&](int count) {
    std::vector<int> numbers(static_cast<std::size_t>(count));
    std::iota(numbers.begin(), numbers.end(), 1);
    ui.setRows(
        "screens", numbers,
        {.layout = "0_UIEdit/test_screens_item.layout", .height = 100, .left = 5, .columns = 3, .width = 220},
        [&](const Layout& row, int number) {
          row.setText("open", number);
          row.onTap("open", [&tapped, number] { tapped = number; });
        });
    return ui.get<ScrollView>("screens")->getInnerContainerSize().height;
  };

  EXPECT_EQ(show(37), 1300);
  EXPECT_EQ(ui.get("row_5")->getPosition(), (Point{225, 1100}));
  EXPECT_EQ(ui.get("row_37")->getPosition(), (Point{5, 0}));
  app.tap("5");
  EXPECT_EQ(tapped, 5);

  // Two rows need one line of 100, less than the view is high. The container then keeps the view's
  // height, and the line hangs from its top rather than resting on the bottom.
  const double viewHeight = show(2);
  EXPECT_EQ(viewHeight, ui.get("screens")->getContentSize().height);
  EXPECT_EQ(ui.get("row_1")->getPositionY(), viewHeight - 100);
  EXPECT_EQ(ui.in("row_2").getText("open"), "2");
  EXPECT_FALSE(app.has("5"));
}

TEST_F(LayoutByName, AWrongNameOrKindNamesTheFile) {
  const auto ui = Layout::load("0_UIEdit/test_screens.layout");
  // Matches on a part of the message, so the wording around the file name may change freely.
  const auto namesTheFile = testing::ThrowsMessage<Error>(testing::HasSubstr("test_screens.layout"));
  EXPECT_THAT([&] { ui.setVisible("nothing", true); }, namesTheFile);
  EXPECT_THAT([&] { ui.setText("screens", "a list has no text"); }, namesTheFile);
  EXPECT_THAT([&] { ui.setPicture("hint", "a.png"); }, namesTheFile);
}
