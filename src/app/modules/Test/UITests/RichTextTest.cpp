/*
 * Shows two rich texts side by side: one that the buttons below change while it is on screen, and
 * a fixed quest text. Each button runs its action on the first text and then calls `follow`, which
 * fits the grey ground to the text's new size. The radio buttons change the alignment of the same
 * text. At the end the text is filled with the samples, and `follow` runs once more to give the
 * ground its first size.
 */
#include <array>

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/RadioButton.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

// The array takes its length from the list, and both anySample and the loop that fills the text go
// by that length, so a new sample needs no other change. Colours are written here as tables, while
// the quest below also uses hash strings and a call.
constexpr std::array samples{
    "<font style={color={r=255,g=0,b=0,a=255}}>中间文本1</font>",
    "<font style={color={r=0,g=255,b=0,a=255}}>中间文本2</font>",
    "<font style={color={r=0,g=0,b=255,a=255}}>中间文本3</font>",
    "<font style={color={r=255,g=255,b=255,a=255}}>中间文本4</font>",
    "<font style={color={r=0,g=0,b=0,a=255},size=20}>中间文本5</font>"
    "<font style={color={r=0,g=0,b=255,a=255},size=20}>中间文本6</font>",
    "<img src='Agent/icon.png'/>",
    "<img src='Agent/logo.png',width=100,height=40/>",
    "<spx src='Model/Emotion/biaoqing.sprite',action='dui',width=48,height=40/>",
    "<SPX src='Model/Emotion/biaoqing.sprite',action='1'/>",
};

// The bounds are the first and the last index, hence the `- 1`.
const char* anySample() { return samples[static_cast<std::size_t>(randomNumber(0, samples.size() - 1))]; }

// A rich text as screens use it: a quest, with things, names and moods between the words.
constexpr const char* quest =
    "<font style={color='#ffd98a',size=28}>残铃记 · 渡口来客</font>\n"
    "<font style={color='#a9c4b2',size=18}>柳汀村，黄昏</font>\n\n"
    "石老橹<spx src='Model/Emotion/biaoqing.sprite',action='7',width=40,height=40/>把船系好，从怀里摸出"
    "<font style={color=PVUI.getColorType('qua_orange')}>【旧铜铃】</font>，说："
    "<font style={flags=4}>铃舌不见了。</font>\n\n"
    "去<btn text='磨坊',width=90,height=36,isOrangeStyle=true/>找"
    "<font style={color='#43b2ff',flags=2}>阿谷</font>，她捡到过一片会响的铁。\n\n"
    "<font style={color='#7fd6c2'}>奖励：</font><img "
    "src='UI/public/icon_money_1.png',width=32,height=32/>120  "
    "<img src='UI/public/icon_money_2.png',width=32,height=32/>5";

}  // namespace

Node::Ptr RichTextTest() {
  auto gallery = make<Gallery>();
  const auto frame = gallery->frame("newRichText", 640);
  // The ground starts with no size of its own and stays that way until `follow` has measured the
  // text.
  const auto ground = PVUI::newLayerColor({.width = 0, .height = 0, .color = PVUI::COLOR_GRAY_C});
  frame->addChild(ground, -100);
  const auto text = PVUI::newRichText({.y = 640,
                                       .style = {.size = 20,
                                                 .color = PVUI::COLOR_BLUE,
                                                 .outline = 2,
                                                 .outlineColor = PVUI::COLOR_GRAY_6,
                                                 .verticalSpace = 10}});
  frame->addChild(text);
  const auto follow = [ground](PVUI::RichText& changed) {
    // The size is read on the next frame and not at once after the change. The ground then goes
    // below the text's own position by the height: a text at 640 that is 200 high puts the ground
    // at 440, so it ends where the text starts. A new action that changes the text's size has to
    // come through here too, or the ground keeps its old size.
    changed.onNextFrame([ground](const Node::Ptr& self) {
      const Size size = self->getContentSize();
      ground->setContentSize(size);
      ground->setPosition(self->getPositionX(), self->getPositionY() - size.height);
    });
  };

  frame->addChild(PVUI::newRichText(
      {.x = 240,
       .y = 640,
       .width = 430,
       .text = quest,
       .style = {
           .size = 22, .color = PVUI::getColorType("text_normal1"), .outline = 0, .verticalSpace = 6}}));

  const auto controls = gallery->frame("", 100);
  const auto buttons = PVUI::newHBox({.y = 50, .margin = 10, .autoSize = true});
  // `act` is a plain function pointer, so the actions below can't capture anything and get the
  // text as their argument. The click handler holds its own copies of `text`, `act` and `follow`,
  // because it runs long after this function has returned.
  const auto button = [&](const char* caption, void (*act)(PVUI::RichText&)) {
    buttons->addChild(PVUI::newButton({.width = 126, .text = caption, .onClick = [text, act, follow] {
                                         act(*text);
                                         follow(*text);
                                       }}));
  };
  button("setText", [](PVUI::RichText& self) { self.setText(anySample()); });
  button("appendText", [](PVUI::RichText& self) { self.appendText(anySample()); });
  button("clear", [](PVUI::RichText& self) { self.setText(""); });
  button("setWidth", [](PVUI::RichText& self) { self.setWidth(randomNumber(200, 600)); });
  button("newline", [](PVUI::RichText& self) { self.appendText("\n"); });
  controls->addChild(buttons);

  controls->addChild(
      PVUI::newLabel({.y = 15, .anchorPoint = PVUI::POINT_LEFT_CENTER, .text = "设置对齐方式："}));
  controls->addChild(
      PVUI::newRadioGroup({.x = 170,
                           .y = 15,
                           .dataProvider = {{.x = 0}, {.x = 50}, {.x = 100}},
                           .selectedButtonIndex = 2,
                           .onChange = [text](PVUI::RadioButton&, int index, PVUI::RadioEvent) {
                             // Indexes count from 1 here: the three buttons stand for left, centre
                             // and right in that order, and the selected index of 2 is the middle
                             // one, centre.
                             text->setHorizontalAlignment(index == 1   ? HAlign::Left
                                                          : index == 2 ? HAlign::Center
                                                                       : HAlign::Right);
                           }}));

  // The std::string is needed because a `const char*` and a literal can't be added. The line break
  // puts each sample on a line of its own.
  for (const char* sample : samples) text->appendText(std::string(sample) + "\n");
  follow(*text);
  return gallery;
}

}  // namespace UITests
