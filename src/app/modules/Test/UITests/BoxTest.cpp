/*
 * Shows three boxes that lay out their children: a row, a column and a grid of buttons, each
 * filled by `fill`. The row and the column stand in two panels drawn as one border frame, and the
 * column has a white ground that shows the size it worked out for itself.
 */
#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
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
  // Laid out at once, because `BoxTest` reads the size of the column right after this call.
  box.forceDoLayout();
}

}  // namespace

Node::Ptr BoxTest() {
  auto gallery = make<Gallery>();
  const auto panels = gallery->frame("newBorderFrame", 330);
  // Each panel is 330 wide with a gap of 10, so the second begins at 340; `line` is the height of
  // the rule between the caption and the samples.
  constexpr double width = 330, gap = 10, height = 320, line = 270;
  std::vector<BorderFrame> frames;
  for (const double x : {0.0, width + gap}) {
    frames.push_back({.x = x, .w = width, .h = height, .type = BorderFrame::Border, .style = 3});
    frames.push_back(
        {.x = x + 2, .y = line, .w = width - 4, .type = BorderFrame::HorizontalLine, .style = 3});
  }
  panels->addChild(PVUI::newBorderFrame(frames));
  const auto caption = [&](double x, const char* text) {
    panels->addChild(
        PVUI::newLabel({.x = x, .y = line + 25, .anchorPoint = PVUI::POINT_CENTER, .text = text}));
  };
  caption(width / 2, "HBox");
  caption(width * 1.5 + gap, "VBox");

  const auto row = PVUI::newHBox({.x = 5,
                                  .y = line / 2,
                                  .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                  .margin = 10,
                                  .autoSize = true,
                                  .linearGravity = Gravity::CenterVertical});
  fill(*row, 3, {100, 50}, {0, 50});
  panels->addChild(row);
  const auto column = PVUI::newVBox({.x = width + gap + 40,
                                     .y = line / 2,
                                     .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                     .margin = 5,
                                     .autoSize = true,
                                     .linearGravity = Gravity::CenterHorizontal});
  fill(*column, 4, {100, 40}, {50, 0});
  // Must come after `fill`, which gives the column its size, and before the column is added, so
  // that it lies behind. The column is anchored at its left centre, hence the half height taken
  // off.
  panels->addChild(PVUI::newLayerColor({.x = column->getPositionX(),
                                        .y = line / 2 - column->getContentSize().height / 2,
                                        .width = column->getContentSize().width,
                                        .height = column->getContentSize().height,
                                        .color = PVUI::COLOR_WHITE}));
  panels->addChild(column);

  // Seven buttons in four columns make rows of four and three. With the gaps that is 540 × 90,
  // which fits the frame of 100.
  const auto grid = PVUI::newMultiHBox(
      {.x = Gallery::WIDTH / 2, .anchorPoint = PVUI::POINT_CENTER_BOTTOM, .col = 4, .xGap = 20, .yGap = 10});
  fill(*grid, 7, {120, 40}, {0, 0});
  gallery->frame("newMultiHBox", 100)->addChild(grid);
  return gallery;
}

}  // namespace UITests
