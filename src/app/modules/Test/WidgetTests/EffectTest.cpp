#include "app/common/GlobalUtil.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/CircleEffectNode.h"
#include "app/gamebase/pvui/public/Forever.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;

namespace WidgetTests {
namespace {

Node::Ptr icon(const char* name) { return PVUI::newSprite({.src = ResManager::getActivityIcon(name)}); }

}  // namespace

Node::Ptr EffectTest() {
  auto gallery = make<Gallery>();
  const auto floating = icon("kaifu"), swaying = icon("big_meal"), turning = icon("investment"),
             blinking = icon("first_recharge");
  gallery->grid("Without end",
                {{"runFloatForever", floating},
                 {"runSwayForever", swaying},
                 {"runRotateForever", turning},
                 {"runBlinkForever", blinking}},
                4, 130);
  UIPublic::runFloatForever(*floating, {.height = 10});
  UIPublic::runSwayForever(*swaying);
  UIPublic::runRotateForever(*turning);
  UIPublic::runBlinkForever(*blinking, {.min = 0.3});

  const auto circled = icon("levelup_fund");
  const auto circle = UIPublic::newCircleEffectNode({.x = 40, .y = 40});
  circle->show(true);
  circled->addChild(circle);
  const auto stars = PVUI::newNode();
  stars->schedule([&father = *stars] { GlobalUtil::playEffect({.father = father.shared_from_this()}); }, 0.3);
  gallery->grid("playEffect", {{"newCircleEffectNode", circled}, {"without src", stars}}, 4, 150);
  return gallery;
}

}  // namespace WidgetTests
