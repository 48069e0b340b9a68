/*
 * Drives selection controls with simulated fingers and direct calls, then compares what their
 * callbacks told with a written-out sequence. A control goes onto the scene, input goes through
 * app, and the callback appends text to told or counts a closing. The steps build on each other:
 * an expectation depends on the selection that the calls before it left behind. Places in radio
 * groups and tab bars count from 1, and 0 stands for no selection. Where a control has to slide
 * first, app.run lets the time pass.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/basic/CheckBox.h"
#include "app/gamebase/pvui/basic/RadioButton.h"
#include "app/gamebase/pvui/basic/Slider.h"
#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/gamebase/pvui/extends/NumericKeypad.h"
#include "app/gamebase/pvui/extends/SlideSwitch.h"
#include "app/gamebase/pvui/extends/ToggleButton.h"

using namespace pv;

namespace {

using Told = std::vector<std::string>;
class Selection : public Toolkit {
 protected:
  Told told;
};

}  // namespace

TEST_F(Selection, EveryChangeMayCloseItsWindow) {
  // Counted before the first control is made, so the last check shows that no control outlives
  // being removed from inside its own callback.
  const std::size_t nodes = Node::live();
  int closed = 0;
  const auto close = [&] {
    ++closed;
    scene->removeAllChildren();
  };
  const auto show = [&](const Node::Ptr& control) {
    control->setPosition(300, 300);
    control->setAnchorPoint(PVUI::POINT_CENTER);
    scene->addChild(control);
  };
  show(PVUI::newCheckBox({.onChange = close}));
  app.tap(Point{300, 300});
  show(PVUI::newToggleButton({.onClick = close}));
  app.tap(Point{300, 300});
  show(PVUI::newSlider({.onChange = close}));
  app.tap(Point{300, 300});
  show(PVUI::newKeypad({.enableInput = true, .onClick = close}));
  app.tap("5");
  // Making the bar already selects the first tab, so close runs before the bar is on the scene;
  // the tap on the second tab calls it again. That takes closed from 4 to 6.
  show(PVUI::newTabBar({.dataProvider = {"甲", "乙"}, .onChange = close}));
  app.tap("乙");
  show(PVUI::newRadioGroup({.dataProvider = {{0, 0, "甲"}}, .allowedNoSelection = true, .onChange = close}));
  app.tap("甲");
  // Read before the switch exists, because the switch adds two calls, one while it is made and one
  // when its slide ends: 7 becomes 9.
  const auto made = closed;
  show(PVUI::newSlideSwitch({.onChange = close}));
  app.tap(Point{300, 300});
  app.run(0.3);
  EXPECT_EQ(made, 7) << "the tabs told of their first one before they were shown";
  EXPECT_EQ(closed, 9);
  EXPECT_EQ(Node::live(), nodes);
}

TEST_F(Selection, ACaptionTicksItsBox) {
  const auto report = [&](CheckBox&, bool on) { told.push_back(on ? "on" : "off"); };
  const auto box = put(PVUI::newCheckBox({.x = 200, .y = 200, .text = "不再提醒", .onChange = report}));
  const Size size = box->getContentSize();
  EXPECT_EQ(size, PVUI::newCheckBox()->getContentSize());
  const auto caption = app.find("不再提醒");
  // The middle of the box is at 200, so the caption starts 3 beyond its right edge, outside the
  // content size.
  EXPECT_EQ(caption->screenRect().x, 200 + size.width / 2 + 3);
  app.tap("不再提醒");
  app.tap(Point{200, 200});
  // The second tap has already turned the box off, so this call tells nothing. The next one is a
  // change and is told, though no finger made it.
  box->setSelected(false);
  box->setSelected(true);
  EXPECT_EQ(told, (Told{"on", "off", "on"}));
  box->setEnabled(false);
  app.tap("不再提醒");
  app.tap(Point{200, 200});
  EXPECT_TRUE(box->isSelected());
  EXPECT_EQ(caption->getColor(), PVUI::COLOR_GRAY_9);
}

TEST_F(Selection, AGroupReportsEachChoice) {
  const auto group = [&](PVUI::RadioGroupParams params) {
    params.dataProvider = {{0, 0, "左"}, {100, 0, "中"}, {200, 0, "右"}};
    params.onChange = [&](PVUI::RadioButton&, int index, PVUI::RadioEvent) {
      told.push_back(std::to_string(index));
    };
    return put(PVUI::newRadioGroup(params));
  };
  // Making the group selects the first button and then the requested one, here the same, hence two
  // reports.
  group({.x = 100, .y = 100, .selectedButtonIndex = 1})->removeFromParent();
  EXPECT_EQ(told, (Told{"1", "1"})) << "as the first, and as asked for";
  told.clear();

  const auto free = group({.x = 100, .y = 100, .allowedNoSelection = true});
  EXPECT_EQ(free->getSelectedButtonIndex(), 0);
  app.tap("右");
  app.tap(Point{100, 100});
  // A second tap on the selected button adds no report. Neither do the call without event, index 0
  // and place 4 of three, so the last "3" comes from passing the button itself.
  app.tap(Point{100, 100});
  free->setSelectedButtonWithoutEvent(2);
  free->setSelectedButtonIndex(0);
  free->setSelectedButton(4);
  free->setSelectedButton(free->getRadioButtonByIndex(3));
  EXPECT_EQ(told, (Told{"3", "1", "3"}));
  EXPECT_EQ(free->getSelectedButtonIndex(), 3);
}

TEST_F(Selection, ASwitchIsDraggedOrTapped) {
  const auto sw = put(
      PVUI::newSlideSwitch({.x = 100, .y = 100, .isOn = false, .onChange = [&](PVUI::SlideSwitch&, bool on) {
                              told.push_back(on ? "on" : "off");
                            }}));
  EXPECT_EQ(told, (Told{"on", "off"})) << "while it was made";
  told.clear();
  // The finger also travels 280 upward, which must not count. Leftward is on: from off, 2 units
  // fall short and 3 suffice. From on, 2 to the right change nothing and 90 turn it off.
  const auto drag = [&](double by) {
    app.drag({200, 120}, {200 + by, 400});
    app.run(0.3);
    return sw->isOn();
  };
  EXPECT_FALSE(drag(-2));
  EXPECT_TRUE(drag(-3));
  EXPECT_TRUE(drag(2));
  EXPECT_FALSE(drag(90));
  EXPECT_EQ(told, (Told{"on", "off"}));

  const auto tap = [&] { app.tap(Point{120, 120}); };
  tap();
  EXPECT_FALSE(sw->isOn()) << "under way";
  // isOn changes when the slide ends, so a tap in mid-slide sends the switch back to off without a
  // report.
  tap();
  app.run(0.3);
  EXPECT_EQ(told.size(), 2u) << "turned back before it arrived";
  tap();
  app.run(0.3);
  sw->setOn(true);
  sw->setOn(false);
  EXPECT_EQ(told, (Told{"on", "off", "on", "off"}));
}

TEST_F(Selection, TabsAreSelectedByFingerPlaceAndKey) {
  const auto report = [&](PVUI::TabBar&, int now, std::optional<int> last, const PVUI::Key& key) {
    const auto* text = std::get_if<std::string>(&key);
    // Writes the new place, the last one and the key if it is text: "1<3a" is tab 1 after tab 3,
    // with key "a". Tab 3 has no key of its own, so its entry is just "3<0".
    told.push_back(std::to_string(now) + "<" + std::to_string(last.value_or(0)) + (text ? *text : ""));
  };
  const auto bar = put(PVUI::newTabBar({.x = 300,
                                        .y = 300,
                                        .dataProvider = {"甲", "乙", "丙"},
                                        .selectedIndex = 3,
                                        .tabBarKey = {"a", "b"},
                                        .isPlaySound = true,
                                        .onChange = report}));
  app.tap("甲");
  EXPECT_EQ(app.journal().size(), 1u);
  app.tap("甲");
  bar->setSelectedIndex("b");
  bar->setSelectedIndex("x");
  bar->setSelectedIndex(0);
  bar->setSelectedIndex(2);
  // The flag has the selected tab told once more, this time without a last place: "2<0b".
  bar->setSelectedIndex(2, true);
  EXPECT_EQ(told, (Told{"3<0", "1<3a", "2<1b", "2<0b"}));
  EXPECT_EQ(app.journal().size(), 1u) << "only a finger is heard";

  told.clear();
  for (const char* nothing : {"0", "4", "x"}) bar->removeItemByIndex(nothing);
  bar->removeSelectedIndex();
  bar->removeItemByIndex(1, 7);
  EXPECT_EQ(bar->getSelectedIndex(), std::nullopt);
  // No next tab is named, so the new first one gets selected. It is told with "a", because keys
  // belong to places and do not leave with a removed tab.
  bar->removeItemByIndex("1");
  EXPECT_EQ(told, Told{"1<0a"});
}

TEST_F(Selection, ALongStripShowsTheSelectedTab) {
  const PVUI::TabBarParams ten{.x = 300,
                               .y = 300,
                               .height = 180,
                               .dataProvider = {"1", "2", "3", "4", "5", "6", "7", "8", "9", "10"},
                               .direction = PVUI::TABBAR_DIRECTION_VL,
                               .itemHeight = 60,
                               .itemGap = 0};
  const auto bar = put(PVUI::newTabBar(ten));
  // How far the strip is scrolled from its top. Ten tabs of 60 make 600 in a view of 180, so the
  // inner container rests at 180 - 600 = -420 while the first tab is on top.
  const auto top = [&] { return 420 + bar->getInnerContainerPosition().y; };
  bar->setSelectedIndex(7);
  EXPECT_NEAR(top(), 240, 1e-9) << "7 ends where the strip ends";
  // Tab 6 spans 300 to 360, inside the view from 240 to 420, so nothing moves. Tab 2 starts at 60,
  // above the view, and becomes its top.
  bar->setSelectedIndex(6);
  EXPECT_NEAR(top(), 240, 1e-9);
  bar->setSelectedIndex(2);
  EXPECT_NEAR(top(), 60, 1e-9);
  app.drag({300, 300}, {300, 340});
  EXPECT_GT(top(), 60) << "a drag on a tab";
  EXPECT_EQ(bar->getSelectedIndex(), 2);
}
