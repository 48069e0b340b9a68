/*
 * Exercises the test window: the keys that open it, the screens and connection it controls, and
 * its sample pages. The TestWindow tests play on the GameTest fixture, while Galleries sets up a
 * client of its own and walks through the pages, handing them to a callback that takes pictures or
 * taps everything. Its static helpers also serve the fixture's tests. TEST_PAGES has to be set
 * before the window opens wherever the sample pages are used.
 */
#include "BackEnd.h"
#include "GameTest.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/gamebase/pvui/public/UIPublic.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/ResManager.h"
#include "engine/draw/Stats.h"
#include "engine/files/EngineUtil.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Keyboard.h"

using namespace pv;
using testing::HasSubstr;

namespace {

struct TestWindow : GameTest {
  // The key goes down and up, and the run after it lets the window open or close before a test
  // looks.
  void press(Key key) {
    Keyboard::key(key, true);
    Keyboard::key(key, false);
    run(0.1);
  }
};

}  // namespace

TEST_F(TestWindow, OpensOverTheLoginAndComesBackToTheLastTab) {
  start();
  press(Key::F4);
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::LOGIN));
  tap("Socket测试");
  tap("close");
  EXPECT_FALSE(ModuleManager::isOpened(ModuleType::TEST));
  EXPECT_TRUE(has("login"));
  press(Key::F4);
  // The connection tab is back without a tap on its name, so the choice outlived the closing of
  // the window.
  EXPECT_TRUE(has("连接"));
  press(Key::F4);
  EXPECT_FALSE(has("连接"));
}

TEST_F(TestWindow, OpensScreensForTheRoleBeingPlayed) {
  enterGame(demoRole());
  press(Key::F4);
  EXPECT_TRUE(has("为 汀上客 打开"));
  tap("close");
  EXPECT_FALSE(ModuleManager::isOpened(ModuleType::LOGIN));
  press(Key::F4);
  // Opening a screen from the window also closes the window, which would otherwise cover it.
  tap("公告");
  EXPECT_FALSE(ModuleManager::isOpened(ModuleType::TEST));
  EXPECT_TRUE(ModuleManager::getView(UIMap::NOTICE_VIEW));
}

using TestWindowScreens = TestWindow;

TEST_F(TestWindowScreens, PageOfScreens) {
  enterGame(demoRole());
  press(Key::F4);
  shoot("screens/page");
}

TEST_F(TestWindow, DrivesTheConnection) {
  start();
  press(Key::F4);
  tap("Socket测试");
  tap("连接");
  // The tap only starts the connection; the server needs this time to notice the client, and
  // likewise when it leaves.
  run(0.1);
  EXPECT_TRUE(server().hasClient());
  tap("进入游戏");  // no role was chosen
  tap("关闭");
  run(0.1);
  EXPECT_FALSE(server().hasClient());
}

TEST_F(TestWindow, KeysShowWhatTheMapHides) {
  enterGame();
  press(Key::F2);
  press(Key::F3);
  EXPECT_TRUE(settings().SHOW_MAP_GRID);
  EXPECT_TRUE(has("obstacle"));
  press(Key::F3);
  EXPECT_FALSE(has("obstacle"));
  press(Key::F1);
  EXPECT_TRUE(statsShown());
}

namespace {

struct Galleries {
  // Order matters: the photo address is set before the init calls, and TEST_PAGES before the
  // window is opened.
  Galleries() {
    agentConfig().photoURL = backEnd.address() + "photo";
    ResManager::init();
    UIPublic::init();
    LayerManager::init();
    GameController::init();
    settings().TEST_PAGES = true;
    ModuleManager::open(ModuleType::TEST);
  }
  // Runs while app still exists, so whatever a test stirred up until its very end is checked here.
  ~Galleries() { EXPECT_EQ(app.errors(), std::vector<std::string>{}); }

