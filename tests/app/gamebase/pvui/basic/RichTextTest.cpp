/*
 * Follows rich text from the markup reader to the shown control. The first tests turn decoded
 * elements into a short notation and compare that; the later ones put rich text and gradual labels
 * on the stage and check their size, caption and embedded controls. Text that comes from players
 * or cannot be read must still end up as plain words within sensible limits.
 */
#include "Toolkit.h"
#include "app/common/HtmlUtil.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/GradualLabel.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/richText/RichHtmlReader.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "art/Painter.h"

using namespace pv;

namespace {

std::string dump(const PVUI::MarkupValue& value) {
  // The order of the checks decides the notation. A value that is no flag, text or number and has
  // no fields is taken for a colour, so an empty table would be written as one too.
  if (const auto flag = value.flag()) return *flag ? "true" : "false";
  if (value.markup()) return "'" + value.text() + "'";
  if (value.number()) return value.text();
  if (value.table().empty()) {
    const Color color = value.color().value_or(Color{});
    return "rgb " + std::to_string(color.r) + " " + std::to_string(color.g) + " " + std::to_string(color.b);
  }
  std::string all;
  for (const auto& [name, field] : value.table()) all += (all.empty() ? "" : " ") + name + "=" + dump(field);
  return "{" + all + "}";
}

/// "font[a] br[] font{size=2}[b]"
std::string dump(const std::string& markup) {
  std::string all;
  for (const auto& [kind, params, text] : PVUI::decodeHtmlText(markup))
    all += (all.empty() ? "" : " ") + kind + (params.table().empty() ? "" : dump(params)) + "[" + text + "]";
  return all;
}

}  // namespace

TEST_F(Toolkit, MarkupIsReadAsElements) {
  // Markup on the left, its elements or "error" on the right. Numbers are written out in plain
  // form, so -4.5e1 becomes -45 and 0x10 becomes 16. The colour call is evaluated, with 1e, ba, 16
  // giving 30, 186, 22, while any other call such as os.exit() is refused. Table entries without a
  // name are numbered from 1.
  const std::pair<const char*, const char*> cases[] = {
      {"", ""},
      {"a<br/>b", "font[a] br[] font[b]"},
      {"a< br / >b", "font[a] br[] font[b]"},
      {"<FONT style={size=2}>a</FONT>b", "font{style={size=2}}[a] font[b]"},
      {"<font></font>", "font[]"},
      {"<font style={color=PVUI.htmlColor2Rgb('#1eba16')}>a</font>", "font{style={color=rgb 30 186 22}}[a]"},
      {"<img src='a/b.png' width=100 height=-4.5e1/>", "img{src='a/b.png' width=100 height=-45}[]"},
      {"<btn text=\"1  'x'\",on = true,{}/>", "error"},
      {"<btn text=\"1  'x'\",on = true,/>", "btn{text='1  'x'' on=true}[]"},
      {"<ming creator='x',creatorParams={1,0x10 b={'c'}}/>",
       "ming{creator='x' creatorParams={1=1 2=16 b={1='c'}}}[]"},
      // What nobody closes or opens vanishes, what stands around it stays.
      {"1 < 2", "font[1 < 2]"},
      {"1 <a and 3> 2", "font[1 ] font[ 2]"},
      {"love <3 you> all", "font[love ] font[<3 you>] font[ all]"},
      {"a</font>b<img src='c'>d", "font[a] font[b] font[d]"},
      {"<font style={size=1}>a<font style={size=2}>b</font>", "font[a] font{style={size=2}}[b]"},
      {"<font style={size=1}>a<br/>b</font>", "font{style={size=1}}[a] font[b]"},
      {"<font style={size=os.exit()}>a</font>", "error"},
      {"<font style={size=1a}>a</font>", "error"},
      {"<font a={{{{{{{{{{1}}}}}}}}}}>a</font>", "error"},
      {"<font a='b>a</font>", "error"},
  };
  for (const auto& [markup, elements] : cases) {
    // Stays like this when decoding throws, so refused markup can be listed in the same table.
    std::string read = "error";
    try {
      read = dump(markup);
    } catch (const Error&) {
    }
    EXPECT_EQ(read, elements) << markup;
  }
}

TEST_F(Toolkit, WordsOfPlayersAreNeverMarkup) {
  // Holds a whole tag and both kinds of quotes, and has to come back unchanged as the text of a
  // single element.
  const std::string name = "<btn text='x'/>\"'";
  EXPECT_EQ(dump(HtmlUtil::formatString(literal(name), "#ff0000")),
            "font{style={color='#ff0000'}}[" + name + "]");
  // Unescaped, the words would close the quoted text and set a font of their own.
  auto text = put(PVUI::newRichText({.text = HtmlUtil::formatBMFData({"',font='x", "font/vip.fnt", 4})}));
  EXPECT_TRUE(app.has("',font='x"));
}

