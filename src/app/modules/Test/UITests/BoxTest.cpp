#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

/// Buttons of growing sizes.
void fill(PVUI::Box& box, int count, Size first, Size growth) {
  for (int i = 0; i < count; ++i)
    box.addChild(PVUI::newButton({.width = first.width + i * growth.width,
                                  .height = first.height + i * growth.height,
                                  .text = "button" + std::to_string(i + 1)}));
  box.forceDoLayout();
}

}  // namespace

Node::Ptr BoxTest() {
  auto gallery = make<Gallery>();
  const auto row = PVUI::newHBox({.x = Gallery::WIDTH / 2,
                                  .y = 80,
                                  .anchorPoint = PVUI::POINT_CENTER,
                                  .margin = 10,
                                  .autoSize = true,
                                  .linearGravity = Gravity::CenterVertical});
  fill(*row, 3, {100, 50}, {0, 50});
  gallery->frame("newHBox", 160)->addChild(row);

  const auto column = PVUI::newVBox({.x = Gallery::WIDTH / 2,
                                     .y = 100,
                                     .anchorPoint = PVUI::POINT_CENTER,
                                     .margin = 5,
                                     .autoSize = true,
                                     .linearGravity = Gravity::CenterHorizontal});
  fill(*column, 4, {100, 40}, {50, 0});
  addFramed(*gallery->frame("newVBox", 200), column);

  const auto grid = PVUI::newMultiHBox(
      {.x = Gallery::WIDTH / 2, .anchorPoint = PVUI::POINT_CENTER_BOTTOM, .col = 4, .xGap = 20, .yGap = 10});
  fill(*grid, 7, {120, 40}, {0, 0});
  gallery->frame("newMultiHBox", 100)->addChild(grid);
  return gallery;
}

}  // namespace UITests
