/*
 * Opens windows, border frames, alerts, tips and menus and checks their places, the touches they
 * let through and their looks. The measuring tests work on a screen 750 wide and 1334 high with y
 * growing upward, and let simulated time pass to see both ends of an opening. The Screens tests
 * build a Village with resources, layers and a map, put something in front and take a picture
 * after a pause. Whatever was shown before has to be closed or run out first, or it would be in
 * the next picture too.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/Marks.h"
#include "app/gamebase/pvui/basic/Tips.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/custom/ContextMenu.h"
#include "app/managers/AlertManager.h"
#include "app/managers/LayerManager.h"
#include "engine/map/MapData.h"
#include "engine/map/MapGround.h"

using namespace pv;

TEST_F(Toolkit, BorderFramesStandWhereTheirRecordsSay) {
  using Type = BorderFrame::Type;
  // A single record becomes the returned node itself, without children; the two records below
  // become children of a common node.
  const auto line =
      put(PVUI::newBorderFrame({{.x = 20, .y = 230, .w = 250, .h = 3, .type = 2, .style = 12}}));
  EXPECT_EQ(line->screenRect(), (Rect{20, 230, 250, 3}));
  EXPECT_EQ(line->getChildrenCount(), 0U);

  const auto frames = put(PVUI::newBorderFrame(
      {{.x = 320, .y = 25, .h = 300, .type = Type::VerticalLine, .style = 3, .insetRect = {.left = 15}},
       {.x = 400, .y = 100, .w = 100, .h = 80, .tag = 7, .ex = 5, .anchorPoint = PVUI::POINT_CENTER}}));
  const auto pieces = frames->getChildren();
  const Rect upright = pieces.at(0)->screenRect();
  EXPECT_NEAR(upright.x, 320, 1e-9);
  EXPECT_NEAR(upright.top(), 325, 1e-9);
  EXPECT_NEAR(upright.height, 300, 1e-9);
  // The record gives just left = 15, and the 8 is filled in by the frame. The cast is unchecked,
  // so a line piece has to stay a PVUI::Frame.
  EXPECT_EQ(std::static_pointer_cast<PVUI::Frame>(pieces[0])->insets(), (Insets{15, 8, 0, 0}));
  // The record names the middle: 400 - 100 / 2 = 350 and 100 - 80 / 2 = 60.
  EXPECT_EQ(pieces.at(1)->screenRect(), (Rect{350, 60, 100, 80}));
  EXPECT_EQ(pieces[1]->getTag(), 7);

  const auto corner = put(PVUI::newCornerAdorn(PVUI::CORNER_ADORN_LEFT_BOTTOM));
  EXPECT_EQ(corner->screenRect().x, 0);
  EXPECT_TRUE(corner->isFlippedX() && corner->isFlippedY());
  EXPECT_THROW(PVUI::newBorderFrame({{.type = 9}}), Error);
}

namespace {

// Rounds to tenths, so that places reached by moving and scaling can be compared exactly.
Rect place(const Node& node) {
  const Rect rect = node.screenRect();
  const auto whole = [](double value) { return std::round(value * 10) / 10; };
  return {whole(rect.x), whole(rect.y), whole(rect.width), whole(rect.height)};
}

}  // namespace

TEST_F(Toolkit, WindowsKeepTouchesToThemselves) {
  std::string told;
  const auto area = [&](double x, double y, std::string name) {
    return PVUI::newWidget(
        {.x = x, .y = y, .width = 40, .height = 40, .touchEnabled = true, .onClick = [&told, name] {
           told += name;
         }});
  };
  put(area(375, 667, "under "));
  put(area(100, 100, "beside "));
  const auto open = [&](bool blackScreen) {
    return put(PVUI::newWindow(
        {.width = 400, .height = 300, .blackScreen = blackScreen, .onClose = [&](PVUI::Window& window) {
           told += "close ";
           window.removeFromParent();
         }}));
  };
  // Taps where the window lies and then beside it, and hands over what was told while emptying it
  // for the next round.
  const auto tapAll = [&] {
    for (const Point point : {Point{375, 667}, Point{100, 100}}) app.tap(point);
    return std::exchange(told, "");
  };
  // 400 by 300 in the middle of the screen spans 175 to 575 and 517 to 817, so it covers the first
  // area but not the one at 100, 100.
  auto window = open(false);
  EXPECT_EQ(tapAll(), "beside ");
  window->setSwallowsTouches(false);
  EXPECT_EQ(tapAll(), "under beside ");
  // 200, 150 is the middle of the window, so this area lies right over the first one. With
  // swallowing off, a single tap reaches both, the upper one first.
  window->addChild(area(200, 150, "inside "));
  EXPECT_EQ(tapAll(), "inside under beside ");
  app.tap("close");
  EXPECT_EQ(std::exchange(told, ""), "close ");
  EXPECT_EQ(window->getParent(), nullptr);

  // The black screen holds back touches beside the window as well, but not while the window is
  // hidden.
  window = open(true);
  EXPECT_EQ(tapAll(), "");
  window->setVisible(false);
  EXPECT_EQ(tapAll(), "under beside ");
}

TEST_F(Toolkit, WindowsOpenFromAnywhereAndFitTheScreen) {
  struct Way {
    PVUI::WindowAction action;
    Rect early, late;
  };
  const auto button = put(PVUI::newWidget({.x = 700, .y = 900, .width = 60, .height = 40}));
  // (750 - 300) / 2 = 225 and (1334 - 200) / 2 = 567.
  const Rect middle{225, 567, 300, 200};
  for (const auto& [action, early, late] :
       {Way{{.fromLeft = true}, {-300, 567, 300, 200}, middle},
        Way{{.fromTop = true}, {225, 1334, 300, 200}, middle},
        Way{{.scale = true, .referNode = button}, {670, 920, 0, 0}, {370, 720, 300, 200}},
        Way{{}, middle, middle}}) {
    const auto window =
        put(PVUI::newWindow({.width = 300, .height = 200, .blackScreen = true, .actionParams = action}));
    const auto frame = window->findByName("background");
    // Hidden until the first step, so it cannot flash at its final place before the opening
    // starts.
    EXPECT_FALSE(window->isVisible());
    app.step(0);
    EXPECT_TRUE(window->isVisible());
    const Rect now = place(*frame);
    // The opening may already have moved a little, hence the 5 units of room.
    EXPECT_NEAR(now.x, early.x, 5);
    EXPECT_NEAR(now.y, early.y, 5);
    app.run(0.6);
    EXPECT_EQ(place(*frame), late);
    window->removeFromParent();
  }

  const auto wide = put(PVUI::newWindow({.isBigInnerBorderFrame = true, .actionParams = {{.scale = true}}}));
  app.run(0.7);
  const auto frame = wide->findByName("background");
  // With its usual width of 887 the window is scaled down to 750, while the inner sizes are still
  // given unscaled.
  EXPECT_NEAR(frame->screenRect().width, 750, 0.01);
  EXPECT_EQ(wide->getInnerBackSize(), (Size{887, 580}));
  EXPECT_EQ(wide->getInnerFrameRect().width, 881);
  // 600 fits the screen, so the scale has to go back to 1: (750 - 600) / 2 = 75 and (1334 - 400) /
  // 2 = 467.
  wide->setContentSize({600, 400});
  EXPECT_EQ(place(*frame), (Rect{75, 467, 600, 400}));
  // Gone before it could open.
  put(PVUI::newWindow({.actionParams = {{.scale = true}}}))->removeFromParent();
  // An opening still due at this step must cope with a window that is gone.
  app.step();
}

namespace {

/// What lies behind windows all day.
struct Village {
  // app is a member and thus ready before this body runs. The map goes in last, since it needs the
  // layers.
  Village() {
    ResManager::init();
    UIPublic::init();
    LayerManager::init();
    LayerManager::add2MapLayer(make<MapGround>(MapData::read("Map/mapData/1.tmx"), 0.7));
  }
  // Half a second lets openings finish. Problems are checked before the picture is taken, so a
  // failure names its cause.
  void picture(const std::string& name) {
    app.run(0.5);
    EXPECT_EQ(app.problems(), std::vector<std::string>{});
    app.picture(name);
  }
  Headless app;
};

}  // namespace

/// A window of the usual size is wider than the screen.
TEST(Screens, Window) {
  Village village;
  LayerManager::add2WindowLayer(
      PVUI::newWindow({.title = "行囊", .blackScreen = true, .isInnerBorderFrame = true, .onClose = [] {}}));
  village.picture("window.png");
}

TEST(Screens, Alert) {
  Village village;
  const auto asked = AlertManager::showAgainDefault(
      {.contentText = "花费<font style={color='#ffd84a'}>20元宝</font>再钓一竿吗？", .alertType = "fish"});
  village.picture("alert_again.png");
  // Closed so that the second alert is pictured alone.
  asked->closeAlert();
  AlertManager::showDefault(
      {.contentText = "夜里的磨坊不太平。离开以后，今晚的线索就断了，明天要从头找起。真的要走吗？"});
  village.picture("alert.png");
}

TEST(Screens, Tips) {
  Village village;
  const std::string bag = ResManager::getItemIcon(11121);
  for (const char* text : {"获得粗布包", "菜畦灰獾"}) PVUI::tipsFlutterFontShow({.text = text});
  PVUI::tipsFlutterFontShow2({.text = "10级后开放", .pos = Point{375, 300}});
  PVUI::showLeftItemTips("粗布包", bag);
  // With the half second in picture this makes 1 s: the second tip has come after about 0.6 s, and
  // the first has not yet faded away.
  village.app.run(0.5);
  village.picture("tips.png");
  village.app.run(3);
  PVUI::tipsFlutterFontShow(
      {.text = "+1280", .icon = ResManager::getMoneyIcon(1), .iconTType = PVUI::TextureType::Local});
  PVUI::tipsFlutterFontShow2(
      {.text = "粗布包", .pos = Point{375, 300}, .icon = bag, .iconTType = PVUI::TextureType::Local});
  village.picture("tips_icon.png");
  village.app.run(3);
  PVUI::tipsFlutterFontShow({.text = "元宝不足", .tipType = PVUI::TipType::Warning});
  PVUI::showWaiting(1, "退出战斗...");
  village.picture("waiting.png");
  // Long enough for the warning to go, but the waiting screen has to be closed by its key.
  village.app.run(3);
  PVUI::closeWaiting(1);
  const auto box =
      PVUI::tipsWindowShow({.text = "解散帮会以后，所有人都会离开。真的要解散吗？", .btnNum = 2});
  village.picture("message_box.png");
  box->removeFromParent();
  PVUI::tipHeroRecruit({.text = "愿与你同行！", .moduleId = 1011, .name = "沈鸥生"});
  village.picture("recruit.png");
}

TEST(Screens, Menu) {
  Village village;
  const auto button = PVUI::newButton({.x = 120, .y = 900, .width = 120, .text = "聊天"});
  LayerManager::add2WindowLayer(button);
  PVUI::ContextMenu::Params menu{.referNode = button};
  for (const char* caption : {"查看资料", "私聊", "加为好友", "赠送鲜花", "屏蔽"})
    menu.items.push_back({.caption = caption});
  PVUI::ContextMenu::show(menu);
  village.picture("menu.png");
  // The same parameters are shown again with this one field changed, so the two pictures differ by
  // it alone.
  menu.miniPlayer = true;
  PVUI::ContextMenu::show(menu);
  village.picture("menu_player.png");
}
