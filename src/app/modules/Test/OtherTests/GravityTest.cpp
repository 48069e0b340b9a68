/*
 * Builds a page on which the device's tilt moves a ball and a label shows the three sensor values.
 * The update handler on the ball does the work while the page is on stage, and leaving the page
 * replaces it with an empty one.
 */
#include "app/common/StringUtil.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/OtherTests/OtherTests.h"
#include "engine/device/Device.h"

using namespace pv;

namespace OtherTests {

Node::Ptr GravityTest() {
  constexpr double GRAVITY = 9.81;
  auto layer = make<Node>();
  const Size screen = winSize();
  layer->addChild(PVUI::newLayerColor({.x = 8,
                                       .y = 8,
                                       .width = screen.width - 16,
                                       .height = screen.height - 106,
                                       .color = UITests::Gallery::GROUND}));
  const auto label =
      PVUI::newLabel({.x = 100, .y = 100, .text = "params", .style = {.color = PVUI::COLOR_BLACK}});
  const auto ball = PVUI::newSprite({.x = screen.width / 2,
                                     .y = screen.height / 2,
                                     .src = ResManager::getRes(ResType::MAIN_UI, "prompt_bg")});
  ball->setContentSize({32, 32});
  layer->addChild(label);
  layer->addChild(ball);
  // Plain pointers: a shared one to the ball, kept in the ball's own handler, would keep it alive
  // for good.
  ball->setUpdate([label = label.get(), ball = ball.get(), screen](double) {
    const auto [x, y, z] = Device::tilt();
    label->setText(formatText("%f,%f,%f", x, y, z));
    // A tilt of 0.5 on one axis moves the ball 4.905 units per call, and the clamp holds its
    // position inside the window.
    ball->setPosition(std::clamp(ball->getPositionX() + x * GRAVITY, 0.0, std::floor(screen.width)),
                      std::clamp(ball->getPositionY() + y * GRAVITY, 0.0, std::floor(screen.height)));
  });
  // Saves power on phones. The next window reads the sensor again.
  layer->on(Node::Exit, [ball = ball.get()] { ball->setUpdate({}); });
  return layer;
}

}  // namespace OtherTests
