/*
 * Lays windows of several styles straight on the page, without the gallery's frames, and offers a
 * button that pops up another one. The fixed windows are placed by hand, measured downwards from
 * one height near the top of the screen. A popped-up window gets a random size and way of
 * appearing, and takes itself off the page when closed.
 */
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/UITests/UITests.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace UITests {
namespace {

void popUp(PVUI::Button& button) {
  PVUI::WindowAction action;
  // Pointers to the five flags let one random index, 0 to 4, choose which is set: 1 sets
  // `fromRight`, for instance. A flag added here needs the upper bound raised too.
  bool* const ways[] = {&action.fromBottom, &action.fromRight, &action.fromLeft, &action.fromTop,
                        &action.scale};
  *ways[randomNumber(0, 4)] = true;
  // The action refers to the tapped button. `shared_from_this` needs a button that is owned by a
  // shared pointer, as those made by `newButton` here are.
  action.referNode = button.shared_from_this();
  // Width and height are drawn separately, so four sizes can come up, from 300 × 300 to 500 × 400.
  // The window goes beside the button in the same parent, and its close handler removes it from
  // there.
  button.getParent()->addChild(
      PVUI::newWindow({.width = randomNumber(0, 1) ? 300.0 : 500.0,
                       .height = randomNumber(0, 1) ? 300.0 : 400.0,
                       .title = "窗口标题",
                       .titleLayout = PVUI::WinTitleLayout::CENTER,
                       .showBackBtn = true,
                       .onClose = [](PVUI::Window& window) { window.removeFromParent(); },
                       .actionParams = action}),
      10);
}

}  // namespace

Node::Ptr WindowTest() {
  auto gallery = make<Gallery>();
  // Heights below are given as distances from this line. On a screen 1200 high it is 1088, which
  // puts the first window at 928.
  const double top = winSize().height - 112;
  const auto button = [](double x, double y, const char* text) {
    return PVUI::newButton({.x = x, .y = y, .width = 120, .text = text});
  };

  // Unlike the handler in `popUp`, the empty `onClose` of the fixed windows does not remove them.
  const auto titled = PVUI::newWindow({.x = 234,
                                       .y = top - 160,
                                       .width = 420,
                                       .height = 300,
                                       .title = "窗口标题",
                                       .titleLayout = PVUI::WinTitleLayout::CENTER,
                                       .showBackBtn = true,
                                       .onClose = [] {}});
  // Children are placed in the window's own coordinates: 210 is half of its width of 420, as 125
  // is half of 250 in the next window.
  titled->addChild(button(210, 130, "按钮2"));
  titled->addChild(PVUI::newLabel({.x = 16, .y = 16, .text = "这是一个Label"}));
  gallery->addChild(titled);

  const auto plain =
      PVUI::newWindow({.x = 600, .y = top - 210, .width = 250, .height = 400, .onClose = [] {}});
  plain->addChild(button(125, 190, "按钮3"));
  plain->addChild(
      PVUI::newLabel({.x = 125, .y = 100, .anchorPoint = PVUI::POINT_CENTER, .text = "这是另一个Label"}));
  gallery->addChild(plain);

  gallery->addChild(button(100, top - 370, "按钮"));
  gallery->addChild(PVUI::newButton({.x = 300,
                                     .y = top - 370,
                                     .width = 160,
                                     .text = "弹窗测试",
                                     .onClick = [](PVUI::Button& self, std::string_view) { popUp(self); }}));

  // The two windows share a height and stand 360 apart at a width of 343, which leaves 17 between
  // them. The wide window further down is 340 lower with the same height of 320, so 20 stay free.
  const auto framed = [&](double x, const char* title, const std::string& icon) {
    gallery->addChild(PVUI::newWindow({.x = x,
                                       .y = top - 590,
                                       .width = 343,
                                       .height = 320,
                                       .title = title,
                                       .isBigInnerBorderFrame = true,
                                       .style = {.titleIcon = icon},
                                       .onClose = [] {}}));
  };
  framed(195, "行囊", "");
  framed(555, "角色", ResManager::getRes(ResType::PLAYER, "player_head"));

  // A window with room at the left, as for a column of tabs.
  gallery->addChild(PVUI::newWindow({.x = 375,
                                     .y = top - 930,
                                     .width = 702,
                                     .height = 320,
                                     .orangeTitle = "七日登录",
                                     .titleLayout = PVUI::WinTitleLayout::CENTER,
                                     .isOrangeStyle = true,
                                     .isInnerBorderFrame = true,
                                     .onClose = [] {}}));
  return gallery;
}

}  // namespace UITests
