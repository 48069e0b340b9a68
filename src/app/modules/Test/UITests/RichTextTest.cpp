#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

constexpr const char* samples[] = {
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

}  // namespace

Node::Ptr RichTextTest() {
  auto gallery = make<Gallery>();
  auto frame = gallery->frame("newRichText", 500);
  const auto text = PVUI::newRichText({.x = 20,
                                       .y = 480,
                                       .style = {.size = 20,
                                                 .color = PVUI::COLOR_BLUE,
                                                 .outline = 2,
                                                 .outlineColor = PVUI::COLOR_GRAY_6,
                                                 .verticalSpace = 10}});
  for (const char* sample : samples) text->appendText(std::string(sample) + "\n");
  frame->addChild(text);
  return gallery;
}

}  // namespace UITests
