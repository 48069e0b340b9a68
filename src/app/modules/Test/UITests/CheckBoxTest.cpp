/*
 * Shows check boxes, two of which control a third: one passes on its tick, the other whether it is
 * enabled.
 */
#include "app/gamebase/pvui/basic/CheckBox.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr CheckBoxTest() {
  auto gallery = make<Gallery>();

  auto frame = gallery->frame("newCheckBox", 130);
  const auto box = [&](PVUI::CheckBoxParams params, double x, double y) {
    params.x = x;
    params.y = y;
    auto sample = PVUI::newCheckBox(params);
    frame->addChild(sample);
    return sample;
  };
  box({}, 40, 95);
  // Begins ticked and disabled, in step with the two boxes that drive it: the first begins ticked,
  // the second has no tick set.
  const auto captioned =
      box({.selected = true,
           .enabled = false,
           .text = "我是带文本的CheckBox",
           .style = {.label = {.normal = {.size = 30, .color = PVUI::COLOR_YELLOW}, .disabled = {.size = 30}},
                     .labelOffset = Point{10, 0}}},
          200, 95);
  box({.selected = true, .onChange = [captioned](CheckBox&, bool on) { captioned->setSelected(on); }}, 40,
      35);
  box({.onChange = [captioned](CheckBox&, bool on) { captioned->setEnabled(on); }}, 200, 35);

  frame = gallery->frame("newCheckBox: selected, enabled", 50);
  // Gives the four combinations in turn: off and on while enabled, then off and on while disabled.
  for (int i = 0; i < 4; ++i)
    box({.selected = i % 2 == 1, .enabled = i < 2, .text = i < 2 ? "可用" : "不可用"}, 40 + 165 * i, 25);
  return gallery;
}

}  // namespace UITests
