/*
 * Shows a slider that sets the opacity of a picture and the percentage on a label, with one button
 * that moves it at random and one that turns it on and off. A second frame holds three sliders
 * with fixed starting values. The handler captures the picture and the label, so both are made
 * before the slider.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Slider.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr SliderTest() {
  auto gallery = make<Gallery>();
  gallery->title("这是Slider测试");

  auto frame = gallery->frame("newSlider", 220);
  const auto picture = PVUI::newSprite(
      {.x = Gallery::WIDTH / 2, .y = 185, .src = *PVUI::BUTTON_DEFAULT_PARAMS().style.normal.skin.src});
  const auto label =
      PVUI::newLabel({.x = Gallery::WIDTH / 2, .y = 185, .anchorPoint = PVUI::POINT_CENTER, .text = "100%"});
  const auto slider = PVUI::newSlider({.x = Gallery::WIDTH / 2,
                                       .y = 110,
                                       .height = 20,
                                       .percent = 50,
                                       .onChange = [=](PVUI::Slider&, int percent) {
                                         // Opacity runs from 0 to 255. Dividing by 100.0 keeps the
                                         // fraction: 50 percent gives 127.5.
                                         picture->setOpacity(255 * percent / 100.0);
                                         label->setText(std::to_string(percent) + "%");
                                       }});
  // Naming Node::Ptr gives the list a single element type, which three different pointer types
  // would not. The label comes after the picture because both stand at the same place.
  for (const Node::Ptr& node : {Node::Ptr(picture), Node::Ptr(label), Node::Ptr(slider)})
    frame->addChild(node);
  frame->addChild(
      PVUI::newButton({.x = Gallery::column(0, 2), .y = 30, .text = "random", .onClick = [slider] {
                         slider->setPercent(randomNumber(0, 100));
                       }}));
  frame->addChild(
      PVUI::newButton({.x = Gallery::column(1, 2), .y = 30, .text = "enabled", .onClick = [slider] {
                         // The state is asked of the slider at each click, so no separate flag can
                         // drift away from it.
                         slider->setEnabled(!slider->isEnabled());
                       }}));

  frame = gallery->frame("newSlider: percent, enabled", 60);
  // The percentages are 0, 50 and 100, and the middle slider is the disabled one.
  for (int i = 0; i < 3; ++i)
    frame->addChild(PVUI::newSlider({.x = Gallery::column(i, 3),
                                     .y = 30,
                                     .width = 180,
                                     .height = 20,
                                     .percent = 50.0 * i,
                                     .enabled = i != 1}));
  return gallery;
}

}  // namespace UITests
