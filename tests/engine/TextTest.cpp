/*
 * Checks text from bytes to pixels: UTF-8 handling, line breaking, label sizes, picture fonts,
 * rich text, input fields and the reports on disturbed screens. Tests that need only measurements
 * use a bare `Headless`; those that draw, tap or type use `Stage`, which adds a running scene.
 * Many expected sizes follow from two facts: a Chinese character is as wide as its font size, and
 * a line is 1.2 times that high.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "config/Resources.h"
#include "engine/core/Clock.h"
#include "engine/core/Utf8.h"
#include "engine/draw/EvenLines.h"
#include "engine/files/EngineUtil.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/RichText.h"
#include "engine/widgets/TextField.h"

using namespace pv;

namespace {

struct Stage : Headless {
  std::shared_ptr<Scene> scene;

  // The base is built first, so the scene is made and run with the app already up.
  explicit Stage(Size size = {400, 300}) : Headless({.size = size}) { Scene::run(scene = make<Scene>()); }

  template <class T>
  std::shared_ptr<T> show(std::shared_ptr<T> node, double x, double y) {
    node->setPosition(x, y);
    scene->addChild(node);
    return node;
  }

  /// Around all pixels that are not black, from the lower left corner.
  Rect ink(double scale = 1) {
    // Rows are counted from the top here, and the result turns them round to count from below.
    // Right and bottom lie one past the last lit pixel. With nothing lit the size is negative: a
    // 400 × 300 picture gives {400, 300, -400, -300}.
    const Pixels seen = pixels(scale);
    int left = seen.width, right = 0, top = seen.height, bottom = 0;
    for (int y = 0; y < seen.height; ++y)
      for (int x = 0; x < seen.width; ++x)
        if (const auto* p = seen.at(x, y); p[0] + p[1] + p[2] > 60) {
          left = std::min(left, x);
          right = std::max(right, x + 1);
          top = std::min(top, y);
          bottom = std::max(bottom, y + 1);
        }
    return {double(left), double(seen.height - bottom), double(right - left), double(bottom - top)};
  }
};

}  // namespace

TEST(Text, ALabelIsAsLargeAsItsText) {
  Headless app;
  auto label = make<Label>("江湖", TextStyle{.size = 30});
  // Two characters of 30 across, and one line of 30 × 1.2 = 36.
  EXPECT_EQ(label->getContentSize(), (Size{60, 36}));
  label->setString("江湖\n再见了");
  EXPECT_EQ(label->getContentSize(), (Size{90, 72}));
  label->updateStyle({.size = 20, .additionalKerning = 5, .outline = 3, .shadow = true});
  // The longest line has 3 × 20 plus two gaps of 5, which is 70; outline and shadow add nothing to
  // the size.
  EXPECT_EQ(label->getContentSize(), (Size{70, 48}));
  label->setMaxLineWidth(45);
  // 20 + 5 + 20 = 45 just fits two characters, so the three of the second line break again: three
  // lines of 24.
  EXPECT_EQ(label->getContentSize(), (Size{45, 72}));
  // A size set by hand replaces the measured one, until an empty size hands it back to the text.
  label->setContentSize({300, 200});
  EXPECT_EQ(label->getContentSize(), (Size{300, 200}));
  label->setString("");
  label->setContentSize({});
  EXPECT_EQ(label->getContentSize(), (Size{0, 0}));
}

TEST(Text, TheWindowChangesTheLettersAndNotTheSize) {
  Stage app;
  auto label = make<Label>("第100回 Heroes", TextStyle{.size = 24});
  const Size size = label->getContentSize();
  app.show(label, 200, 150);
  for (const double scale : {1.0, 2.0, 1.37}) {
    const Rect ink = app.ink(scale);
    EXPECT_EQ(ink, app.ink(scale));  // sharp from the first frame on
    // Ink is measured in picture pixels, so it is divided by the scale before it is compared with
    // the label's own units. The tolerances leave room for the blank rim round the letters.
    EXPECT_NEAR(ink.width / scale, size.width, 4) << scale;
    EXPECT_NEAR((ink.x + ink.width / 2) / scale, 200, 2) << scale;
    EXPECT_NEAR((ink.y + ink.height / 2) / scale, 150, 2.5) << scale;
    EXPECT_EQ(label->getContentSize(), size);
  }
  label->setString("第100回");
  EXPECT_LT(label->getContentSize().width, size.width);
}

TEST(Text, LinesBreakWhereAReaderExpectsThem) {
  Headless app;
  // `start` is how much of the first line is already taken. Size 20 makes a Chinese character 20
  // wide, so a width of 60 holds three.
  const auto lines = [](double start, double width, const std::string& text) {
    return PVEngine::getTextNewlineInfoByPixel(start, width, text, "", 20);
  };
  using Lines = std::vector<std::string>;
  EXPECT_EQ(lines(0, 60, "天地玄黄宇宙"), (Lines{"天地玄", "黄宇宙"}));
  EXPECT_EQ(lines(40, 60, "天地玄黄宇宙"), (Lines{"天", "地玄黄", "宇宙"}));
  // Only 10 are left on the first line: it stays empty and the text begins on the next.
  EXPECT_EQ(lines(50, 60, "天地"), (Lines{"", "天地"}));
  // Three characters would fill the line, but a comma may not begin the next one, so the character
  // before it goes down too.
  EXPECT_EQ(lines(0, 60, "天地玄，黄"), (Lines{"天地", "玄，黄"}));
  EXPECT_EQ(lines(0, 90, "wind and rain"), (Lines{"wind and", "rain"}));
  // 60 are left after the start. The number stays whole and the break falls behind it.
  EXPECT_EQ(lines(30, 90, "得100元宝"), (Lines{"得100", "元宝"}));
  // A word wider than the line is broken between letters after all.
  EXPECT_EQ(lines(0, 30, "mmmm"), (Lines{"m", "m", "m", "m"}));
  // Width 0 means no wrapping: only the line feeds count, and the blank line between two of them
  // is kept.
  EXPECT_EQ(lines(0, 0, "天地 玄黄\n\n宇"), (Lines{"天地 玄黄", "", "宇"}));
  // Narrower than one character, yet a line still takes one, so the breaking always moves on.
  EXPECT_EQ(lines(0, 5, "天地"), (Lines{"天", "地"}));
}

TEST(Text, AParagraphDoesNotEndInALineOfOneLetter) {
  Headless app;
  // 265 holds 13 characters of 20. The first text has 15, so plain filling would leave one
  // character and its full stop alone; the break moves back to the comma. The fourth has no comma
  // inside and gives up just one more character.
  const std::pair<const char*, const char*> cases[] = {
      {"船还没造好，它已经想着出海了。", "船还没造好，|它已经想着出海了。"},
      {"点石老橹，答对他的那个谜题(0/3)", "点石老橹，|答对他的那个谜题(0/3)"},
      {"点石老橹答对他的那个大谜题(0/3)", "点石老橹答对他的那个大谜题|(0/3)"},
      {"服下后恢复一百点气血和真气。", "服下后恢复一百点气血和|真气。"},
      {"好，它已经想着要去天边看看了\n再见", "好，它已经想着要去天边看|看了|再见"},
  };
  for (const auto& [text, expected] : cases) {
    const std::u32string letters = fromUtf8(text);
    std::string shown;
    // Line ends are counted in code points, so the pieces are cut from the decoded text and not
    // from its bytes.
    for (const auto& line : breakParagraphs({Font::open(""), 20}, letters, 265, 265))
      shown += (shown.empty() ? "" : "|") +
               toUtf8(std::u32string_view(letters).substr(line.begin, line.end - line.begin));
    EXPECT_EQ(shown, expected);
  }
}

TEST(Text, CharactersKeepTheirBytes) {
  EXPECT_EQ(utf8Chars("剑a\xC3\xA9\xF0\x9F\x98\x80"),
            (std::vector<std::string>{"剑", "a", "\xC3\xA9", "\xF0\x9F\x98\x80"}));
  // Stray bytes are dropped, not replaced. The literal is in pieces because a hex escape swallows
  // any hex digits that follow, and a and b are such digits.
  EXPECT_EQ(utf8Chars("\x80"
                      "a\xFF\x81"
                      "b"),
            (std::vector<std::string>{"a", "b"}));
  // The last character lacks its third byte; its two bytes become a single replacement character.
  EXPECT_EQ(toUtf8(fromUtf8("剑a\xC3\xA9\xF0\x9F\x98\x80\xE5\x89")),
            "剑a\xC3\xA9\xF0\x9F\x98\x80\xEF\xBF\xBD");
  // One mark per broken sequence, be it a stray byte, a lone lead byte or a lead with one byte
  // after it.
  EXPECT_EQ(mendUtf8("剑a\x80 \xE5 \xE5\x89"), "剑a\uFFFD \uFFFD \uFFFD");
}

TEST(Text, FontsComeFromPicturesTooAndMissingOnesDoNoHarm) {
  Stage app;
  // Three cells of 10 × 20: red, green, blue.
  Pixels letters(30, 20);
  for (int y = 0; y < 20; ++y)
    for (int x = 0; x < 30; ++x) letters.at(x, y)[x / 10] = letters.at(x, y)[3] = 255;
  ASSERT_TRUE(writePng(letters, EngineUtil::writablePath("tiny.png")));
  EngineUtil::write(
      "tiny.fnt3",
      "info face=\"Tiny\" size=20\ncommon lineHeight=24 base=20 scaleW=30 scaleH=20 pages=1\n"
      "page id=0 file=\"tiny.png\"\nchars count=2\n"
      "char id=65  x=0 y=0 width=10 height=20 xoffset=1 yoffset=2 xadvance=12.5 page=0 chnl=15\n"
      "char id=66  x=10 y=0 width=10 height=20 xoffset=0 yoffset=2 xadvance=11 page=0 chnl=15\n"
      "kerning first=65 second=66 amount=-2\n");
  const std::string font = EngineUtil::writablePath("tiny.fnt3");
  auto label = make<Label>("AB", TextStyle{.font = font, .size = 99});
  // Advances of 12.5 and 11 less 2 of kerning make 21.5, and the height is the font's line height.
  // The size of 99 has no effect on a picture font.
  EXPECT_EQ(label->getContentSize(), (Size{21.5, 24}));
  label->setAnchorPoint({0, 0});
  app.show(label, 100, 100);
  // A begins at 100 + 1. B would begin at 110.5 and its ink ends at 121, so it is moved to a whole
  // pixel. The glyphs end 2 + 20 below the top of a 24 line, which leaves 2 beneath: 102.
  EXPECT_EQ(app.ink(), (Rect{101, 102, 20, 20}));

  // The atlas has no description file: cells are 10 × 20 and counted from '0', so two digits are
  // 20 wide.
  auto digits = make<TextAtlas>("20", EngineUtil::writablePath("tiny.png"), Size{10, 20}, U'0');
  EXPECT_EQ(digits->getContentSize(), (Size{20, 20}));

  const FontPtr art = Font::open("font/exp.fnt");
  EXPECT_EQ(make<Label>("经验", TextStyle{.font = "font/exp.fnt", .size = 99})->getContentSize().width,
            2 * art->art()->size);
  for (const auto& [name, entry] : config::record<config::Resources>().groups.at("font").subs.at("fnt"))
    EXPECT_TRUE(Font::open(entry.path)->art()) << name;

  EngineUtil::write("broken.ttf", "no font at all");
  // Damaged in several ways at once: a line height that is no number, a page that was not
  // declared, a giant width and a last line that breaks off.
  EngineUtil::write(
      "broken.fnt",
      "info \ncommon lineHeight=nan\npage id=0 file=\"gone.png\"\nchar id=65 page=7 width=1e9\nchar");
  for (const char* file : {"gone.ttf", "gone.fnt", "broken.ttf", "broken.fnt"}) {
    auto text = app.show(make<Label>("A字", TextStyle{.font = EngineUtil::writablePath(file)}), 50, 50);
    // Nothing is expected of the picture; the test passes if measuring and drawing get through.
    app.pixels();
    text->removeFromParent();
  }
}

TEST(Text, ColoursPartNoMarkFromItsWord) {
  Stage app;
  auto text = make<RichText>();
  // The cuts fall on purpose between a word and its mark, since a new element is no permission to
  // break there.
  const std::vector<std::string> parts{"去找", "白头翁", "，他在《", "石桥Bridge", "》", "。\n", "ok"};
  for (const std::string& part : parts) text->pushBackElement({.text = part});
  // At 180 the opening mark would still fit as the ninth character of the first line, but it may
  // not end a line and so goes down with its word. At 100 the name loses its last character to the
  // next line for the sake of the comma.
  for (const auto& [width, lines] :
       std::map<double, std::string>{{100, "去找白头|翁，他在|《石桥|Bridge》。|ok"},
                                     {150, "去找白头翁，他|在《石桥|Bridge》。|ok"},
                                     {180, "去找白头翁，他在|《石桥Bridge》。|ok"}}) {
    text->setContentSize({width, 0});
    text->formatText();
    std::string shown;
    double y = 0;
    for (const auto& label : text->protectedChildren()) {
      // All pieces have one size, so labels on one line share their y. A change of y means a new
      // line and puts a bar in the text; the first label gets none.
      const double last = std::exchange(y, label->getPositionY());
      shown += (shown.empty() || last == y ? "" : "|") + label->caption();
    }
    EXPECT_EQ(shown, lines) << width;
  }
}

TEST(Text, ManyPiecesWithoutABlankHoldNothingUp) {
  Stage app;
  auto text = make<RichText>();
  text->setContentSize({300, 0});
  // 120,000 letters in 4000 pieces with no place to break. The time limit is wide, so it catches
  // growth with the square of the pieces and not a slow machine.
  for (int i = 0; i < 4000; ++i) text->pushBackElement({.text = std::string(30, 'a')});
  const double begin = steadyMilliseconds();
  text->formatText();
  EXPECT_LT(steadyMilliseconds() - begin, 8000) << "some 100, if each piece looks at few others";
}

TEST(Text, RichTextWrapsWordsAndNodes) {
  Stage app;
  auto text = make<RichText>();
  const auto block = [](double width, double height) {
    return make<ColorLayer>(Color{}, Size{width, height});
  };
  text->pushBackElement({.text = "天地", .style = {.size = 20}});
  text->pushBackElement({.text = "玄黄", .style = {.size = 40}});
  text->formatText();
  // 2 × 20 + 2 × 40 = 120 across; the larger text sets the height, 40 × 1.2 = 48.
  EXPECT_EQ(text->getContentSize(), (Size{120, 48}));

  text->setContentSize({100, 0});
  text->formatText();
  EXPECT_EQ(text->getContentSize(), (Size{100, 96}));  // the second large character went down

  // Held here as well, so the test can ask for their positions and, at the end, for their parent.
  const auto tall = block(30, 60), wide = block(300, 10);
  text->pushBackElement({.node = tall});
  text->pushBackElement({.newLine = true});
  text->pushBackElement({.newLine = true});
  text->pushBackElement({.text = "<b>"});
  text->pushBackElement({.node = wide});
  text->setVerticalSpace(1);
  text->formatText();
  // 48, 60 with the tall block, an empty line as high as the text before it, 24, and the wide block for
  // itself.
  EXPECT_EQ(text->getContentSize(), (Size{100, 48 + 60 + 48 + 24 + 10 + 4}));
  // It follows the large character of 40 on the second line. Below it lie lines of 48, 24 and 10
  // with three spaces of 1.
  EXPECT_EQ(tall->getPosition(), (Point{40, 10 + 24 + 48 + 3}));
  EXPECT_EQ(wide->getPosition(), (Point{0, 0}));
  text->setHorizontalAlignment(HAlign::Right);
  text->formatText();
  // The second line is 40 + 30 wide, so 30 are free on its left and the block moves from 40 to 70.
  EXPECT_EQ(tall->getPosition().x, 70);

  text->removeAllElements();
  app.show(text, 0, 0);
  // No `formatText` this time: in a running scene the step does the layout, and the removed nodes
  // have lost their parent.
  app.step();
  EXPECT_EQ(text->getContentSize(), (Size{100, 0}));
  EXPECT_EQ(tall->getParent(), nullptr);
}

TEST(Text, AFieldTakesWhatIsTypedAndTellsOfIt) {
  Stage app;
  auto field = make<TextField>("请输入名字", TextStyle{.size = 20});
  field->setContentSize({200, 40});
  field->setMaxLength(4);
  std::vector<std::string> told;
  field->onEvent([&](TextField& sender, TextField::Event event) {
    // The event's value picks the letter. D stands at index 1 and at index 3, so leaving the field
    // and deleting read alike. The brackets matter: without them the character would be added to a
    // pointer.
    told.push_back("ADID"[event] + (" " + sender.getString()));
    // Clears the field from inside its own event. The text was recorded before that, so the last
    // entry is still full while the field ends up empty.
    if (event == TextField::Detach) sender.setString("");
  });
  app.show(field, 200, 150);
  app.tap("请输入名字");
  app.type("沈鸥生\b");
  // Two places are free under the limit of 4, so two characters go in and the rest is dropped, all
  // in one event.
  app.type("大侠abc");
  app.type("x");  // full: nothing happens
  app.type("\n");
  EXPECT_EQ(told, (std::vector<std::string>{"A ", "I 沈鸥生", "D 沈鸥", "I 沈鸥大侠", "D 沈鸥大侠"}));
  EXPECT_EQ(field->getString(), "");

  told.clear();
  field->setPasswordEnabled(true);
  field->attach();
  app.type("abc");
  EXPECT_EQ(field->getString(), "abc");
  // Only what is shown is masked; `getString` still gives the real text.
  EXPECT_EQ(field->caption(), "●●●");
  app.tap(Point{5, 5});  // elsewhere
  EXPECT_FALSE(field->isAttached());

  // The limit of 4 holds for typing, not for text set by the program.
  field->setString("longer than the limit");
  EXPECT_EQ(field->getString(), "longer than the limit");
  field->attach();
  // Comes after `attach`, so the check below is about the removal alone: it ends the input and
  // tells nobody.
  told.clear();
  field->removeFromParent();
  app.step();
  EXPECT_FALSE(field->isAttached());
  EXPECT_TRUE(told.empty());
}

TEST(Text, AllOfAFieldIsSelectedAndReplaced) {
  Stage app;
  auto field = make<TextField>("", TextStyle{.size = 20});
  field->setMaxLength(5);
  field->setString("lotus");
  app.show(field, 200, 150);
  field->attach();
  Keyboard::selectAll();
  // The selection goes before the limit is applied, otherwise the full field would refuse the
  // first letter.
  app.type("demo");  // also when the field was full
  EXPECT_EQ(field->getString(), "demo");
  Keyboard::selectAll();
  app.type("\b");
  EXPECT_EQ(field->getString(), "");
  app.type("demo");
  Keyboard::selectAll();
  app.tap("demo");  // ends the selection
  app.type("\b");
  // One letter is gone and not the whole text, so the tap did end the selection.
  EXPECT_EQ(field->getString(), "dem");
}

TEST(Text, ScreensAreReadForWhatDisturbs) {
  Stage app;
  auto first = app.show(make<Label>("江湖", TextStyle{.size = 30}), 100, 100);
  EXPECT_EQ(app.problems(), std::vector<std::string>{});
  // Two labels of 60 × 36 with centres only 10 apart.
  auto second = app.show(make<Label>("风雨", TextStyle{.size = 30}), 110, 110);
  EXPECT_EQ(app.problems(), std::vector<std::string>{"\"江湖\" and \"风雨\" overlap"});
  second->setLocalZOrder(2);
  auto panel = make<ColorLayer>(Color{90, 60, 30}, Size{100, 100});
  panel->setPosition(60, 60);
  // Added directly, because `show` takes no z. At z 1 the panel covers the first label and stays
  // below the second, and a covered label does not count as overlapped.
  app.scene->addChild(panel, 1);
  EXPECT_EQ(app.problems(), std::vector<std::string>{});  // a window over the page
  // Half of its 60 reaches to 420 on a stage 400 wide.
  second->setPosition(390, 200);
  EXPECT_EQ(app.problems(), std::vector<std::string>{"\"风雨\" is cut off"});
  second->setPosition(200, 200);
  // 40 holds just one character of 30 per line, so the two need two lines of 36.
  second->setContentSize({40, 30});
  EXPECT_EQ(app.problems(), std::vector<std::string>{"\"风雨\" needs 30 × 72 and has room for 40 × 30"});
}

TEST(Screens, Texts) {
  Stage app({750, 1334});
  app.show(make<ColorLayer>(Color{38, 34, 30}, Size{375, 1334}), 0, 0);
  app.show(make<ColorLayer>(Color{232, 220, 196}, Size{375, 1334}), 375, 0);
  double y = 1320;
  // Puts the same text on the dark and the light half and then moves `y` down by one line and 8.
  // With `ownColor` the style keeps its colour, otherwise it gets one that suits the half. `style`
  // must carry a size, since the step reads it.
  const auto both = [&](const std::string& text, TextStyle style, int flags = 0, bool ownColor = false) {
    for (const bool light : {false, true}) {
      if (!ownColor) style.color = light ? Color{70, 45, 25} : Color{243, 245, 255};
      auto label = make<Label>(text, style);
      label->setFlags(flags);
      label->setAnchorPoint({0, 1});
      app.show(label, light ? 391 : 16, y);
    }
    y -= *style.size * 1.2 + 8;
  };
  for (const double size : {12.0, 14.0, 16.0, 18.0, 20.0, 24.0, 28.0, 32.0})
    both("江湖路远，Lv.30 " + std::to_string(int(size)) + "号", {.size = size});
  both("江湖", {.size = 72});
  both("细描边 outline 1", {.size = 20, .outline = 1, .outlineColor = Color{120, 70, 30}});
  both("粗描边 outline 3", {.size = 24, .color = Color{243, 207, 0}, .outline = 3}, 0, true);
  both("阴影 shadow", {.size = 24, .shadow = true});
  both("斜体 italic", {.size = 24}, Italic);
  both("粗体 bold 0123", {.size = 24}, Bold);
  both("下划线 underline", {.size = 24}, Underline);
  both("删除线 strike", {.size = 24}, Strike);
  both("发光 glow", {.size = 24, .color = Color{255, 190, 70}}, Glow, true);
  both("获得经验 +1280", {.font = "font/exp.fnt", .size = 30, .color = Color{}}, 0, true);

  auto rich = make<RichText>();
  rich->setAnchorPoint({0, 1});
  // Half the screen, 375, less 16 on either side.
  rich->setContentSize({343, 0});
  rich->pushBackElement({.text = "【世界】", .style = {.size = 20, .color = Color{255, 190, 70}}});
  rich->pushBackElement(
      {.text = "沈鸥生", .style = {.size = 20, .color = Color{120, 200, 255}}, .flags = Hyperlink});
  rich->pushBackElement({.text = "：谁愿与我同去白石坡顶？缺一名医者，", .style = {.size = 20}});
  rich->pushBackElement({.text = "速来", .style = {.size = 32, .color = Color{255, 90, 70}, .outline = 2}});
  rich->pushBackElement({.node = make<ColorLayer>(Color{90, 160, 110}, Size{40, 40})});
  rich->pushBackElement({.text = "！Level 30 and above only, please.", .style = {.size = 20}});
  app.show(rich, 16, y);

  auto field = make<TextField>("请输入名字", TextStyle{.size = 22, .color = Color{70, 45, 25}});
  field->setContentSize({300, 44});
  field->setPadding(10);
  app.show(field, 560, y - 30);
  auto typed = make<TextField>("", TextStyle{.size = 22, .color = Color{70, 45, 25}});
  typed->setContentSize({300, 44});
  typed->setPadding(10);
  app.show(typed, 560, y - 80);
  typed->attach();
  // 20 characters of 22 need 440, while 300 less the padding leaves 280, so the field has to shift
  // its text.
  app.type("长长的一段话会向左移动，最后的字总能看见");
  app.step();
  // The one check of this test: no text on the page is cut off, overlapped or short of room. The
  // picture is left for the eye.
  EXPECT_EQ(app.problems(), std::vector<std::string>{});
  app.picture("texts.png");
}
