/*
 * Shows text inputs in two frames: two that differ in size and colours, then one for passwords and
 * one for numbers.
 */
#include "app/gamebase/pvui/basic/TextInput.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr TextInputTest() {
  auto gallery = make<Gallery>();
  gallery->title("这是TextInput测试");
  auto frame = gallery->frame("newTextInput", 70);
  frame->addChild(PVUI::newTextInput(
      {.y = 15,
       .placeHolder = "goooooood!",
       .style = {.label = {.color = PVUI::COLOR_RED}, .placeHolder = {.color = PVUI::COLOR_GRAY_9}}}));
  frame->addChild(PVUI::newTextInput(
      {.x = 250,
       .y = 10,
       .width = 300,
       .height = 50,
       .placeHolder = "Please input text!",
       .style = {.label = {.color = PVUI::COLOR_YELLOW}, .placeHolder = {.color = PVUI::COLOR_GRAY_C}}}));

  frame = gallery->frame("Password, Numeric", 70);
  // The password field starts with a text, so its masking can be seen without typing.
  frame->addChild(PVUI::newTextInput(
      {.y = 15, .text = "柳汀村", .placeHolder = "密码", .inputFlag = TextField::Flag::Password}));
  // Takes at most six characters, and its placeholder stands in for a number.
  frame->addChild(PVUI::newTextInput(
      {.x = 250, .y = 15, .placeHolder = "0", .maxLength = 6, .inputMode = TextField::Mode::Numeric}));
  return gallery;
}

}  // namespace UITests
