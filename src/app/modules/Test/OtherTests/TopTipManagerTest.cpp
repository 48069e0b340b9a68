/*
 * Tries TopTipManager with pop-ups of random size, opened in three ways: at the point of a touch,
 * beside the switch button, and beside a second button under an id. A touch layer over the whole
 * window and the switch share the flag `follows`, which decides whether touches on the layer open
 * a pop-up. newPopUp() sets no position, as show() gets either a point or a node to refer to.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/managers/TopTipManager.h"
#include "app/modules/Test/OtherTests/OtherTests.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace OtherTests {
namespace {

Node::Ptr newPopUp() {
  // The height may reach that of the window, so tips that barely fit turn up too.
  const double width = UITests::randomNumber(110, 200),
               height = UITests::randomNumber(60, static_cast<int>(winSize().height));
  const auto popUp = PVUI::newScrollView({.width = width,
                                          .height = height,
                                          .anchorPoint = PVUI::POINT_CENTER,
                                          .direction = ScrollView::Vertical,
                                          .style = {.bgColor = PVUI::COLOR_BLACK}});
  popUp->setTouchEnabled(false);
  // The close button belongs to the pop-up, so its handler takes a plain pointer; a shared one
  // would make the two keep each other alive.
  popUp->addChild(PVUI::newButton({.width = 100,
                                   .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                   .text = "close",
                                   .onClick = [popUp = popUp.get()] { popUp->removeFromParent(); }}));
  return popUp;
}

}  // namespace

Node::Ptr TopTipManagerTest() {
  auto gallery = make<UITests::Gallery>();
  gallery->title("点哪里，弹窗就在哪里打开");
  const Size screen = winSize();
  // On the heap, since the handlers of the layer and the button outlive this function and have to
  // see the same value.
  const auto follows = std::make_shared<bool>(true);
  const auto start = std::make_shared<Point>();
  // Touches aren't swallowed, so the buttons added below still get theirs.
  gallery->addChild(PVUI::newTouchLayer({.width = screen.width,
                                         .height = screen.height,
                                         .swallowTouch = false,
                                         .onTouch = [=](Point point, PVUI::LayerTouch phase) {
                                           // Kept from the start of the touch: after a drag the
                                           // pop-up opens where the finger came down, not where it
                                           // left.
                                           if (phase == PVUI::LayerTouch::Began) *start = point;
                                           if (phase == PVUI::LayerTouch::Ended && *follows)
                                             TopTipManager::show({.showNode = newPopUp(), .curPos = *start});
                                         }}));

  gallery->addChild(PVUI::newButton({.x = 24,
                                     .y = screen.height / 2,
                                     .width = 120,
                                     .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                     .text = "停止触发",
                                     .onClick = [follows](PVUI::Button& button, std::string_view) {
                                       *follows = !*follows;
                                       // The caption names what the next tap will do, so it is
                                       // "stop" while touches still open pop-ups.
                                       button.setText(*follows ? "停止触发" : "开始触发");
                                       // Switching off opens a pop-up tied to the button;
                                       // switching on opens none.
                                       if (!*follows)
                                         TopTipManager::show({.showNode = newPopUp(),
                                                              .referNode = button.shared_from_this()});
                                     }}));
  gallery->addChild(PVUI::newButton({.x = screen.width - 24,
                                     .y = screen.height / 2,
                                     .width = 120,
                                     .anchorPoint = PVUI::POINT_RIGHT_CENTER,
                                     .text = "触发",
                                     .onClick = [](PVUI::Button& button, std::string_view) {
                                       // With two ids, a tap does nothing here if the drawn one is
                                       // still shown, though the other might be free.
                                       const std::int64_t id = UITests::randomNumber(1, 2);
                                       if (!TopTipManager::isShow(id))
                                         TopTipManager::show({.showNode = newPopUp(),
                                                              .referNode = button.shared_from_this(),
                                                              .id = id,
                                                              .onShow = [](TopTipManager::Phase phase) {
                                                                return phase ==
                                                                       TopTipManager::Phase::BEFORE_HIDE;
                                                              }});
                                     }}));
  return gallery;
}

}  // namespace OtherTests
