/*
 * Exercises the tab bars, the tabbed window, the page stack, the page arrows and the column titles
 * by taps and dispatched events. Widgets call back into the Tabs fixture, which appends each
 * report to one string; told() returns that string and empties it, so a comparison covers only
 * what happened since the last one. Helpers walk the node tree and count only what is visible,
 * which matters because a tab has a selected and a normal face. Keys may be strings or numbers,
 * and a tab without a key goes by its place, counted from 1.
 */
#include "Toolkit.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/public/AccordingTarBar.h"
#include "app/gamebase/pvui/public/ChangePageButton.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamebase/pvui/public/TitleMenuBar.h"
#include "app/gamebase/pvui/public/WindowStack.h"
#include "app/gamebase/pvui/public/WindowWithTabbar.h"
#include "app/gamebase/queries/ContestQueries.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"
#include "engine/nodes/Sprite.h"

using namespace pv;
using namespace UIPublic;
using EventDispatcher::dispatchEvent;
using PVUI::Key;

namespace {

std::string word(const std::optional<Key>& key) {
  return key ? std::visit([](const auto& value) { return PVUI::Text(value).text(); }, *key) : "-";
}

/// The nodes of a kind that the player sees.
template <class T>
std::vector<std::shared_ptr<T>> shown(const Node::Ptr& node) {
  std::vector<std::shared_ptr<T>> all;
  // A hidden node hides its whole branch, so the walk stops here. This keeps the face that is not
  // showing out of the results.
  if (!node->isVisible()) return all;
  // A node comes before its children, and callers rely on this order when they take the first
  // match or compare lists.
  if (auto own = std::dynamic_pointer_cast<T>(node)) all.push_back(own);
  for (const auto& child : node->branch())
    for (auto& found : shown<T>(child)) all.push_back(found);
  return all;
}

// Places are relative to each dot's own parent, so dots in different rows can have similar
// coordinates.
std::vector<Point> litDots(const Node::Ptr& node) {
  std::vector<Point> places;
  for (const auto& dot : shown<RedDot>(node))
    if (dot->isShow()) places.push_back(dot->getPosition());
  return places;
}

// Compares only the end of the texture path, so a longer name with the same ending matches too.
// Each visible sprite must have a texture.
bool showsPicture(const Node::Ptr& node, const std::string& name) {
  const auto isIt = [&](const auto& picture) { return picture->texture()->path().ends_with(name + ".png"); };
  return std::ranges::any_of(shown<Sprite>(node), isIt);
}

struct Tabs : Toolkit {
  /// What was reported since the last question: "now<before ".
  std::string told() { return std::exchange(reports, ""); }
  void note(const Key& now, const std::optional<Key>& last) { reports += word(now) + "<" + word(last) + " "; }
  // Captions move when an accordion folds, so the place is looked up anew for each tap. The 0.4
  // seconds then pass before the next step.
  void tap(const char* caption) {
    const Rect place = app.find(caption)->screenRect();
    app.tap(Point{place.x + place.width / 2, place.y + place.height / 2});
    app.run(0.4);
  }

  // Two rows stand under "own", twelve under "school" and none under the last head, which has no
  // key and so goes by 3. Row "level" and head "school" share the prompt "up".
  std::shared_ptr<AccordingTarBar> accordion(bool onChangeHead = false) {
    std::vector<SubTab> many;
    for (int i = 1; i <= 12; ++i) many.push_back({"第" + std::to_string(i), "n" + std::to_string(i)});
    return put(newAccordingTarBar(
        {.x = 100,
         .y = 900,
         .tabarSrc = {{.name = "个人", .key = "own", .content = {{"修为", "power"}, {"等级", "level", "up"}}},
                      {.name = "门派", .key = "school", .redDotKey = "up", .content = many},
                      {.name = "空"}},
         .onChangeHead = onChangeHead,
         .onChange = [this](Node&, const Key& now, const std::optional<Key>& last) { note(now, last); }}));
  }

  // The three tabs are only a default, but the module and onChange are always replaced, so a test
  // that needs its own handler must call newWindowWithTabbar itself.
  std::shared_ptr<WindowWithTabbar> window(WindowWithTabbarParams params) {
    if (params.tabbarParams.tabarSrc.empty()) params.tabbarParams.tabarSrc = {{"甲"}, {"乙", "b"}, {"丙"}};
    params.moduleType = ModuleType::ACTIVITY;
    params.onChange = [this](const TabChange& tab) { note(tab.key, tab.lastIndex); };
    return put(newWindowWithTabbar(params));
  }