  /// Shows one after the other, from that page on. `GALLERY=Money ./test` leaves out those of other names.
  void visit(std::size_t firstPage, const std::function<void(const std::string& name, Node& page)>& look) {
    const char* only = std::getenv("GALLERY");
    const auto window = GameController::getCtrl(ModuleType::TEST)->getView()->getRealView();
    const auto pages = tabsIn(*window);
    // The last page, "界面", has no galleries.
    for (std::size_t i = firstPage - 1; i + 1 < pages->getItems().size(); ++i) {
      // firstPage counts from 1 but i from 0: visit(6) starts at i = 5 and hands out names that
      // begin with "6_".
      select(*pages, i);
      const std::string title = pages->getItem(i)->caption();
      const auto page = window->findByName(title);
      const auto galleries = tabsIn(*page);
      // A page without tabs is looked at as a whole, and GALLERY does not leave it out.
      if (!galleries) {
        look(std::to_string(i + 1) + "_" + title, *page);
        continue;
      }
      for (std::size_t j = 0; j < galleries->getItems().size(); ++j) {
        const std::string name = galleries->getItem(j)->caption();
        if (only && name.find(only) == name.npos) continue;
        select(*galleries, j);
        look(std::to_string(i + 1) + "_" + name, *page);
      }
    }
  }
  // Gives null if the node is not a TabBar, which visit takes for a page without galleries.
  static std::shared_ptr<PVUI::TabBar> tabsIn(const Node& page) {
    return std::dynamic_pointer_cast<PVUI::TabBar>(page.findByName("tabs"));
  }
  // index counts from 0, the bar's own selection from 1. The bar is scrolled in proportion to
  // bring the tab into view: of five tabs, index 2 gives 50 percent and index 4 gives 100.
  static void select(PVUI::TabBar& tabs, std::size_t index) {
    tabs.setSelectedIndex(static_cast<int>(index) + 1);
    tabs.jumpToPercentHorizontal(100.0 * static_cast<double>(index) /
                                 static_cast<double>(tabs.getItems().size() - 1));
  }

  // Declared before app, so it is there first and goes last, and its address holds as long as the
  // client runs.
  const BackEnd backEnd;
  Headless app;
};

/// The middles of all below `node` that answer to a finger, but for the tabs of the test window.
void findTargets(const Node& node, std::vector<Point>& targets) {
  // Leaves out the whole branch below such a node, not just the node itself.
  if (!node.isVisible() || node.getName() == "tabs") return;
  if (const auto* widget = dynamic_cast<const Widget*>(&node); widget && widget->reacts()) {
    const Rect rect = node.screenRect();
    targets.push_back({rect.x + rect.width / 2, rect.y + rect.height / 2});
  }
  // Goes on below a widget that reacts, since a button within a list is a target of its own.
  for (const auto& child : node.branch()) findTargets(*child, targets);
}

}  // namespace

TEST(Screens, Galleries) {
  Galleries all;
  all.visit(1, [&app = all.app](const std::string& name, Node&) {
    app.run(0.5);
    app.settle();
    EXPECT_EQ(app.problems(), std::vector<std::string>{}) << name;
    app.picture("galleries/" + name + ".png");
  });
}

TEST(GameWidgets, BearBeingTappedAndClosedInTheMiddleOfEverything) {
  Galleries all;
  all.visit(6, [&app = all.app](const std::string&, Node& page) {
    app.step();
    // Points are collected before the first tap, because a tap may remove or replace the nodes
    // they came from.
    std::vector<Point> targets;
    findTargets(page, targets);
    for (const Point target : targets) {
      app.tap(target);
      app.step(0.2);
      // What has opened would keep the finger from the rest.
      for (const auto& layer : {LayerManager::layers().topLayer, LayerManager::layers().messageLayer})
        layer->removeAllChildren();
    }
  });
  // Time runs on after closing, so that timers and animations left behind by the taps get to fire;
  // any errors then surface in ~Galleries.
  ModuleManager::close(ModuleType::TEST);
  all.app.settle();
  all.app.run(10);
}

