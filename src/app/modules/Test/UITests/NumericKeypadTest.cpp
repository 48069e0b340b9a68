/*
 * Shows three keypads, each with a label that repeats the number typed. The helper add completes
 * the parameters, creates both controls and connects them through the click callback. The first
 * keypad sets a maximum value, and the other two replace the key map.
 */
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/extends/NumericKeypad.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

/// The keypad with the number that it writes below it.
void add(const Node::Ptr& frame, PVUI::KeypadParams params) {
  const auto text = PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER, .text = "请输入"});
  // Overwrites the caller's anchor, input flag and callback, so setting these before the call has
  // no effect.
  params.anchorPoint = PVUI::POINT_CENTER_TOP;
  params.enableInput = true;
  params.onClick = [text](PVUI::Keypad&, const std::string& number) { text->setText(number); };
  const auto pad = PVUI::newKeypad(params);
  // The keypad hangs down from params.y, so its lower edge is at y minus its height. The size is
  // known only once the keypad has been created, which is why the label is placed this late.
  text->setPosition(params.x, params.y - pad->getContentSize().height - 30);
  frame->addChild(text);
  frame->addChild(pad);
}

}  // namespace

Node::Ptr NumericKeypadTest() {
  auto gallery = make<Gallery>();
  constexpr int most = 10000000;

  auto frame = gallery->frame("newKeypad: maxValue", 350);
  add(frame, {.x = Gallery::WIDTH / 2, .y = 330, .maxValue = most});
  frame->addChild(PVUI::newLabel({.x = Gallery::WIDTH,
                                  .y = 26,
                                  .anchorPoint = PVUI::POINT_RIGHT_CENTER,
                                  .text = "最大值" + std::to_string(most)}));

  frame = gallery->frame("newKeypad: map", 280);
  using Row = std::vector<PVUI::KeypadParams::Entry>;
  const Row first{{1, "1"}, {2, "2"}, {3, "3"}};
  const PVUI::KeypadParams small{
      .style = {.normal = {.label = {.size = 20}}}, .gap = Size{10, 20}, .keySize = Size{50, 40}};
  auto pad = small;
  pad.x = Gallery::column(0, 2);
  pad.y = 270;
  pad.map = {first,
             {{4, "4"}, {5, "5"}, {6, "6"}},
             {{7, "7"}, {8, "8"}, {9, "9"}},
             {{0, "0"}, {PVUI::NUMERICKEY_CLEAR, "del"}, {PVUI::NUMERICKEY_BACK, "←"}}};
  add(frame, pad);
  // Starts again from the shared settings, so nothing of the first pad carries over.
  pad = small;
  pad.x = Gallery::column(1, 2);
  pad.y = 270;
  // Rows of unequal length, three keys and then four, with the same key code used twice.
  pad.map = {first,
             {{0, "0"},
              {PVUI::NUMERICKEY_CLEAR, "del"},
              {PVUI::NUMERICKEY_BACK, "←"},
              {PVUI::NUMERICKEY_BACK, "←"}}};
  add(frame, pad);
  return gallery;
}

}  // namespace UITests