  // The stack and arrow tests also write here directly, in formats of their own.
  std::string reports;
};

}  // namespace

TEST_F(Tabs, ShortCaptionsAreSpreadUnlessTheCallerHasAStyle) {
  // Measures the first tab's caption on the face that shows: its selected face for selected 1, its
  // normal one for 2.
  const auto widthOf = [](const char* name, int selected, const TextStyle& label = {}) {
    const auto bar = newRoleTabBar({.selectedIndex = selected, .style = {.normal = {.label = label}}},
                                   {.tabarSrc = {{name}, {"乙"}}});
    return shown<PVUI::Label>(bar->getItem(0)).at(0)->getContentSize().width;
  };
  for (const int selected : {1, 2}) {
    // The difference between five and four letters is the width of one letter. Three letters get
    // two gaps of 6 and two letters one gap of 20, while a caller's size of 24 leaves 2 * 24 = 48
    // unspread.
    const double four = widthOf("国国国国", selected), letter = widthOf("国国国国国", selected) - four;
    EXPECT_NEAR(widthOf("国国国", selected), four - letter + 2 * 6, 1);
    EXPECT_NEAR(widthOf("国国", selected), four - 2 * letter + 20, 1);
  }
  EXPECT_NEAR(widthOf("国国", 2, {.size = 24}), 48, 2);
  EXPECT_TRUE(newRoleTabBar()->getItems().empty());
}

TEST_F(Tabs, BothFacesOfATabWearItsMarks) {
  featureQueries<ContestQueries>().isCurUpgrade = [](std::string_view key) { return key == "pet"; };
  Cache::promptCache().addPrompt({.promptType = "bag", .isDot = true});
  const auto custom = [](Node&) { return PVUI::newLabel({.text = "新"}); };
  const auto bar = put(newRoleTabBar(
      {.x = 300, .y = 300, .itemWidth = 62},
      {.tabarSrc = {{.name = "甲", .redDotKey = "bag", .getCustomNode = custom, .activityTipKey = "pet"},
                    {.name = "乙", .activityTipKey = "mount"}},
       .redDotPos = Point{50, 30}}));
  EXPECT_EQ(bar->getItem(0)->getContentSize(), (Size{62, 40}));
  // Selecting 1 and then 2 brings up both faces of the first tab in turn. The single dot shows
  // that the second tab has none and that the hidden face is not counted.
  for (const int selected : {1, 2}) {
    bar->setSelectedIndex(selected);
    EXPECT_EQ(litDots(bar), (std::vector<Point>{{50, 30}}));
    EXPECT_TRUE(app.has("新"));
    EXPECT_TRUE(showsPicture(bar->getItem(0), "activity_tips"));
    EXPECT_FALSE(showsPicture(bar->getItem(1), "activity_tips"));
  }
}

TEST_F(Tabs, ADotLitByACircleGoesOutWithIt) {
  // This prompt is lit by isCircle instead of isDot, and removing it by type and key must put out
  // the tab's dot as well.
  Cache::promptCache().addPrompt({.promptType = "guild", .promptKey = "boss", .isCircle = true});
  const auto bar = put(newRoleTabBar({}, {.tabarSrc = {{.name = "帮会", .redDotKey = "guild"}}}));
  EXPECT_EQ(litDots(bar), (std::vector<Point>{{107, 68}}));
  Cache::promptCache().removePrompt({"guild", "boss"});
  EXPECT_TRUE(litDots(bar).empty());
}

TEST_F(Tabs, EveryTapOnAHeadReportsItsCurrentRow) {
  const auto bar = accordion();
  EXPECT_EQ(bar->getSelectedIndex(), std::nullopt);
  tap("个人");
  // Opening a head reports its first row, with the head's own place as the one before. Tapping the
  // current row again reports nothing, whereas tapping the head again folds it and repeats the
  // current row.
  EXPECT_EQ(told(), "power<1 ");
  tap("等级");
  tap("等级");
  EXPECT_EQ(told(), "level<power ");
  tap("个人");
  EXPECT_TRUE(bar->isFolded(1));
  EXPECT_EQ(told(), "level<level ");
  tap("空");
  EXPECT_EQ(told(), "");

  tap("门派");
  const auto list = bar->getContent(2)->getContentList();
  // The visible list is 437 high and its twelve rows need 636, so it has to scroll.
  EXPECT_EQ(list->getContentSize(), (Size{120, 571 - 2 * 67}));
  EXPECT_EQ(list->getInnerContainerSize().height, 12 * 53);
  EXPECT_EQ(told(), "n1<2 ");
  app.drag({160, 800}, {160, 850});
  EXPECT_FALSE(bar->isFolded(2)) << "a drag on a head is no tap";
}