TEST_F(TestWindow, SamplesRememberWhatWasDoneToThem) {
  settings().TEST_PAGES = true;
  start();
  press(Key::F4);
  const auto window = GameController::getCtrl(ModuleType::TEST)->getView()->getRealView();
  const auto pages = Galleries::tabsIn(*window);
  Galleries::select(*pages, 5);
  tap("DragManager");
  // The button offers the opposite of what was done last, so after removing and adding it must
  // read as at first.
  tap("移除接收器");
  tap("添加接收器");
  EXPECT_TRUE(has("移除接收器"));

  Galleries::select(*pages, 7);
  tap("跳跃测试");
  const auto place = [this] { return find<Node>("A")->screenRect(); };
  const Rect before = place();
  // A point 16 inside the corner takes hold of the node. Dragged by 60 and 40, the node must move
  // by as much, not jump to the finger.
  const Point middle{before.x + 16, before.y + 16};
  drag(middle, middle + Point{60, 40});
  EXPECT_NEAR(place().x, before.x + 60, 1);
  EXPECT_NEAR(place().y, before.y + 40, 1);
}

TEST_F(TestWindow, TheFontEditorShiftsMetricsAndKeepsTheFontWhole) {
  const auto file = [](const char* name) { return EngineUtil::writablePath(name); };
  const std::string original = EngineUtil::read("font/ledger.fnt");
  ASSERT_TRUE(EngineUtil::write("my.fnt", original));
  ASSERT_TRUE(EngineUtil::copy("font/ledger.png", "my.png"));
  settings().TEST_PAGES = true;
  start();
  press(Key::F4);
  const auto window = GameController::getCtrl(ModuleType::TEST)->getView()->getRealView();
  Galleries::select(*Galleries::tabsIn(*window), 7);  // "其它", beyond the edge of the screen
  tap("FntEditor");

  typeInto("fntPath", file("my.fnt"));
  tap("覆  盖");  // this font is not loaded yet
  // Overwriting before anything was loaded must not replace the font with nothing.
  EXPECT_EQ(EngineUtil::read(file("my.fnt")), original);

  typeInto("offsetXChange", "2");
  typeInto("advanceXChange", "-1.5");
  tap("text1");
  type("12+3");
  tap("确  定");
  const std::string shifted = EngineUtil::read(file("tmp.fnt1"));
  // The changes are added to the loaded values: 1 + 2 gives 3, and 24 - 1.5 gives 22.5.
  EXPECT_THAT(shifted, HasSubstr("xoffset=3 yoffset=3 xadvance=22.5 "));
  EXPECT_THAT(shifted, HasSubstr("file=\"tmp.png\""));
  EXPECT_EQ(find<Label>("preview")->getString(), "12+3");

  tap("覆  盖");
  const std::string written = EngineUtil::read(file("my.fnt"));
  EXPECT_THAT(written, HasSubstr("xadvance=22.5 "));
  // Only the trial font points to tmp.png; the font written back keeps the texture name it came
  // with.
  EXPECT_THAT(written, HasSubstr("file=\"ledger.png\""));
  // Leaving the editor for another sample clears its trial files away.
  tap("Shader");
  EXPECT_FALSE(EngineUtil::exists(file("tmp.fnt1")));
  EXPECT_FALSE(EngineUtil::exists(file("tmp.png")));

  // What was loaded is still there, so the shift is not added to what was written.
  tap("FntEditor");
  tap("确  定");
  // The second trial gets the next number in its name. A shift added twice would show 21 here.
  EXPECT_THAT(EngineUtil::read(file("tmp.fnt2")), HasSubstr("xadvance=22.5 "));
  EXPECT_TRUE(EngineUtil::exists(file("tmp.png")));
  // Without a texture to copy, the tmp.png of the trial before must not stay behind.
  EngineUtil::remove(file("my.png"));
  tap("确  定");
  EXPECT_FALSE(EngineUtil::exists(file("tmp.png")));
}
