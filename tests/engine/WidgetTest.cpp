/*
 * Drives buttons, sliders, check boxes and lists with fingers, and draws them all on one screen.
 * Workshop registers the pictures by name, runs an empty scene and places widgets in it; it serves
 * the Widgets tests as a base and the drawn screen as a local. Many expected numbers follow from
 * the picture sizes given there, so changing a size means working them out again.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "art/Painter.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Box.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/ImageView.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/LoadingBar.h"
#include "engine/widgets/Slider.h"

using namespace pv;

namespace {

/// An empty scene, and pictures for all widgets.
struct Workshop {
  // The pictures come first, as the widgets ask for them by name and take their size from them.
  Workshop() {
    Painter::add("window.png", {"window", {200, 200}});
    Painter::add("panel.png", {"panel", {80, 80}});
    Painter::add("btn_blue.png", {"button", {160, 60}});
    Painter::add("btn_blue_press.png", {"button", {160, 60}});
    Painter::add("track.png", {"track", {200, 20}});
    Painter::add("bar.png", {"bar", {200, 20}});
    Painter::add("thumb.png", {"thumb", {40, 40}});
    Painter::add("check.png", {"check", {48, 48}});
    Painter::add("tick.png", {"tick", {48, 48}});
    Painter::add("sword.png", {"icon", {80, 80}, "剑"});
    Scene::run(scene);
  }
  // Builds a widget from the arguments after its place, adds it to the scene and returns it with
  // its own type, so the test can call what only that type has.
  template <class T, class... Args>
  std::shared_ptr<T> put(double x, double y, Args&&... args) {
    auto node = make<T>(std::forward<Args>(args)...);
    node->setPosition(x, y);
    scene->addChild(node);
    return node;
  }

  Headless app;
  std::shared_ptr<Scene> scene = make<Scene>();
};
using Told = std::vector<std::string>;
class Widgets : public testing::Test, protected Workshop {};

}  // namespace

TEST_F(Widgets, AButtonIsFoundByItsTitleAndGrowsUnderTheFinger) {
  int clicks = 0;
  auto button = put<Button>(300, 300, "btn_blue.png");
  button->onClick([&](Widget&) { ++clicks; });
  EXPECT_EQ(button->getContentSize(), (Size{160, 60}));
  button->setTitleText("确定");
  app.tap("确定");
  EXPECT_EQ(clicks, 1);
  TouchDispatch::down(0, {300, 300});
  app.run(0.1);
  EXPECT_EQ(button->getTitleRenderer()->getScale(), 1.1);
  // The button is 60 high around y = 300, so 400 is well outside. The title shrinks back, and
  // lifting the finger there makes no click.
  TouchDispatch::move(0, {300, 400});
  app.run(0.1);
  EXPECT_EQ(button->getTitleRenderer()->getScale(), 1);
  TouchDispatch::up(0, {300, 400});
  button->setEnabled(false);
  // A disabled button is still found by its title, but the tap brings no click.
  app.tap("确定");
  EXPECT_EQ(clicks, 1);
  // From here on the size was set by hand, so a new skin of 80 by 80 must not change it.
  button->setContentSize({200, 70});
  button->setSkin(Button::Normal, "sword.png");
  EXPECT_EQ(button->getContentSize(), (Size{200, 70}));
}

TEST_F(Widgets, ASliderFollowsTheFingerInWholePercents) {
  auto slider = put<Slider>(200, 300, "track.png", "bar.png", "thumb.png");
  std::vector<int> told;
  slider->onChange([&](Slider&, int percent) { told.push_back(percent); });
  // Fractions are cut off and not rounded: 40.9 becomes 40.
  slider->setPercent(40.9);
  EXPECT_EQ(slider->getPercent(), 40);
  // The track runs from 100 to 300, so 181 means 81 / 200 = 40.5, cut to 40. The slider stands
  // there already and tells nothing.
  TouchDispatch::down(0, {181, 300});
  EXPECT_TRUE(told.empty()) << "there it was";
  // 240 gives 70, told once although it comes twice; 900 and -9 stop at the ends, 100 and 0. The
  // height of 500 doesn't matter, since the slider keeps the finger it was touched by.
  for (const double x : {240, 240, 900, -9}) TouchDispatch::move(0, {x, 500});
  TouchDispatch::up(0, {200, 300});
  EXPECT_EQ(told, (std::vector<int>{70, 100, 0, 50}));
  slider->setEnabled(false);
  // Would mean 10 percent, but a disabled slider stays at 50.
  app.tap(Point{120, 300});
  EXPECT_EQ(slider->getPercent(), 50);
}

TEST_F(Widgets, BoxesReportTapsAndGroupsKeepOne) {
  Told told;
  const CheckBox::Skins skins{.box = "check.png", .cross = "tick.png"};
  auto box = put<CheckBox>(100, 100, skins);
  box->onChange([&](CheckBox& b, bool on) {
    told.push_back(on ? "on" : "off");
    b.setSelected(true);  // takes it back, silently
  });
  // Set from code, so nothing is told; the "off" below comes from the tap alone.
  box->setSelected(true);
  app.tap(Point{100, 100});
  EXPECT_EQ(told, Told{"off"});
  EXPECT_TRUE(box->isSelected());

  std::vector<int> chosen;
  auto group = make<RadioGroup>();
  group->onChange([&](CheckBox&, int index) { chosen.push_back(index); });
  // The first 0 in the result comes from here, as no tap or call has chosen anything before: a
  // group picks its first button by itself.
  for (int i = 0; i < 3; ++i) group->addRadioButton(put<CheckBox>(100 + 100 * i, 300, skins));
  app.tap(Point{200, 300});
  app.tap(Point{200, 300});
  group->setSelectedButton(1);
  // There are only the indexes 0 to 2, so this one changes nothing and is not told.
  group->setSelectedButton(3);
  group->setSelectedButtonWithoutEvent(2);
  app.tap(Point{100, 300});
  EXPECT_EQ(chosen, (std::vector<int>{0, 1, 1, 0}));
  EXPECT_EQ(group->getSelectedButtonIndex(), 0);
}

// problems() names buttons that a tap in their place would miss, and whatever is in the way. Rows
// scrolled out of a list don't count as problems, although tapping one throws.
TEST_F(Widgets, WhatNoFingerReachesIsAProblem) {
  const auto button = [&](const std::string& title, double x, double y) {
    auto node = put<Button>(x, y, "btn_blue.png");
    node->setTitleText(title);
    node->onClick([](Widget&) {});
    return node;
  };
  button("免费", 200, 300);
  button("外面", 790, 300);
  auto list = put<ListView>(100, 500);
  list->setContentSize({300, 200});
  // Nine rows of 60 in a list 200 high: "1" is in view from the start, while "7" begins at least
  // 420 below the top.
  for (int i = 0; i < 9; ++i) {
    auto row = make<Button>("btn_blue.png");
    row->setTitleText(std::to_string(i));
    row->onClick([](Widget&) {});
    list->pushBackCustomItem(row);
  }
  auto glass = put<Panel>(150, 250);
  glass->setName("glass");
  glass->setContentSize({100, 100});
  glass->setTouchEnabled(true);
  EXPECT_EQ(app.problems(), (Told{"\"免费\" is covered by \"glass\"", "\"外面\" lies outside the screen"}));
  // With a solid colour the panel hides the button altogether, so nobody would try to tap it and
  // the problem is gone.
  glass->setBackgroundColor(Color{0, 0, 0, 255});
  EXPECT_EQ(app.problems(), (Told{"\"外面\" lies outside the screen"})) << "hidden, not half there";
  EXPECT_THROW(app.tap("7"), Error) << "scrolled out of sight";
  app.tap("1");
}

TEST(Screens, Widgets) {
  Workshop g;
  g.scene->addChild(make<ColorLayer>(Color{52, 60, 66, 255}));
  auto window = g.put<Panel>(40, 60);
  window->setContentSize({670, 1200});
  window->setBackground({"window.png", {40, 40, 60, 40}});
  // Places are counted from the window's corner, not the screen's. This put() differs from
  // g.put(), which adds to the scene.
  const auto put = [&](const std::shared_ptr<Widget>& node, double x, double y) {
    node->setPosition(x, y);
    window->addChild(node);
    return node;
  };
  const auto write = [&](const std::string& text, double x, double y) {
    auto label = make<Label>(text, TextStyle{.size = 22, .color = Color{230, 220, 190, 255}});
    // Anchored at the left middle, so texts of different length begin on one line.
    label->setAnchorPoint({0, 0.5});
    put(label, x, y);
  };

  auto title = make<Label>("兵器架", TextStyle{.size = 30, .color = Color{255, 230, 168, 255}});
  title->setAnchorPoint({0.5, 0.5});
  put(title, 335, 1170);
  const char* titles[] = {"出发", "按住", "不可用"};
  // One button for each look: normal, held down and disabled. The middles lie at 135, 335 and 535,
  // even about the window's middle of 335.
  for (int i = 0; i < 3; ++i) {
    auto button =
        make<Button>(Skin("btn_blue.png", {30, 30, 12, 17}), Skin("btn_blue_press.png", {30, 30, 12, 17}));
    button->setTitleText(titles[i]);
    button->getTitleRenderer()->updateStyle({.size = 24});
    button->setBrightStyle(i == 1);
    button->setEnabled(i != 2);
    button->setContentSize({180, 60});
    put(button, 135 + 200 * i, 1050);
  }
  // Rows at 10, 55 and 100 percent, each with its text, a bar and a slider. The middle bar is
  // drawn without borders, to be compared with its stretched neighbours, and the last slider is
  // disabled.
  for (int i = 0; i < 3; ++i) {
    write(std::to_string(i * 45 + 10) + "%", 40, 960 - 50 * i);
    auto track = make<ImageView>("track.png");
    put(track, 270, 960 - 50 * i);
    auto bar = make<LoadingBar>(i == 1 ? Skin("bar.png") : Skin("bar.png", {8, 8, 8, 8}));
    bar->setPercent(i * 45 + 10);
    put(bar, 270, 960 - 50 * i);
    auto slider =
        make<Slider>(Skin("track.png", {10, 10, 5, 5}), Skin("bar.png", {10, 10, 5, 5}), "thumb.png");
    slider->setPercent(i * 45 + 10);
    slider->setEnabled(i != 2);
    put(slider, 520, 960 - 50 * i);
  }
  // The four boxes show every pairing: off and on while enabled, then off and on while disabled.
  for (int i = 0; i < 4; ++i) {
    auto box = make<CheckBox>(CheckBox::Skins{.box = "check.png", .cross = "tick.png"});
    box->setSelected(i % 2);
    box->setEnabled(i < 2);
    put(box, 70 + 70 * i, 780);
  }

  auto list = make<ListView>();
  list->setBackground({"panel.png", {20, 20, 20, 20}});
  list->setContentSize({590, 660});
  list->setItemsMargin(6);
  // Twelve rows of 96 with gaps of 6 make 1218, more than the 660 in view, so there is something
  // to scroll.
  for (int i = 0; i < 12; ++i) {
    auto row = make<Panel>();
    row->setContentSize({590, 96});
    // The cast is needed because braces refuse to narrow an int that is known only at run time.
    row->setBackgroundColor(Color{255, 255, 255, static_cast<std::uint8_t>(i % 2 ? 10 : 24)});
    auto icon = make<ImageView>("sword.png");
    icon->setPosition(60, 48);
    row->addChild(icon);
    auto label = make<Label>("第" + std::to_string(i + 1) + "把剑", TextStyle{.size = 24});
    label->setAnchorPoint({0, 0.5});
    label->setPosition(120, 48);
    row->addChild(label);
    auto take = make<Button>(Skin("btn_blue.png", {30, 30, 12, 17}));
    take->setTitleText("取下");
    take->setContentSize({120, 50});
    take->setPosition(510, 48);
    row->addChild(take);
    list->pushBackCustomItem(row);
  }
  put(list, 40, 50);
  // Moves the list by less than a row of 102, so the picture shows how rows are cut off at its
  // edge.
  g.app.drag({300, 400}, {300, 460});
  EXPECT_EQ(g.app.problems(), Told());
  g.app.picture("widgets.png");
}