TEST_F(Tabs, HeadsAreReportedWhenAskedFor) {
  const auto bar = accordion(true);
  tap("个人");
  // The head is reported first and then its row. Selecting a head by key from code reports the
  // head alone.
  EXPECT_EQ(told(), "1<- power<1 ");
  bar->setSelectedIndex("school");
  EXPECT_EQ(told(), "2<power ");
}

TEST_F(Tabs, ARowIsSelectedByItsKeyOrItsPlaceAmongAll) {
  const auto bar = accordion();
  // A number counts the rows through all heads: 2 is "level", and 5 is "n3", after two rows of the
  // first head. Force repeats a report for the current row but cannot find an unknown key, nor
  // place 15 when there are only 14 rows. A row under another head names that head as the one
  // before.
  const std::tuple<Key, bool, const char*> steps[] = {
      {"own", false, ""},        {"level", false, "level<1 "}, {"level", false, ""},
      {2, true, "level<level "}, {"nobody", true, ""},         {15, true, ""},
      {5, false, "n3<2 "},       {"level", false, "level<1 "}, {"n4", false, "n4<2 "}};
  for (const auto& [index, force, expected] : steps) {
    bar->setSelectedIndex(index, force);
    EXPECT_EQ(told(), expected) << word(index);
  }
  app.run(0.4);
  // The fourth row must be scrolled to the top edge of the list. That takes 3 * 53 = 159, within
  // the 636 - 437 = 199 the list can move.
  const Rect list = bar->getContent(2)->screenRect(), row = app.find("第4")->getParent()->screenRect();
  EXPECT_NEAR(row.y + row.height, list.y + list.height, 0.01);
  // The bar leaves the stage right after a selection, and the next step must run without it.
  bar->setSelectedIndex("power");
  bar->removeFromParent();
  app.step();
}

TEST_F(Tabs, RowsShowDotsAndAskAgainWhenTheyReturn) {
  Cache::promptCache().addPrompt({.promptType = "up", .isDot = true});
  const auto bar = accordion();
  tap("个人");
  EXPECT_EQ(litDots(bar), (std::vector<Point>{{107, 45}, {107, 55}}));
  // The prompt disappears while the bar is off the stage, so the bar has to ask for its dots again
  // when it is put back.
  bar->removeFromParent(false);
  Cache::promptCache().removePrompt({"up"});
  EXPECT_TRUE(litDots(put(bar)).empty());
}

TEST_F(Tabs, AChoiceMayCloseItsWindow) {
  for (const bool isAccordion : {false, true}) {
    // The handler clears the scene in the middle of the report. ignoreAutoSelect keeps the opening
    // from reporting, which would remove the window before the tap. With onChangeHead the
    // accordion reports the head first, so the window is gone before the row's turn.
    put(newWindowWithTabbar({.tabbarParams = {.tabarSrc = {{.name = "甲", .content = {{"子"}}}},
                                              .ignoreAutoSelect = true,
                                              .isAccordingTabBar = isAccordion,
                                              .onChangeHead = true},
                             .onChange = [this] { scene->removeAllChildren(); }}));
    tap("甲");
    EXPECT_EQ(scene->getChildrenCount(), 0u);
  }
}

TEST_F(Tabs, AWindowFollowsJumpsOfItsModuleWhileOnStage) {
  const auto tabbed = window({});
  EXPECT_EQ(told(), "1<- ");
  tap("丙");
  EXPECT_EQ(told(), "3<1 ");
  // A jump to the current tab is silent unless forced, and a forced one reports no previous tab.
  // An unknown key or another module changes nothing, even with force.
  const std::pair<EventType::PublicWindowTabJump, const char*> jumps[] = {
      {{ModuleType::ACTIVITY, "b"}, "b<3 "},
      {{ModuleType::ACTIVITY, 2}, ""},
      {{ModuleType::ACTIVITY, 2, true}, "b<- "},
      {{ModuleType::ACTIVITY, "z", true}, ""},
      {{ModuleType::SETTING, 1}, ""}};
  for (const auto& [jump, expected] : jumps) {
    dispatchEvent(EventType::PUBLIC_WINDOW_TAB_JUMP, jump);
    EXPECT_EQ(told(), expected);
  }
  // The test still holds the first window, so being off the stage is what must silence it. The one
  // report below covers the second window's opening and both events.
  tabbed->removeFromParent();
  window(
      {.tabbarParams = {.tabarSrc = {{.name = "甲", .content = {{"子", "a"}}}}, .isAccordingTabBar = true}});
  dispatchEvent(EventType::PUBLIC_WINDOW_TAB_JUMP, {ModuleType::ACTIVITY, 1});
  dispatchEvent(EventType::PUBLIC_WINDOW_DEL_TAB, {ModuleType::ACTIVITY, 1});
  EXPECT_EQ(told(), "a<1 ");
}

