/*
 * Puts bars, sliders and the keypad on the screen and compares what they show and report with the
 * values given to them. Progress bars turn a value and a maximum into a label and a filled part.
 * The layered bar splits one value over several such bars, and its trailing part catches up only
 * as the app runs. Sliders and the keypad work the other way, from taps to reported values.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/basic/MultiProgressBar.h"
#include "app/gamebase/pvui/basic/Slider.h"
#include "app/gamebase/pvui/extends/NumericKeypad.h"
#include "engine/core/Utf8.h"
#include "engine/widgets/LoadingBar.h"

using namespace pv;

// Values are held between 0 and the maximum, and lowering the maximum pulls the value down with
// it.
TEST_F(Toolkit, ProgressBarsKeepTheirValueWithinTheMaximum) {
  const auto bar =
      put(PVUI::newProgressBar({.x = 300, .y = 300, .width = 200, .height = 30, .showLabel = true}));
  EXPECT_EQ(bar->getFrontNode()->getContentSize(), (Size{188, 18}));
  bar->setValue(-5);
  EXPECT_TRUE(app.has("0%"));
  bar->setValue(150);
  EXPECT_EQ(bar->getValue(), 100);
  bar->setMaxValue(50);
  EXPECT_EQ(bar->getValue(), 50);
  struct Case {
    double value, max;
    std::string label;
  };
  // Labels round up: 1 of 1000 is 0.1 percent and shows 1%, and 999 of 1000 shows 100%. A maximum
  // of 0 counts as full.
  for (const auto& [value, max, label] :
       {Case{1, 1000, "1%"}, {999, 1000, "100%"}, {7, 100, "7%"}, {0, 0, "100%"}}) {
    bar->refresh(value, max);
    EXPECT_TRUE(app.has(label)) << value << " of " << max;
  }
  bar->setMaxValue(100);
  // Rounding up must not trip over binary fractions. 0.07 times 100 comes out slightly above 7,
  // and a plain ceiling would show 8%.
  for (int percent = 0; percent <= 100; ++percent) {
    bar->setPercent(percent / 100.0);
    EXPECT_TRUE(app.has(std::to_string(percent) + "%")) << percent;
  }
}

// Ten layers share 100, so each holds 10. At 91 the tenth layer still has something in it and ×10
// is shown. At 90 it is just empty and the label falls to ×9.
TEST_F(Toolkit, ALayerThatIsJustEmptyNoLongerCounts) {
  PVUI::MultiProgressBarParams params{.showBlood = true};
  params.data.bar.resize(10, {.bar1 = {.progressSkin = PVUI::uiSkin("progressBar", "prog_bar_item1")}});
  const auto boss = put(PVUI::newMultiProgressBar(params));
  for (int life = 100; life > 0; --life) {
    boss->setValue(life);
    EXPECT_TRUE(app.has("×" + std::to_string((life + 9) / 10))) << life;
  }
}

TEST_F(Toolkit, WhatMayBeAddedFlashesWhenItFillsTheBar) {
  const auto bar = put(PVUI::newProgressBar({.style = {.addSkin = {.src = "empty.png"}}}));
  // Looks for a child that is partly transparent after a second, which is how the flashing shows.
  // 60 and 40 more fill the 100, while 50 and 40 do not.
  const auto flashes = [&](double value) {
    bar->setValueByInfo({.value = value, .max = 100, .add = 40});
    app.run(1);
    for (const auto& child : bar->getChildren())
      if (child->getOpacity() < 255) return true;
    return false;
  };
  EXPECT_TRUE(flashes(60));
  EXPECT_FALSE(flashes(50));
  // The maximum and the addition are left out and keep their former values, so the second bar
  // stands at 20 + 40 = 60.
  bar->setValueByInfo({.value = 20});
  const auto added = std::dynamic_pointer_cast<LoadingBar>(bar->getChildren()[1]);
  EXPECT_EQ(added->getPercent(), 60) << "40 more than there are";
}

// Four layers share 100, 25 each. A life of 60 is two full layers and 10 of the third, so ×3 is
// shown at 40 percent. A life of 35 is one full layer and 10 of the second, again 40 percent.
TEST_F(Toolkit, ABossLosesOneLayerAfterTheOther) {
  PVUI::MultiProgressBarParams params{.showLabel = true, .showBlood = true};
  for (const char* color : {"prog_bar_item1", "prog_bar_item3", "prog_bar_item6", "prog_bar_item9"})
    params.data.bar.push_back({.bar1 = {.progressSkin = PVUI::uiSkin("progressBar", color)},
                               .bar2 = {.progressSkin = PVUI::uiSkin("progressBar", "prog_bar_bg1")}});
  const auto boss = put(PVUI::newMultiProgressBar(params));
  std::vector<std::shared_ptr<PVUI::ProgressBar>> bars;
  for (const auto& child : boss->getChildren())
    if (auto bar = std::dynamic_pointer_cast<PVUI::ProgressBar>(child)) bars.push_back(bar);
  // The first bar among the children is the trail and the second is the front. The trail is read
  // from its drawn node, because that is what lags behind the value.
  const auto shows = [&](const std::string& layers, double front, double trail) {
    EXPECT_TRUE(app.has("×" + layers)) << layers;
    EXPECT_NEAR(bars[1]->getPercent() * 100, front, 1e-6) << layers;
    EXPECT_NEAR(bars[0]->getFrontNode()->getPercent(), trail, 1e-6) << layers;
  };
  shows("4", 100, 100);
  boss->setValue(60);
  shows("3", 40, 100);
  app.run(0.4);
  shows("3", 40, 40);
  EXPECT_TRUE(app.has("60%"));
  boss->setValue(35);
  app.run(0.4);
  shows("2", 40, 40);
  EXPECT_TRUE(app.has("35%")) << "though the layer looks the same";
  // A rise is shown at once, trail included, so no time passes before this check.
  boss->setValue(100);
  shows("4", 100, 100);
  boss->setValue(0);
  app.run(0.4);
  // An empty boss still shows ×1, not ×0.
  shows("1", 0, 0);
}

// The first tap lands on the 40 the slider already has, and setPercent(50) repeats the tap before
// it. Neither is a change, so neither is reported.
TEST_F(Toolkit, SlidersReportEachChangeOnce) {
  std::vector<int> told;
  const auto report = [&](PVUI::Slider&, int percent) { told.push_back(percent); };
  const auto slider = put(PVUI::newSlider({.x = 200, .y = 300, .percent = 40, .onChange = report}));
  app.tap(Point{180, 300});
  app.tap(Point{200, 300});
  slider->setPercent(50);
  slider->setPercent(55);
  EXPECT_EQ(told, (std::vector<int>{50, 55}));
  // The report comes while the slider is being made, so it is there although the slider is dropped
  // at once.
  PVUI::newSlider({.percent = 1.5, .onChange = report});
  EXPECT_EQ(told.back(), 1) << "a fraction is cut, and that is a change";
}

TEST_F(Toolkit, AKeypadWritesWholeNumbers) {
  std::string shown;
  const auto report = [&](PVUI::Keypad&, const std::string& text) { shown = text; };
  const auto pad =
      put(PVUI::newKeypad({.x = 375, .y = 600, .enableInput = true, .maxValue = 999, .onClick = report}));
  EXPECT_EQ(pad->getContentSize(), (Size{366, 274}));
  struct Case {
    std::string keys, shown;
  };
  // The rows build on each other. Leading zeros vanish, so 0099 gives 99. The next 9 makes 999,
  // and the one after it would pass the maximum, so 999 stays.
  for (const auto& [keys, text] :
       {Case{"0", "0"}, {"10", "10"}, {"←", "1"}, {"C", "0"}, {"0099", "99"}, {"99", "999"}}) {
    for (const auto& key : utf8Chars(keys)) app.tap(key);
    EXPECT_EQ(shown, text) << keys;
  }
  pad->setMaxValue(0);
  app.tap("7");
  EXPECT_EQ(shown, "0");
  // An empty maximum lifts the limit. Twenty-five nines are more than a 64-bit integer can hold,
  // so the number has to be kept as text.
  pad->setMaxValue({});
  for (int i = 0; i < 25; ++i) app.tap("9");
  EXPECT_EQ(shown, std::string(25, '9'));
  pad->clearValue();
  EXPECT_EQ(pad->getString(), "0");

  // Without enableInput the keys can be tapped, but the pad's own text stays at "0".
  const auto still = PVUI::newKeypad({.map = {{{1, "一"}}, {{2, "二"}}}, .onClick = report});
  EXPECT_EQ(still->getContentSize(), (Size{78, 176}));
  pad->removeFromParent();
  put(still)->setPosition(375, 600);
  app.tap("二");
  EXPECT_EQ(still->getString(), "0") << "it takes no input";
}
