/*
 * Shows slide switches in two frames: a default one above a large one with its own texts, and a
 * pair that start on and off. The large switch passes its state on to the default one, which has
 * to exist before it.
 */
#include "app/gamebase/pvui/extends/SlideSwitch.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr SlideSwitchTest() {
  auto gallery = make<Gallery>();
  auto frame = gallery->frame("newSlideSwitch", 240);
  const auto first =
      PVUI::newSlideSwitch({.x = Gallery::WIDTH / 2, .y = 190, .anchorPoint = PVUI::POINT_CENTER});
  frame->addChild(first);
  // The link runs one way: moving this switch sets `first`, while `first` has no handler and
  // leaves this one as it is.
  frame->addChild(
      PVUI::newSlideSwitch({.x = Gallery::WIDTH / 2,
                            .y = 70,
                            .width = 300,
                            .height = 100,
                            .anchorPoint = PVUI::POINT_CENTER,
                            .textON = "ON标签",
                            .textOFF = "OFF标签",
                            .style = {.padding = {10, 10, 8, 6}},
                            .onChange = [first](PVUI::SlideSwitch&, bool on) { first->setOn(on); }}));

  frame = gallery->frame("newSlideSwitch: isOn", 70);
  // The switch that starts on goes in the left column, 0 of 2, and the other in column 1.
  for (const bool on : {true, false})
    frame->addChild(PVUI::newSlideSwitch({.x = Gallery::column(on ? 0 : 1, 2),
                                          .y = 35,
                                          .anchorPoint = PVUI::POINT_CENTER,
                                          .isOn = on,
                                          .textON = "开",
                                          .textOFF = "关"}));
  return gallery;
}

}  // namespace UITests