TEST_F(Tabs, ThePagesAreHiddenWithTheLastTab) {
  const auto tabbed = window({});
  const auto remove = [&](int index, int then = 1) {
    // Earlier reports are dropped, so the next told() covers this removal alone.
    told();
    dispatchEvent(EventType::PUBLIC_WINDOW_DEL_TAB, {ModuleType::ACTIVITY, index, then});
    return tabbed->getTabBar()->getItems().size();
  };
  EXPECT_EQ(remove(1), 3u) << "the window does not know its pages";
  const auto pages = make<Node>();
  tabbed->_getLayerStack = [pages] { return pages; };
  // Places run from 1 to 3 here, so 0 and 4 remove nothing.
  EXPECT_EQ(remove(0), 3u);
  EXPECT_EQ(remove(4), 3u);
  // After the first tab goes, place 2 of the remaining two is selected. It still reports 3: a tab
  // keeps the key it got at the start.
  EXPECT_EQ(remove(1, 2), 2u);
  EXPECT_EQ(told(), "3<- ");
  EXPECT_EQ(remove(2), 1u);
  EXPECT_TRUE(pages->isVisible());
  EXPECT_EQ(remove(1), 0u);
  EXPECT_FALSE(pages->isVisible());
}

TEST_F(Tabs, TheTitleChoosesTheIconAndOnlyPlainTabsChangeIt) {
  EXPECT_TRUE(showsPicture(window({.winParams = {.title = "行囊"}}), "player_head"));
  // The flag inside winParams has no effect on this background; only the window's own
  // isOrangeStyle does.
  EXPECT_FALSE(showsPicture(window({.winParams = {.isOrangeStyle = true}}), "win_bg3"));
  EXPECT_TRUE(showsPicture(window({.isOrangeStyle = true}), "win_bg3"));
  // app.has searches the whole stage, so the earlier windows must go before the title is looked
  // up.
  scene->removeAllChildren();
  const auto tabbed =
      window({.winParams = {.title = "设置"},
              .tabbarParams = {
                  .tabarSrc = {{"甲"}}, .dataProvider = {"", "乙"}, .dataProviderTitle = {"一", "二"}}});
  EXPECT_TRUE(showsPicture(tabbed, "title_icon_assist"));
  EXPECT_TRUE(app.has("设置"));
  // The second entry of dataProvider takes the second of dataProviderTitle. Until that tap the
  // title from winParams stays.
  tap("乙");
  EXPECT_TRUE(app.has("二"));
}

TEST_F(Tabs, AStackShowsItsTopPagesAndClosesItsModuleWithTheLast) {
  constexpr ModuleType module = ModuleType::SETTING;
  // Writes the key of each page built, with "!" when values came along, so told() later shows
  // which pages were built anew.
  const auto create = [this](const WindowPageArgs& args) {
    reports += args.key + (args.values.has_value() ? "! " : " ");
    return make<Node>();
  };
  const auto stack =
      put(newWindowStack({.moduleType = module,
                          .dataProvider = {{"A", {create}}, {"B", {create}}, {"s", {create, false}}},
                          .args = {"A"}}));
  // The stack only announces that its module should close; clearing the scene is left to this
  // listener.
  OnStage::listen(*stack, EventType::PUBLIC_CLOSE_MODULE, [&](const EventType::PublicCloseModule& closed) {
    EXPECT_EQ(closed.moduleType, module);
    scene->removeAllChildren();
  });
  // Joins the names of the visible pages in child order, so the top page comes last.
  const auto seen = [&] {
    std::string names;
    for (const auto& holder : stack->getChildren())
      if (holder->isVisible()) names += holder->getName();
    return names;
  };
  dispatchEvent(EventType::PUBLIC_OPEN_WINDOW_LAYER, {ModuleType::ACTIVITY, "B"});
  dispatchEvent(EventType::PUBLIC_CLOSE_WINDOW_LAYER, {ModuleType::ACTIVITY, "A"});
  dispatchEvent(EventType::PUBLIC_OPEN_MODULE, {module});
  EXPECT_EQ(seen(), "A");
  dispatchEvent(EventType::PUBLIC_OPEN_MODULE, {module, {.values = WindowPageArgs{"B", 7}}});
  EXPECT_EQ(seen(), "B");

  // Opening a page that is already open moves it to the top without building it. "s" is registered
  // with false and leaves the page beneath visible, hence "Bs". A closed page is built again when
  // reopened, which accounts for the two later "A" entries. Unknown keys change nothing.
  const std::pair<std::string, const char*> steps[] = {{"+A", "A"},  {"+?", "A"},  {"-?", "A"},  {"-A", "B"},
                                                       {"+s", "Bs"}, {"+A", "A"},  {"-A", "Bs"}, {"+A", "A"},
                                                       {"+s", "As"}, {"-B", "As"}, {"-A", "s"}};
  for (const auto& [step, expected] : steps) {
    if (step[0] == '+')
      dispatchEvent(EventType::PUBLIC_OPEN_WINDOW_LAYER, {module, step.substr(1)});
    else
      dispatchEvent(EventType::PUBLIC_CLOSE_WINDOW_LAYER, {module, step.substr(1)});
    EXPECT_EQ(seen(), expected) << step;
  }
  EXPECT_EQ(told(), "A B! s A A ") << "open pages are not built again";
  EXPECT_TRUE(stack->isRunning());
  // "s" is the last open page, so closing it announces the end of the module and the listener
  // takes the stack away.
  dispatchEvent(EventType::PUBLIC_CLOSE_WINDOW_LAYER, {module, "s"});
  EXPECT_FALSE(stack->isRunning());
}

