/*
 * Builds a page for trying two kinds of two-state button. A toggle in the first frame is driven by
 * three buttons below it, and the other two frames lay out four samples each, one of toggles and
 * one of flip buttons. The local `frame` is pointed at one frame after another, so a sample goes
 * to whichever frame was made last.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/extends/FlipButton.h"
#include "app/gamebase/pvui/extends/ToggleButton.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

std::shared_ptr<PVUI::ToggleButton> newToggle(double x, double y) {
  const auto caption = [](const char* text) {
    return PVUI::newLabel({.x = 50, .y = 50, .anchorPoint = PVUI::POINT_CENTER, .text = text});
  };
  return PVUI::newToggleButton({.x = x,
                                .y = y,
                                .width = 100,
                                .height = 100,
                                .toggleNode = caption("Toggle"),
                                .distoggleNode = caption("disToggle")});
}

}  // namespace

Node::Ptr ToggleButtonTest() {
  auto gallery = make<Gallery>();

  auto frame = gallery->frame("newToggleButton", 230);
  const auto toggle = newToggle(Gallery::column(1, 3), 130);
  const auto state = PVUI::newLabel(
      {.x = Gallery::column(1, 3), .y = 205, .anchorPoint = PVUI::POINT_CENTER, .text = "enable"});
  frame->addChild(toggle);
  frame->addChild(state);
  // `frame` is captured by reference and read at the call, so a button lands in the frame of that
  // moment. The calls below must therefore come before `frame` is given the next one.
  const auto button = [&](int column, const char* text, std::function<void()> onClick) {
    frame->addChild(PVUI::newButton({.x = Gallery::column(column, 3),
                                     .y = 30,
                                     .width = 180,
                                     .text = text,
                                     .onClick = std::move(onClick)}));
  };
  button(0, "setToggle", [toggle] { toggle->setToggle(!toggle->getToggle()); });
  // The caption is read back from the toggle after the switch, so it shows the state that the
  // toggle itself reports.
  button(1, "setToggleEnable", [toggle, state] {
    toggle->setToggleEnable(!toggle->getToggleEnable());
    state->setText(toggle->getToggleEnable() ? "enable" : "disable");
  });
  button(2, "setRotate", [toggle] { toggle->setRotation(randomNumber(30, 180)); });

  frame = gallery->frame("newToggleButton: isToggle, enabled", 110);
  // Sample 0 is toggled and enabled, 1 is enabled only, 2 is toggled only and 3 is neither.
  for (int i = 0; i < 4; ++i) {
    const auto sample = newToggle(Gallery::column(i, 4), 55);
    sample->setToggle(i % 2 == 0);
    sample->setToggleEnable(i < 2);
    frame->addChild(sample);
  }

  frame = gallery->frame("newFlipButton", 60);
  // Samples 0 and 2 are on, while 2 and 3 have `isFlipY`, so the four combinations come once each.
  for (int i = 0; i < 4; ++i) {
    PVUI::FlipButtonParams params{
        .x = Gallery::column(i, 4),
        .y = 30,
        .anchorPoint = PVUI::POINT_CENTER,
        .isOn = i % 2 == 0,
        .isFlipY = i > 1,
        .bgWidth = 60,
        .bgHeight = 50,
        .style = {.bgSkin = PVUI::uiSkin(UIType::BUTTON, "default_normal", {10, 10, 10, 10})}};
    if (params.isFlipY) params.style.contentSkin.src = ResManager::getRes(ResType::PUBLIC, "arrow_prom");
    frame->addChild(PVUI::newFlipButton(params));
  }
  return gallery;
}

}  // namespace UITests
