/*
 * Shows a jump between two points that can be dragged, steered by a slider. The slider moves a
 * walker along the straight line from A to B, and inside it lifts the body along a parabola while
 * the shadow stays on the line. Each change reads the points afresh, so a dragged end counts from
 * the next slider move.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Slider.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/OtherTests/OtherTests.h"

using namespace pv;

namespace OtherTests {
namespace {

constexpr double APEX = 200;

std::string pointPicture() { return ResManager::getRes(ResType::MAIN_UI, "prompt_bg"); }

/// A point that follows the finger.
Node::Ptr newEnd(Point place, const char* name) {
  const PVUI::StateStyle look{.label = {.size = 16, .color = PVUI::COLOR_WHITE},
                              .skin = {.src = pointPicture()}};
  return PVUI::newButton(
      {.x = place.x,
       .y = place.y,
       .width = 32,
       .height = 32,
       .text = name,
       .isTouchAction = false,
       .style = {.normal = look},
       .onTouch = [grip = std::make_shared<Point>()](TouchPhase phase, PVUI::Button& point) {
         // The grip is the offset from finger to point, so the point doesn't jump under the
         // finger: touched at x 108 while standing at 100 it is -8, and a move to 150 puts the
         // point at 142. Copies of the handler share it.
         if (phase == TouchPhase::Began) *grip = point.getPosition() - point.getTouchBeganPosition();
         if (phase == TouchPhase::Moved) point.setPosition(*grip + point.getTouchMovePosition());
       }});
}

}  // namespace

Node::Ptr JumpTest() {
  auto gallery = make<UITests::Gallery>();
  const auto frame = gallery->ground("", 700);
  const auto a = newEnd({100, 250}, "A"), b = newEnd({560, 250}, "B");

  const auto walker = make<Node>();
  const auto body = PVUI::newSprite({.y = APEX, .src = pointPicture()});
  const auto shadow = PVUI::newSprite({.src = pointPicture()});
  body->setContentSize({32, 32});
  shadow->setContentSize({32, 32});
  shadow->setOpacity(100);
  // Starts halfway, which matches the body's start at APEX.
  walker->setPosition((a->getPosition() + b->getPosition()) * 0.5);
  walker->addChild(shadow);
  walker->addChild(body);

  const auto label = PVUI::newLabel({.x = 60,
                                     .y = 60,
                                     .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                     .text = "百分比:0",
                                     .style = {.color = PVUI::COLOR_BLACK}});
  const auto slider = PVUI::newSlider(
      {.x = 400, .y = 60, .width = 260, .height = 20, .onChange = [=](PVUI::Slider&, int percent) {
         const double way = percent / 100.0;
         label->setText("百分比:" + std::to_string(percent));
         walker->setPosition(a->getPosition() + (b->getPosition() - a->getPosition()) * way);
         // A way of 0.25 gives 4 * 200 * 0.25 * 0.75 = 150, 0.5 gives the full 200, and both ends
         // give 0.
         body->setPositionY(4 * APEX * way * (1 - way));  // the arc of a throw
       }});
  for (const Node::Ptr& node : {Node::Ptr(label), Node::Ptr(slider), walker, a, b}) frame->addChild(node);
  return gallery;
}

}  // namespace OtherTests
