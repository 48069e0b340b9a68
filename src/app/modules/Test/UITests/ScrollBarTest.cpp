/*
 * Shows a scroll bar whose position is written to a label beside it, and a second, horizontal bar
 * that has no handler.
 */
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/ScrollBar.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr ScrollBarTest() {
  auto gallery = make<Gallery>();
  gallery->title("这是ScrollBar测试");
  auto frame = gallery->frame("newScrollBar", 270);
  const auto label = PVUI::newLabel(
      {.x = 180, .y = 135, .anchorPoint = PVUI::POINT_CENTER, .text = "0", .style = {.size = 35}});
  const auto bar = PVUI::newScrollBar({.x = 80, .y = 10});
  // The cast cuts off the fraction, so 37.9 shows as 37. The handler shares ownership of the
  // label.
  bar->registerScrollBarChangeHandler(
      [label](PVUI::ScrollBar&, double percent, double) { label->setText(static_cast<int>(percent)); });
  frame->addChild(bar);
  frame->addChild(label);
  frame->addChild(PVUI::newScrollBar({.x = 340, .y = 125, .direction = ScrollView::Horizontal}));
  return gallery;
}

}  // namespace UITests
