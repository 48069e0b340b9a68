/*
 * Checks how style values become what is drawn and how the basic factories apply them. Texts
 * become colours, and skins with borders become insets that are cut to the picture, so pictures
 * are first registered with Painter under the names the skins use. Callbacks, sprites, labels and
 * widgets are then built from parameter structs, and changed afterwards to see which values give
 * way. Controls that are tapped are first put on the screen.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/Style.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "art/Painter.h"

using namespace pv;

// The last two digits are the alpha. The Rgb form drops them, and the Rgba form reads hexadecimal
// 80 as 128. An unknown colour name falls back to that of text_normal1.
TEST_F(Toolkit, ColourTexts) {
  EXPECT_EQ(PVUI::htmlColor2Rgb("#FF000080"), PVUI::COLOR_RED);
  EXPECT_EQ(PVUI::htmlColor2Rgba("#ff000080"), (Color{255, 0, 0, 128}));
  EXPECT_EQ(PVUI::getColorType("nobody knows it"), PVUI::getColorType("text_normal1"));
  // Checks the exact text and then throws again, so that the outer check still sees the type of
  // the error.
  EXPECT_THROW(
      try { PVUI::htmlColor2Rgb("FFFFFF"); } catch (const Error& error) {
        EXPECT_STREQ(error.what(), "PVUI.htmlColor2Rgb format error!FFFFFF");
        throw;
      },
      Error);
}

// Each border is cut to half the picture. Borders of 80 and 80 on a width of 100 become 50 and 50,
// which leaves an inner width of 0. Borders of 30 and 30 fit and leave 40.
TEST_F(Toolkit, BordersOfSkinsNeverOverlap) {
  Painter::add("skin.png", {"panel", {100, 60}});
  struct Case {
    Insets borders;
    Rect inner;
  };
  for (const auto& [borders, inner] :
       {Case{{30, 30, 12, 17}, {30, 12, 40, 31}}, {{80, 80, 0, 0}, {50, 0, 0, 60}}}) {
    const auto cap = PVUI::skin2CapInsets({.src = "skin.png", .scale9Rect = borders});
    ASSERT_TRUE(cap);
    EXPECT_EQ(cap->inner, inner);
    EXPECT_EQ(cap->size, (Size{100, 60}));
  }
  // No borders and borders of zero both mean a plain picture. A missing picture still gives
  // insets, with an empty size.
  EXPECT_FALSE(PVUI::skin2CapInsets({.src = "skin.png"}));
  EXPECT_FALSE(PVUI::skin2CapInsets({.src = "skin.png", .scale9Rect = Insets{}}));
  EXPECT_EQ(PVUI::skin2CapInsets({.src = "none.png", .scale9Rect = Insets{1, 1, 1, 1}})->size, Size{});
  // The cut is made side by side: 80 becomes 50 although 80 and 10 together would fit into 100.
  EXPECT_EQ(PVUI::newScale9Sprite({.style = {.src = "skin.png", .scale9Rect = {80, 10, 0, 0}}})->insets(),
            (Insets{50, 10, 0, 0}));
}

TEST_F(Toolkit, CallbacksMayLeaveOutTheirArgumentsKeepAStateAndReplaceThemselves) {
  std::string told;
  PVUI::Callback<int> callback = [&](int number) { told += std::to_string(number); };
  callback(1);
  callback = [&, times = 0]() mutable { told += std::string(++times, '.'); };
  callback(2);
  callback(2);
  // Empties the callback while it is running. The call has to finish first, and calling the empty
  // one afterwards does nothing.
  callback = [&] {
    told += "!";
    callback = nullptr;
  };
  callback(2);
  callback(3);
  // The counter lives on between calls, so the second callback adds one dot and then two.
  EXPECT_EQ(told, "1...!");
  EXPECT_FALSE(PVUI::Callback<int>(std::function<void()>()));
}

// A width of 100 on a picture of 50 doubles the horizontal scale and leaves the vertical one
// alone. A given scale wins over the width. An opacity of 0.5 makes 127, as the fraction is cut.
TEST_F(Toolkit, SpritesStretchAndCopy) {
  Painter::add("face.png", {"icon", {50, 50}});
  auto sprite = put(PVUI::newSprite({.width = 100, .src = "face.png"}));
  EXPECT_EQ(sprite->getScaleX(), 2);
  EXPECT_EQ(sprite->getScaleY(), 1);
  EXPECT_EQ(sprite->clone()->getScaleX(), 2);
  EXPECT_EQ(PVUI::newSprite({.width = 100, .src = "face.png", .scale = 1})->getScaleX(), 1);
  EXPECT_EQ(PVUI::newLayerColor({.color = PVUI::COLOR_RED, .opacity = 0.5})->getColor(),
            (Color{255, 0, 0, 127}));
}

TEST_F(Toolkit, LabelsFitTheirTextsAndTakeTaps) {
  int taps = 0;
  auto label = put(PVUI::newLabel({.x = 100, .y = 100, .text = 12, .onClick = [&] { ++taps; }}));
  EXPECT_EQ(label->getText(), "12");
  app.tap("12");
  EXPECT_EQ(taps, 1);
  const Size one = label->getContentSize();
  label->setText(12.5);
  EXPECT_GT(label->getContentSize().width, one.width);
  label->setColor("#FF0000");
  EXPECT_EQ(label->getColor(), PVUI::COLOR_RED);
  label->updateStyle({.outline = 2});
  // In a style update 0 counts as not given, so an outline cannot be taken away like this.
  label->updateStyle({.size = 30, .outline = 0});
  EXPECT_EQ(label->style().outline, 2) << "0 leaves it";

  auto wrapped = put(PVUI::newLabel({.x = 100, .y = 300, .width = 200, .text = std::string(60, 'm')}));
  EXPECT_LE(wrapped->getContentSize().width, 200);
  EXPECT_GT(wrapped->getContentSize().height, 3 * one.height);
  EXPECT_EQ(PVUI::newCharMapLabel({.text = 42})->getContentSize(), (Size{40, 40}));
}

TEST_F(Toolkit, AWidgetTellsOnlyItsLastListener) {
  std::string told;
  auto widget = put(PVUI::newWidget({.x = 100,
                                     .y = 100,
                                     .width = 50,
                                     .height = 50,
                                     .touchEnabled = true,
                                     .onTouch = [&] { told += 't'; },
                                     .onClick = [&] { told += 'c'; }}));
  app.tap(Point{100, 100});
  widget->setTouchClick([&] { told += '!'; });
  app.tap(Point{100, 100});
  // The first tap is told to onTouch twice and then to onClick. setTouchClick() replaces both, so
  // the second tap leaves a single mark.
  EXPECT_EQ(told, "ttc!");
}