TEST_F(Toolkit, RichTextGrowsAndWraps) {
  Painter::add("pearl.png", {"icon", {40, 40}});
  auto text = put(PVUI::newRichText({.x = 100, .y = 900, .text = "one\ntwo"}));
  EXPECT_EQ(text->getText(), "one<br/>two");
  const Size two = text->getSize();
  text->appendText("two");
  // Appended text continues the last line instead of starting a new one.
  EXPECT_EQ(text->getSize().height, two.height);
  EXPECT_EQ(text->caption(), "one\ntwotwo");
  text->setText("two");
  const double word = text->getSize().width;
  text->appendText("<img src='pearl.png',scale=0.5,width=900/>");
  // The scale turns the 40 wide picture into 20 and the width of 900 is ignored. The height is
  // that of one line, half of the two measured before.
  EXPECT_EQ(text->getSize(), (Size{word + 20, two.height / 2}));
  text->setText();
  EXPECT_EQ(text->getSize(), Size{});

  const std::string line = "行行复行行，与君生别离。";
  text->setText(line + line + line);
  EXPECT_GT(text->getSize().width, 600);
  text->setWidth(300);
  // Lays the text out again for the width set before; the height then exceeds two lines.
  text->formatText();
  EXPECT_EQ(text->getSize().width, 300);
  EXPECT_GT(text->getSize().height, two.height);
}

TEST_F(Toolkit, RichTextHoldsControls) {
  auto text = put(PVUI::newRichText(
      {.x = 100,
       .y = 900,
       .text = "去<btn "
               "text='渡口',width=120,height=40,isOrangeStyle=true,style={normal={label={size=22}}}/>吧"}));
  const auto button = app.find<PVUI::Button>("渡口");
  EXPECT_EQ(button->getContentSize(), (Size{120, 40}));
  EXPECT_EQ(button->getTitleRenderer()->style().size, 22);
  // The creator has to be registered before the markup that names it is set. Its parameters arrive
  // as a table although the markup passes them inside a quoted string.
  PVUI::registerRichCreator("stamp", [](const PVUI::MarkupValue& params) {
    return PVUI::newLabel({.text = params["text"].text() + "印"});
  });
  text->setText("<node creator='stamp',creatorParams='{text=\"芦\"}'/><node creator='nobody'/>");
  // The node with the unknown creator is passed over and does not spoil the one before it.
  EXPECT_TRUE(app.has("芦印"));
}

TEST_F(Toolkit, RichTextShowsPlainlyWhatItCannotRead) {
  auto text = put(PVUI::newRichText({.text = "<font style={size=?}>来了</font><br/>客人"}));
  // The style cannot be read, so the tags are dropped while the words and the line break remain.
  EXPECT_EQ(text->caption(), "来了\n客人");
  // Nothing from outside leads out of the game's folders or grows over the screen.
  text->setText("<img src='/etc/passwd'/><img src='../secret.png'/>");
  EXPECT_EQ(text->getSize().width, 0);
  // The enormous size is limited, and the text still gets a modest height.
  text->setText("<font style={size=1e9,font='/etc/passwd'}>a</font>");
  EXPECT_LT(text->getSize().height, 200);
}

TEST_F(Toolkit, ALabelRevealsOneCharacterAtATime) {
  int ends = 0;
  auto label = put(PVUI::createGradualLabel({.speed = 0.05, .callback = [&] { ++ends; }}));
  const std::string whole = "甲<font style={size=30}>乙丙</font>d";
  label->setContent(whole);
  // One step of 0.05 s reveals one character. Tags take no step of their own, so "乙" follows "甲"
  // directly.
  for (const char* const shown : {"甲", "甲乙", "甲乙丙", "甲乙丙d"}) {
    app.run(0.05);
    EXPECT_EQ(label->caption(), shown);
  }
  EXPECT_EQ(ends, 0);
  // The end is told one step after the last character, not together with it.
  app.run(0.05);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(label->getText(), whole);
  label->setContent("again");
  // Ending early tells the callback once, and the second that follows must not tell it again.
  label->endAction();
  app.run(1);
  EXPECT_EQ(ends, 2);
}

TEST_F(Toolkit, ARevealedTextKeepsItsLines) {
  auto label =
      put(PVUI::createGradualLabel({.speed = 0.05, .richTextParams = {.width = 265, .style = {.size = 20}}}));
  label->setContent("服下后恢复一百点气血和真气。");
  std::size_t longest = 0;
  // Fourteen characters and one step more. At size 20 about thirteen fit into 265, so the full
  // stop no longer fits, and a break made anew at each step could pull an earlier character down
  // with it.
  for (int letter = 1; letter <= 15; ++letter) {
    app.run(0.05);
    const std::string line = label->protectedChildren().front()->caption();
    // The first line may grow but not shrink, or letters already shown would jump to the next
    // line.
    EXPECT_GE(line.size(), longest) << line;
    longest = line.size();
  }
  // Makes sure that the text did wrap, since on a single line the checks above would prove
  // nothing.
  EXPECT_GT(label->protectedChildren().size(), 1U);
}
