#include <gtest/gtest.h>

#include "engine/core/Utf8.h"
#include "engine/nodes/Label.h"
#include "engine/test/Headless.h"

using namespace pv;

TEST(Text, ALabelIsAsLargeAsItsText) {
  Headless app;
  auto label = make<Label>("江湖", TextStyle{.size = 30});
  EXPECT_EQ(label->getContentSize(), (Size{60, 36}));
  label->setString("江湖\n再见了");
  EXPECT_EQ(label->getContentSize(), (Size{90, 72}));
  label->updateStyle({.size = 20, .additionalKerning = 5, .outline = 3, .shadow = true});
  // The longer line has 3 × 20 plus two gaps of 5, which is 70. Outline and shadow add nothing.
  EXPECT_EQ(label->getContentSize(), (Size{70, 48}));
  label->setMaxLineWidth(45);
  // Two characters and their gap take exactly 45, so the second line breaks and three lines of 24
  // result.
  EXPECT_EQ(label->getContentSize(), (Size{45, 72}));
  label->setContentSize({300, 200});
  EXPECT_EQ(label->getContentSize(), (Size{300, 200}));
  label->setString("");
  label->setContentSize({});
  EXPECT_EQ(label->getContentSize(), (Size{0, 0}));
}

TEST(Text, LinesBreakWhereAReaderExpectsThem) {
  Headless app;
  const auto lines = [](double start, double width, const std::string& text) {
    return PVEngine::getTextNewlineInfoByPixel(start, width, text, "", 20);
  };
  using Lines = std::vector<std::string>;
  EXPECT_EQ(lines(0, 60, "天地玄黄宇宙"), (Lines{"天地玄", "黄宇宙"}));
  EXPECT_EQ(lines(40, 60, "天地玄黄宇宙"), (Lines{"天", "地玄黄", "宇宙"}));
  // Only 10 are left on the first line, so it stays empty.
  EXPECT_EQ(lines(50, 60, "天地"), (Lines{"", "天地"}));
  // A comma may not begin a line and takes the character before it along.
  EXPECT_EQ(lines(0, 60, "天地玄，黄"), (Lines{"天地", "玄，黄"}));
  EXPECT_EQ(lines(0, 90, "wind and rain"), (Lines{"wind and", "rain"}));
  EXPECT_EQ(lines(30, 90, "得100元宝"), (Lines{"得100", "元宝"}));
  // A word wider than the line is split between its letters.
  EXPECT_EQ(lines(0, 30, "mmmm"), (Lines{"m", "m", "m", "m"}));
  // A width of 0 sets no limit, so only the newlines break.
  EXPECT_EQ(lines(0, 0, "天地 玄黄\n\n宇"), (Lines{"天地 玄黄", "", "宇"}));
  EXPECT_EQ(lines(0, 5, "天地"), (Lines{"天", "地"}));
}

TEST(Text, CharactersKeepTheirBytes) {
  EXPECT_EQ(utf8Chars("剑a\xC3\xA9\xF0\x9F\x98\x80"),
            (std::vector<std::string>{"剑", "a", "\xC3\xA9", "\xF0\x9F\x98\x80"}));
  // The literal is in pieces because a hex escape would swallow the letter after it. Stray bytes
  // are dropped.
  EXPECT_EQ(utf8Chars("\x80"
                      "a\xFF\x81"
                      "b"),
            (std::vector<std::string>{"a", "b"}));
  // The last two bytes begin a character of three and come back as one replacement character.
  EXPECT_EQ(toUtf8(fromUtf8("剑a\xC3\xA9\xF0\x9F\x98\x80\xE5\x89")),
            "剑a\xC3\xA9\xF0\x9F\x98\x80\xEF\xBF\xBD");
}
