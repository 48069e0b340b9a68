/*
 * Shows buttons in their states and styles, in three frames. The first compares the two basic
 * looks, the second styles each state by itself and lets one button enable another, and the third
 * stretches a skin to a large size.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamedefine/client/UIType.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr ButtonTest() {
  auto gallery = make<Gallery>();

  auto frame = gallery->frame("newButton", 140);
  for (const bool orange : {false, true}) {
    const double y = orange ? 30 : 105;
    // Returns the button, so that a state can be set on it after it is made; the samples without
    // such a call keep the default state.
    const auto button = [&](int column, const char* text) {
      auto sample =
          PVUI::newButton({.x = Gallery::column(column, 4), .y = y, .text = text, .isOrangeStyle = orange});
      frame->addChild(sample);
      return sample;
    };
    button(0, orange ? "橙色" : "Basic Button");
    button(1, "按住")->setSelected(true);
    button(2, "不可用")->setEnabled(false);
    button(3, "标题比按钮长得多");
  }

  frame = gallery->frame("newButton: style, setEnabled", 130);
  const auto skin = [](const char* name) { return PVUI::uiSkin(UIType::BUTTON, name, {10, 10, 10, 10}); };
  // The three states differ in font size, 20, 12 and 30, as well as in colour and skin, so that a
  // change of state shows at a glance.
  const auto btnA = PVUI::newButton(
      {.x = Gallery::column(0, 4),
       .y = 100,
       .width = 100,
       .text = "btn_A",
       .style = {.normal = {.label = {.size = 20, .color = PVUI::COLOR_RED, .outline = 1},
                            .skin = skin("default_normal")},
                 .selected = {.label = {.size = 12,
                                        .color = PVUI::COLOR_YELLOW,
                                        .outline = 2,
                                        .outlineColor = PVUI::COLOR_BLUE},
                              .skin = skin("default_selected")},
                 .disabled = {.label = {.size = 30, .color = PVUI::COLOR_GRAY_C, .outline = 3},
                              .skin = skin("default_disabled")}}});
  frame->addChild(btnA);
  frame->addChild(
      PVUI::newButton({.x = Gallery::column(0, 4), .y = 40, .width = 100, .text = "btn_B", .onClick = [btnA] {
                         // Toggles, so the next press undoes this one. The handler holds the other
                         // button by shared pointer, since it runs after this function has
                         // returned.
                         btnA->setEnabled(!btnA->isEnabled());
                       }}));
  frame->addChild(
      PVUI::newButton({.x = Gallery::column(1, 4),
                       .y = 70,
                       .style = {.normal = {.skin = PVUI::uiSkin(UIType::BUTTON, "close_normal")}}}));

  frame = gallery->frame("newButton: 450 × 100", 110);
  // The edges of 10 given by `skin` stay unstretched while the middle fills 450 × 100.
  frame->addChild(
      PVUI::newButton({.x = Gallery::WIDTH / 2,
                       .y = 55,
                       .width = 450,
                       .height = 100,
                       .text = "aaa",
                       .style = {.normal = {.label = {.size = 50}, .skin = skin("default_normal")},
                                 .selected = {.skin = skin("default_selected")}}}));
  return gallery;
}

}  // namespace UITests