TEST_F(Tabs, ArrowsTurnPagesWithinTheirNumber) {
  const auto arrows = put(newChangePageButton(
      {.x = 100, .y = 100, .onChange = [this](Node&, int page) { reports += std::to_string(page); }}));
  app.step();
  tap("left");
  tap("right");
  EXPECT_EQ(told(), "");
  // Setting page 1 is itself reported, and the four taps that count add 2, 3, 2 and 3, giving
  // "12323". The arrow that would leave the range 1 to 3 is hidden.
  arrows->updateByInfo({.max = 3, .curIndex = 1});
  EXPECT_FALSE(app.has("left"));
  tap("right");
  tap("right");
  EXPECT_FALSE(app.has("right"));
  tap("left");
  tap("right");
  EXPECT_EQ(told(), "12323");
  // Pages 0 and 4 lie outside the range and are ignored. Lowering max to 1 pulls page 3 back to 1,
  // which is the one report.
  arrows->updateByInfo({.curIndex = 0});
  arrows->updateByInfo({.curIndex = 4});
  arrows->updateByInfo({.max = 1});
  EXPECT_EQ(told(), "1");
  EXPECT_FALSE(app.has("left") || app.has("right"));
}

TEST_F(Tabs, CaptionsStandOverTheirColumns) {
  const auto bar = put(newTitleMenuBar({.dataProvider = {{"甲", 100}, {"乙", 150}, {"丙", 50}}}));
  EXPECT_EQ(bar->getContentSize(), (Size{300, 42}));
  // The second column starts at 100 and is 150 wide, so its middle is 175; half of the height 42
  // is 21. The child at 250 = 100 + 150 stands where the third column begins.
  EXPECT_EQ(app.find("乙")->getPosition(), (Point{175, 21}));
  ASSERT_EQ(bar->getChildrenCount(), 2u);
  EXPECT_EQ(bar->getChildren().back()->getPositionX(), 250);
  const auto bare =
      newTitleMenuBar({.dataProvider = {{"甲", 9}, {"乙"}}, .isHideFrame = true, .isHideBg = true});
  EXPECT_EQ(bare->branch().size(), 2u);
}

TEST(Screens, TabWindows) {
  for (const auto& [button, name] :
       {std::pair("普通窗口", "plain"), {"活动窗口", "orange"}, {"折叠页签", "accordion"}}) {
    // A new bench for each kind keeps windows and errors of one round out of the next.
    Workbench bench;
    const auto gallery = bench.put(WidgetTests::TabWindowTest());
    bench.app.tap(button);
    // The tapped button adds its sample last, so hiding the other children leaves only that window
    // in the picture.
    for (const auto& sample : gallery->getChildren())
      sample->setVisible(sample == gallery->getChildren().back());
    bench.app.run(0.5);
    EXPECT_EQ(bench.app.problems(), std::vector<std::string>{}) << name;
    bench.app.picture(std::string("widgets/tab_window_") + name + ".png");
    EXPECT_EQ(bench.app.errors(), std::vector<std::string>{});
  }
}
