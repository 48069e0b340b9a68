/*
 * Checks a scrolling list that makes its rows from a template, fills them with items and reports
 * selections and pulls. Items come as a vector or as shared TileListData, and after a change the
 * tests let a step pass where the rows have to follow. Positions count from 1 and y grows upward,
 * so the first row has the greatest y. Rows write their item's name as a caption, which lets
 * app.has and app.middleOf read the state of the list from the screen.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "engine/nodes/Label.h"

using namespace pv;

namespace {

// Compared by value, so a selected item can be recognised among fresh copies.
struct Friend {
  std::string name;
  bool operator==(const Friend&) const = default;
};

// Names start at "1", so in an untouched list a name is also the position.
std::vector<Friend> friends(int count) {
  std::vector<Friend> all;
  for (int i = 1; i <= count; ++i) all.push_back({std::to_string(i)});
  return all;
}

/// 100 × 50, and says "3" for the third, "3*" when it is selected.
class FriendRow : public PVUI::Widget {
 public:
  // Has to run before setState, which writes into the label made here.
  void build() override {
    setContentSize({100, 50});
    label_ = PVUI::newLabel({.x = 50, .y = 25, .anchorPoint = PVUI::POINT_CENTER});
    addChild(label_);
  }
  void setState(const Friend& who, int, bool selected) {
    label_->setString(who.name + (selected ? "*" : ""));
  }

 private:
  std::shared_ptr<Label> label_;
};

}  // namespace

struct TileLists : Toolkit {
  // Takes the place of the put in Toolkit for lists. FriendRow is filled in where a test brings no
  // template of its own.
  auto put(PVUI::TileListParams<Friend> params) {
    if (!params.itemTemplate) params.itemTemplate = [] { return make<FriendRow>(); };
    return Toolkit::put(PVUI::newTileList<Friend>(std::move(params)));
  }
};

TEST_F(TileLists, OnlyWhatIsInSightHasNodes) {
  const std::size_t before = Node::live();
  auto list = put({.height = 400, .colCount = 3, .dataProvider = friends(10'000)});
  EXPECT_EQ(list->getContentSize(), (Size{300, 400}));
  EXPECT_EQ(app.middleOf("1"), (Point{50, 375}));
  EXPECT_EQ(app.middleOf("6"), (Point{250, 325}));
  // Jumps back and forth, so that rows must come and go in both directions. At 100 percent the
  // last name is sought, otherwise the one at 1 + getMinViewPos().
  for (const int percent : {50, 100, 30, 0, 70}) {
    list->jumpToPercentVertical(percent);
    app.step();
    EXPECT_TRUE(app.has(std::to_string(percent == 100 ? 10'000 : 1 + list->getMinViewPos())));
  }
  // A view of 400 touches at most nine rows of 50, one of them in part at either end, and nine
  // rows of three are 27.
  EXPECT_LE(list->getHideNode()->getChildrenCount(), 27);
  EXPECT_LT(Node::live() - before, 100);
}

TEST_F(TileLists, ColumnsAreFilledFromTheTop) {
  auto list = put({.x = 100,
                   .width = 250,
                   .direction = ScrollView::Horizontal,
                   .rowCount = 2,
                   .itemRowGap = 10,
                   .itemColGap = 4,
                   .padding = {.left = 20, .bottom = 6},
                   .dataProvider = friends(7)});
  // Two tiles of 50, a gap of 4 and 6 below make 110. In this direction itemColGap lies between
  // the tiles of a column and itemRowGap between columns: 85 - 50 - 4 = 31, and 170 + 100 + 10 =
  // 280.
  EXPECT_EQ(list->getContentSize(), (Size{250, 110}));
  EXPECT_EQ(app.middleOf("1"), (Point{170, 85}));
  EXPECT_EQ(app.middleOf("2"), (Point{170, 31}));
  EXPECT_EQ(app.middleOf("3"), (Point{280, 85}));
  // The content is 20 + 4 * 100 + 3 * 10 = 450 wide, so scrolling ends at 200 and "7" cannot reach
  // the left edge: its middle is at 100 + 20 + 3 * 110 + 50 - 200 = 300.
  list->setMinViewPos(7);
  EXPECT_EQ(app.middleOf("7"), (Point{300, 85}));
  EXPECT_EQ(list->getPercent(), 100);
}

TEST_F(TileLists, TapsSelect) {
  // The cases differ in the second tap on 2: it is silent, told again without a last item, or
  // takes the selection back.
  struct {
    const char* name;
    bool isCancelState, isForce;
    const char* told;  // for taps on 2, 2, 3
  } const cases[] = {{"plain", false, false, "2<- 3<2 "},
                     {"forced", false, true, "2<- 2<- 3<2 "},
                     {"cancelling", true, false, "2<- -<2 3<- "}};
  for (const auto& one : cases) {
    std::string told;
    const auto name = [](const auto& tile) { return tile.value ? tile.value->name : "-"; };
    auto list = put({.height = 400,
                     .colCount = 1,
                     .dataProvider = friends(20),
                     .isCancelState = one.isCancelState,
                     .isForce = one.isForce,
                     .onSelectedIndexChange = [&](const auto& change) {
                       told += name(change.selected) + "<" + name(change.last) + " ";
                     }});
    for (const double y : {325, 325, 275}) {
      app.tap(Point{50, y});
      app.step();
    }
    EXPECT_EQ(told, one.told) << one.name;
    EXPECT_TRUE(app.has("3*") && app.has("2")) << one.name;
    EXPECT_EQ(list->getLastSelectedValue().pos, 3);
    // The next list stands in the same place with the same names, so this one must not stay.
    list->removeFromParent();
  }
}

TEST_F(TileLists, ASelectionFollowsItsItem) {
  auto list =
      put({.height = 400, .colCount = 1, .dataProvider = friends(20), .onSelectedIndexChange = [] {}});
  list->setSelected(20);
  // An insert in front moves the selected item from 20 to 21. It has no node there, because eight
  // rows fill the view.
  list->insertData({"new"}, 1);
  EXPECT_EQ(list->getLastSelectedValue().pos, 21);
  EXPECT_EQ(list->getLastSelectedValue().node, nullptr);
  auto fewer = friends(20);
  // Leaves 16 to 20, so the selected item is now the fifth and in sight.
  fewer.erase(fewer.begin(), fewer.begin() + 15);
  list->setDataProvider(fewer);
  EXPECT_TRUE(app.has("20*"));
  // The flag drops the selection: the same data come back without the star.
  list->setDataProvider(fewer, true);
  EXPECT_TRUE(app.has("20"));
}

/// With a button that reads what the row shows only when it is tapped.
class InvitingRow : public PVUI::Widget {
 public:
  // Keeps a reference, so the string has to be alive whenever the button is tapped.
  explicit InvitingRow(std::string& invited) : invited_(invited) {}
  void build() override {
    setContentSize({200, 50});
    addChild(PVUI::newButton(
        {.x = 150, .y = 25, .width = 80, .height = 40, .onClick = [this] { invited_ += shown_ + " "; }}));
  }
  // A row may take the item alone; the list does not insist on position and selection.
  void setState(const Friend& who) { shown_ = who.name; }

 private:
  std::string& invited_;
  std::string shown_;
};

TEST_F(TileLists, AFingerActsOnTheRowThatItPressed) {
  std::string invited, selected;
  auto list = put(
      {.height = 400,
       .colCount = 1,
       .itemTemplate = [&] { return make<InvitingRow>(invited); },
       .dataProvider = friends(3),
       .onSelectedIndexChange = [&](const auto& change) { selected += change.selected.value->name + " "; }});
  // Presses, changes the data under the finger, lets a step pass so that the rows follow, and
  // lifts at the same place. The 0.4 s at the start let earlier moves settle; otherwise the press
  // might be refused for being hasty, and nothing would be learnt.
  const auto tapWhile = [&](Point place, const std::function<void()>& change) {
    app.run(0.4);
    app.input([&] { TouchDispatch::down(0, place); });
    change();
    app.step();
    app.input([&] { TouchDispatch::up(0, place); });
  };
  const Point row{50, 325}, button{150, 325};  // of the second
  for (const Point place : {row, button}) {
    // With "new" in front, the finger presses "2" and is lifted over "1". The next line goes back,
    // so it presses "1" and is lifted over "2". Neither item may be chosen.
    tapWhile(place, [&] { list->setDataProvider({{"new"}, {"1"}, {"2"}, {"3"}}); });
    tapWhile(place, [&] { list->getDataProvider()->setData(friends(3)); });
  }
  EXPECT_EQ(selected + invited, "");
  for (const Point place : {row, button}) tapWhile(place, [&] { list->setDataProvider(friends(9)); });
  EXPECT_EQ(selected + invited, "2 2 ") << "the same row is still there";
}

TEST_F(TileLists, WhatAShorterListMovesTakesNoHastyTouch) {
  std::string told;
  auto list = put({.height = 200,
                   .colCount = 1,
                   .dataProvider = friends(9),
                   .onSelectedIndexChange = [&](const auto& now) { told += now.selected.value->name; }});
  // Nine rows make 450, so the view of 200 ends with 6 to 9 and "8" is at 75. Without the ninth
  // row the list moves back by 50, and "7" slips under a finger that aimed at "8".
  list->jumpToPercentVertical(100);
  app.run(1);
  const Point seen = app.middleOf("8");
  list->deleteData(9);
  app.step();
  EXPECT_EQ(app.middleOf("7"), seen);
  app.tap(seen);
  EXPECT_EQ(told, "");
  app.run(0.4);
  app.tap(seen);
  EXPECT_EQ(told, "7");
}

TEST_F(TileLists, ListsFollowTheirSharedData) {
  auto data = std::make_shared<PVUI::TileListData<Friend>>(friends(5));
  auto gone = put({.dataProvider = data});
  // The data outlive this list, so the changes below must not reach for it.
  gone->removeFromParent();
  gone.reset();
  auto list = put({.height = 200, .colCount = 1, .dataProvider = data});
  data->insert({"new"}, 2);
  // Position 99 falls on the last row instead of adding one: five and the inserted one stay six,
  // 300 high.
  data->update({"last"}, 99);
  data->change(1, [](Friend& who) { who.name = "first"; });
  app.step();
  EXPECT_EQ(app.middleOf("new"), (Point{50, 125}));
  EXPECT_TRUE(app.has("first"));
  EXPECT_EQ(list->getInnerContainerSize().height, 300);
  data->setMinViewPos(6);
  EXPECT_EQ(app.middleOf("last"), (Point{50, 25}));
  // Now the view is higher than the content, which has to hang from the top: 400 - 25 = 375.
  list->setContentSize({100, 400});
  app.step();
  EXPECT_EQ(app.middleOf("first"), (Point{50, 375}));
  list->setContentSize({100, 200});

  // Those behind a deleted item slide into its place.
  list->jumpToTop();
  app.step();
  // "new" slides from 125 to 175 in about 0.3 s: barely begun after one step, about halfway at 150
  // after another 0.15 s.
  data->remove(1, true);
  app.step();
  const double start = app.middleOf("new").y;
  EXPECT_GT(start, 125);
  EXPECT_LT(start, 130);
  app.run(0.15);
  EXPECT_NEAR(app.middleOf("new").y, 150, 4);
  app.run(0.2);
  EXPECT_EQ(app.middleOf("new"), (Point{50, 175}));
}

TEST_F(TileLists, CallbacksMayDoAnything) {
  // Filling a row adds another, and a tap removes the list.
  auto data = std::make_shared<PVUI::TileListData<Friend>>(friends(1));
  // Weak, so that the scene alone holds the list and expired() can tell whether removal inside the
  // callback freed it.
  std::weak_ptr<Node> list =
      put({.colCount = 1,
           .itemTemplate =
               [&] {
                 auto label = PVUI::newLabel({.text = "room"});
                 return PVUI::Tile<Friend>(label, [&data, label](const Friend& who, int) {
                   label->setString(who.name);
                   // Changes the data while the list is busy filling a row. The count ends it at
                   // three rows; without it each new row would add another.
                   if (data->count() < 3) data->insert({std::to_string(data->count() + 1)}, 1);
                 });
               },
           .dataProvider = data,
           .onSelectedIndexChange = [&] { list.lock()->removeFromParent(); }});
  app.run(0.1);
  EXPECT_TRUE(app.has("1") && app.has("2") && app.has("3"));
  app.tap("2");
  EXPECT_TRUE(list.expired());
}

TEST_F(TileLists, PullsBeyondTheEndsAreTold) {
  std::vector<std::string> told;
  auto list = put({.height = 400,
                   .colCount = 1,
                   .dataProvider = friends(20),
                   .onSlideChange =
                       [&](auto&, std::string_view name) {
                         if (name.ends_with("_EX")) told.emplace_back(name);
                       },
                   .offsetDistance = 60});
  // The second of rest lets the list spring back before the next pull.
  const auto pull = [&](double way) {
    app.drag({50, 200}, {50, 200 + way});
    app.run(1);
  };
  // A way of 60 just equals offsetDistance and is not enough; 150 is.
  pull(-60);
  EXPECT_TRUE(told.empty());
  pull(-150);
  list->jumpToBottom();
  pull(150);
  EXPECT_EQ(told, (std::vector<std::string>{"SCROLL_TO_TOP_EX", "SCROLL_TO_BOTTOM_EX"}));
}
