/*
 * Fills a frame with 56 buttons, each of which opens a context menu tied to itself. With buttons
 * near every edge of the frame and menus of random length, the placing of the menu can be tried in
 * many spots.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/custom/ContextMenu.h"
#include "app/modules/Test/OtherTests/OtherTests.h"

using namespace pv;

namespace OtherTests {
namespace {

void openMenu(PVUI::Button& button) {
  PVUI::ContextMenu::Params menu{.referNode = button.shared_from_this()};
  // Drawn anew at each tap, so the same button shows menus of different lengths.
  const int count = UITests::randomNumber(1, 10);
  for (int i = 1; i <= count; ++i) menu.items.push_back({.caption = "选项" + std::to_string(i)});
  PVUI::ContextMenu::show(menu);
}

}  // namespace

Node::Ptr ContextMenuTest() {
  auto gallery = make<UITests::Gallery>();
  const auto frame = gallery->frame("ContextMenu", 8 * 60);
  // Row 0 is at the top: its y is 30 + 60 * 7 = 450, and row 7 is at 30, which fills the height of
  // 480.
  for (int row = 0; row < 8; ++row)
    for (int column = 0; column < 7; ++column)
      frame->addChild(
          PVUI::newButton({.x = UITests::Gallery::column(column, 7),
                           .y = 30 + 60.0 * (7 - row),
                           .width = 90,
                           .height = 45,
                           .text = "btn_" + std::to_string(row) + "_" + std::to_string(column),
                           .style = {.normal = {.label = {.size = 18}}},
                           .paddingX = 3,
                           .onClick = [](PVUI::Button& button, std::string_view) { openMenu(button); }}));
  return gallery;
}

}  // namespace OtherTests
