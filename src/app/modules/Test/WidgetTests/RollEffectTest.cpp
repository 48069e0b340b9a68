/*
 * Builds a page of moving effects: cool-downs, a carousel of heads, an unfolding picture and a set
 * of number wheels. Effects that run once are started again on a timer by replay, which swaps the
 * old node for a new one, while the gathering bar repeats by its own action. The wheels run when
 * the page is built and again on each tap. Handlers stored on a node refer to it by raw pointer,
 * so that no node keeps itself alive.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/CoolDown.h"
#include "app/gamebase/pvui/public/ExpansionEffect.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/PictureButton.h"
#include "app/gamebase/pvui/public/RollEffect.h"
#include "app/gamebase/pvui/public/ScrollActionNode.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"
#include "engine/scene/Action.h"

using namespace pv;
using namespace UIPublic;

namespace WidgetTests {
namespace {

/// Shows a new effect on `parent` every few seconds, in place of the last.
void replay(const Node::Ptr& parent, double seconds, const std::function<Node::Ptr()>& newEffect) {
  // The timer belongs to the parent, so the closure holds a raw pointer; a shared one would make
  // the parent own itself.
  const auto play = [on = parent.get(), newEffect] {
    // Tag 1 marks the running effect, so other children of the parent stay. On the first call
    // there is none to remove.
    on->removeChildByTag(1);
    on->addChild(newEffect(), 0, 1);
  };
  // Shows the first effect straight away instead of after the first interval.
  play();
  parent->schedule(play, seconds);
}

// Lays the cool-down over the middle of the sample. `params` is a copy, so the position can be
// filled in here and the caller leaves it out.
Node::Ptr cooling(const Node::Ptr& sample, CoolDownParams params) {
  params.x = sample->getContentSize().width / 2;
  params.y = sample->getContentSize().height / 2;
  // The extra 0.6 seconds leave the sample uncovered for a moment between runs: with a duration of
  // 1.5 a new one starts every 2.1 seconds.
  replay(sample, params.duration + 0.6, [params] { return newCircleCoolDownEffect(params); });
  return sample;
}

Node::Ptr newGathering() {
  auto plate = PVUI::newSprite({.src = ResDefine::COMMON_COLLECT_BG, .scale = 0.7});
  // Half the width serves for both x and y, which is the middle as long as the plate is square.
  const double middle = plate->getContentSize().width / 2;
  plate->addChild(PVUI::newSprite({.x = middle, .y = middle, .src = ResDefine::COMMON_COLLECT_HAND}));
  const auto bar = newCircleCoolDownBar({.x = middle,
                                         .y = middle,
                                         .source = ResDefine::COMMON_COLLECT_TIMER,
                                         .isFrame = true,
                                         .color = PVUI::COLOR_WHITE});
  plate->addChild(bar);
  // Fills from 0 to 100 in 1.5 seconds and starts over. The bar runs the action itself, hence the
  // raw pointer inside.
  bar->runAction(Act::repeatForever(
      Act::value(1.5, 0, 100, [bar = bar.get()](double percent) { bar->setPercentage(percent); })));
  return plate;
}

void addCoolDowns(Gallery& gallery) {
  // The cool-down gets the same picture as the sprite beneath it, so that its shape matches; for
  // the button this is the blue base picture.
  const std::string skill = "Icon/skill/35005.png", item = ResManager::getItemIcon(11121);
  const std::string button = ResManager::getUIRes(UIType::BUTTON, "btn_base_blue");
  gallery.grid("newCircleCoolDown…",
               {{"Effect", cooling(PVUI::newSprite({.src = skill}),
                                   {.source = skill, .opacity = 0.65, .duration = 1.5})},
                {"Effect: not reverseDir",
                 cooling(PVUI::newSprite({.src = item}),
                         {.source = item, .opacity = 0.65, .reverseDir = false, .duration = 1.5})},
                {"Effect: on a button", cooling(PVUI::newButton({.text = "发送"}),
                                                {.source = button, .opacity = 0.5, .duration = 1.5})},
                {"Bar", newGathering()}},
               4, 116);
}

// Used twice with different tilts. The closure copies its arguments because it runs again long
// after this call has returned.
void addCarousel(Gallery& gallery, const char* caption, double height, double tilt, double y) {
  replay(gallery.frame(caption, height), 4.5, [=] {
    // Nine heads, so the indices run from 0 to 8, and the roll from 3 to 7 stays within them. It
    // takes 2 of the 4.5 seconds between replays; the rest is standstill.
    const std::vector<std::string> heads = {"1001",   "1004",   "1001_1", "1004_1", "1108",
                                            "1001_2", "1004_2", "1001_3", "1004_3"};
    const auto newHead = [](const std::string& head) {
      return PVUI::newImage({.width = 120, .style = {.src = ResManager::getHeadIcon(head)}});
    };
    return createRollEffect({.y = y,
                             .width = Gallery::WIDTH,
                             .height = height,
                             .radius = 290,
                             .xRollAngle = tilt,
                             .curIndex = 3,
                             .toIndex = 7,
                             .duration = 2},
                            heads, newHead);
  });
}

void addExpansion(Gallery& gallery) {
  constexpr double height = 210;
  const auto frame = gallery.frame("createExpansionEffectNode", height);
  // The effect takes 0.55 seconds, so the open picture stays in view for most of the 3.
  replay(frame, 3, [] {
    auto effect = createExpansionEffectNode({.width = Gallery::WIDTH, .height = height, .duration = 0.55});
    const auto painting = PVUI::newSprite(
        {.anchorPoint = PVUI::POINT_LEFT_BOTTOM, .src = ResManager::getRes(ResType::COPY, "img_gold_bg")});
    const Size size = painting->getContentSize();
    // Chosen so that the picture fills the gallery's width; the height is settled by the cut
    // below.
    const double scale = Gallery::WIDTH / size.width;
    // Cuts a strip whose height, once scaled, is that of the frame. At a scale of 0.5 it would be
    // 210 / 0.5 = 420 high, and 420 * 0.5 gives 210 again.
    painting->setTextureRect({0, 30, size.width, height / scale});
    painting->setScale(scale);
    effect->addChild(painting);
    effect->addChild(newDramaTextLabel(
        {.x = 30, .y = height - 20, .anchorPoint = PVUI::POINT_LEFT_TOP, .text = "残铃记"}));
    return effect;
  });
}

// One tile of a wheel: the node, and the function that the wheel calls to show another key on it.
// A new tile is made at each call, so no two share a label.
PVUI::Tile<int> newDigit() {
  const auto cell = PVUI::newWidget({.width = 72, .height = 84});
  const auto digit = newLuckyGoLabel({.x = 36, .y = 42, .anchorPoint = PVUI::POINT_CENTER});
  digit->setScale(0.75);
  cell->addChild(digit);
  // Keys count from 1 and digits from 0, so keys 1 to 10 show 0 to 9.
  return {cell, [digit](int key) { digit->setText(key - 1); }};
}

void addSlotMachine(Gallery& gallery) {
  const auto frame = gallery.frame("newScrollActionNode", 104);
  std::vector<std::shared_ptr<ScrollActionNode>> wheels;
  for (int i = 0; i < 4; ++i) {
    // The wheels stand 100 apart, at 70, 170, 270 and 370. They start on keys 1, 4, 7 and 10,
    // which read as 0, 3, 6 and 9.
    wheels.push_back(newScrollActionNode(
        {.x = 70.0 + 100 * i, .y = 52, .itemTemplate = newDigit, .itemNum = 10, .curKey = 1 + 3 * i}));
    UITests::addFramed(*frame, wheels.back());
  }
  // The wheels come to rest one after the other.
  const auto draw = [wheels] {
    double wait = 0;
    for (const auto& wheel : wheels) {
      // The number is drawn when the wheel is told to stop, not when the button is tapped. The
      // bounds 1 and 10 follow itemNum.
      const auto stop = [wheel = wheel.get()] { wheel->stopActionTo(UITests::randomNumber(1, 10)); };
      wheel->startAction();
      wheel->runAction(Act::sequence({Act::delay(wait), Act::call(stop)}), 1);
      // The delays come to 0, 0.8, 1.6 and 2.4 seconds, so the wheels stop from left to right.
      wait += 0.8;
    }
  };
  frame->addChild(newButtonType3(
      {.x = 550, .y = 52, .anchorPoint = PVUI::POINT_CENTER, .text = "试试手气", .onClick = draw}));
  // Sets the wheels going once without a tap, after they have been placed in the frame.
  draw();
}

}  // namespace

Node::Ptr RollEffectTest() {
  auto gallery = make<Gallery>();
  addCoolDowns(*gallery);
  addCarousel(*gallery, "createRollEffect", 130, -90, 0);
  addCarousel(*gallery, "xRollAngle: -68", 216, -68, 64);
  addExpansion(*gallery);
  addSlotMachine(*gallery);
  return gallery;
}

}  // namespace WidgetTests
