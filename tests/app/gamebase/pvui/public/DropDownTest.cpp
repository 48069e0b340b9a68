/*
 * Opens drop-down lists by touch and checks which entry is chosen, what is reported and when the
 * list closes. The fixture builds a selector whose plate lies at a known place and collects its
 * reports as "index:value" texts, so a test taps computed points and compares the whole list of
 * reports. Further tests scale or move the window around the plate, and end the selector while a
 * finger is down.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/public/DropDown.h"

using namespace pv;
using UIPublic::newDropDown;

namespace {

class DropDowns : public Toolkit {
 protected:
  using Reports = std::vector<std::string>;

  /// Its entries are 10, 20, 30 and so on; its lower left corner lies at (100, 800).
  std::shared_ptr<UIPublic::DropDown<int>> selector(int entries, bool isUp = false) {
    std::vector<int> values;
    for (int i = 1; i <= entries; ++i) values.push_back(10 * i);
    return newDropDown<int>({.x = 100,
                             .y = 822,
                             .dataProvider = values,
                             .onSelectedChanged =
                                 [this](auto&, std::optional<int> index, const int* value) {
                                   // Zero stands for a missing index as well as for a missing
                                   // value, so "0:0" is a cleared selection and "1:0" an index
                                   // without an entry.
                                   reports.push_back(
                                       formatText("%d:%d", index.value_or(0), value ? *value : 0));
                                 },
                             .nilText = "无",
                             .isUp = isUp});
  }
  // Holds only while a list is open, since it takes the last child of the scene to be the one that
  // carries the list.
  Node::Ptr list() const { return scene->getChildren().back()->getChildren().front(); }
  /// Of the rows that are seen, from 1.
  static Point row(int place) { return {200, 800 - 6 - 34 * (place - 0.5)}; }

  // The middle of a plate 200 wide and 44 high. A list that opens downwards has its top at 800,
  // the plate's lower edge.
  static constexpr Point plate{200, 822};
  Reports reports;
};

}  // namespace

TEST_F(DropDowns, ASelectionIsReportedWhenItChangesOrIsForced) {
  const auto numbers = selector(3);
  EXPECT_EQ(numbers->caption(), "10");
  // The first entry is shown as the caption although nothing has been selected yet.
  EXPECT_FALSE(numbers->getSelectedIndex());
  numbers->setSelectedIndex(2);
  numbers->setSelectedIndex(2);
  numbers->setSelectedIndex(2, true);
  EXPECT_EQ(numbers->caption(), "20");
  numbers->setSelectedIndex({});
  EXPECT_EQ(numbers->caption(), "无");
  // New entries select the first one and report it. An empty set still reports index 1, but
  // without a value.
  numbers->setDataProvider({7});
  numbers->setDataProvider({});
  EXPECT_EQ(numbers->caption(), "");
  EXPECT_EQ(reports, (Reports{"2:20", "2:20", "0:0", "1:7", "1:0"}));
}

TEST_F(DropDowns, OnAShortListTheRowIsChosenOnWhichTheFingerIsLifted) {
  const auto numbers = put(selector(3));
  app.tap(plate);
  // Three rows of 34 and a margin of 6 make a height of 108, which reaches down from 800 to 692.
  EXPECT_EQ(list()->screenRect(), (Rect{100, 692, 200, 108}));
  // The rows are copied into the closure; place 3 is at index 4 because of the lines.
  const auto colorOf = [rows = list()->getChildren().back()->getChildren()](std::size_t place) {
    return rows[2 * (place - 1)]->getColor();  // lines lie between them
  };
  TouchDispatch::down(0, row(1));
  EXPECT_EQ(colorOf(1), PVUI::getColorType("text_title1"));
  TouchDispatch::move(0, row(3));
  EXPECT_EQ(colorOf(1), PVUI::getColorType("text_normal4"));
  EXPECT_EQ(colorOf(3), PVUI::getColorType("text_title1"));
  TouchDispatch::up(0, row(3));
  EXPECT_FALSE(numbers->isOpen());

  app.tap(plate);
  // The sixth place lies below a list of three, so lifting the finger there closes the list
  // without a choice.
  app.drag(row(1), row(6));
  EXPECT_FALSE(numbers->isOpen());
  EXPECT_EQ(reports, Reports{"3:30"});
}

TEST_F(DropDowns, ALongListScrollsWithoutChoosing) {
  const auto numbers = put(selector(10));
  app.tap(plate);
  // At most seven rows are seen at once: 7 * 34 + 6 = 244.
  EXPECT_EQ(list()->getContentSize().height, 244);
  app.drag(row(7), row(1));
  EXPECT_TRUE(numbers->isOpen());
  // The drag covers six rows, but ten entries in seven rows can scroll by three only, so the
  // second row seen is now entry 5.
  app.tap(row(2));
  EXPECT_EQ(reports, Reports{"5:50"});
}

TEST_F(DropDowns, ATouchBesideTheListClosesItAndGoesOnButOneOnItDoesNot) {
  int clicks = 0;
  // The button reaches from 605 to 795 in height and lies under most of the list, so a tap that
  // fell through a row would be counted.
  put(PVUI::newButton({.x = 375, .y = 700, .width = 700, .height = 190, .onClick = [&] { ++clicks; }}));
  const auto numbers = put(selector(3));
  app.tap(plate);
  app.tap(Point{500, 700});
  EXPECT_FALSE(numbers->isOpen());
  EXPECT_EQ(clicks, 1);
  app.tap(plate);
  app.tap(row(2));
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(reports, Reports{"2:20"});
}

TEST_F(DropDowns, AnEmptyListChoosesNothing) {
  const auto numbers = put(selector(0));
  app.tap(plate);
  // Without rows the list is just its margin of 6, from 794 to 800, and this point is in its
  // middle.
  app.tap(Point{200, 797});
  EXPECT_FALSE(numbers->isOpen());
  EXPECT_EQ(reports, Reports{});
}

TEST_F(DropDowns, TheListStaysAtItsPlateInAScaledWindow) {
  const auto window = put(PVUI::newNode());
  window->setScale(0.5);
  window->addChild(selector(3, true));
  app.tap(Point{100, 411});
  // At half scale the plate's upper edge moves from 844 to 422, where a list that opens upwards
  // begins; 200 by 108 becomes 100 by 54.
  EXPECT_EQ(list()->screenRect(), (Rect{50, 422, 100, 54}));
  window->setPosition(100, 0);
  // The list lies outside the window and needs a step to follow its plate.
  app.step();
  // 25 points above the list's lower edge are 50 unscaled, or 58 from the top, which is within the
  // second row.
  app.tap(Point{200, 447});
  EXPECT_EQ(reports, Reports{"2:20"});
}

TEST_F(DropDowns, TheListDoesNotOutliveItsPlateOrItsEntries) {
  const std::function<void(UIPublic::DropDown<int>&)> ends[] = {
      [](auto& numbers) { numbers.removeFromParent(); }, [](auto& numbers) { numbers.setVisible(false); },
      [](auto& numbers) { numbers.setDataProvider({1}); }};
  for (const auto& end : ends) {
    const auto window = put(PVUI::newNode());
    window->addChild(selector(3));
    app.tap(plate);
    // The finger is already on a row when the selector ends, so lifting it afterwards must not
    // choose an entry from a list that is gone.
    TouchDispatch::down(0, row(2));
    end(static_cast<UIPublic::DropDown<int>&>(*window->getChildren().front()));
    app.step();
    TouchDispatch::up(0, row(2));
    EXPECT_EQ(scene->getChildrenCount(), 1u);
    window->removeFromParent();
  }
  // The one report comes from setDataProvider, which selects its first entry.
  EXPECT_EQ(reports, Reports{"1:1"});

  // Here the callback itself removes the selector in the middle of the choice, and the list has to
  // go with it.
  put(newDropDown(
      {.x = 100, .y = 822, .dataProvider = {"柳汀村"}, .onSelectedChanged = [](Node& self, auto&&...) {
         self.removeFromParent();
       }}));
  app.tap(plate);
  app.tap(row(1));
  EXPECT_EQ(scene->getChildrenCount(), 0u);
}
