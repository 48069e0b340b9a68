/*
 * Gathers moving effects on one page: endless motions, particles, frame animations, star rows,
 * lace titles and pictures that fly to the head icon. Each `add…` function makes its nodes, starts
 * them and appends a frame to the gallery, so the order of the calls is the order down the page.
 * Most effects run by themselves, while the flights start from a tap. Actions that repeat belong
 * to the node they change, and so refer to it by plain reference.
 */
#include "app/common/GlobalUtil.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/custom/StarComponents.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/pvui/other/ArrayProgressBar.h"
#include "app/gamebase/pvui/other/FrameAnimation.h"
#include "app/gamebase/pvui/other/LaceTitle.h"
#include "app/gamebase/pvui/public/AnimationUtil.h"
#include "app/gamebase/pvui/public/CircleEffectNode.h"
#include "app/gamebase/pvui/public/Forever.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;

namespace WidgetTests {
namespace {

Node::Ptr icon(const char* name) { return PVUI::newSprite({.src = ResManager::getActivityIcon(name)}); }

void addEndless(Gallery& gallery) {
  const auto floating = icon("kaifu"), swaying = icon("big_meal"), turning = icon("investment"),
             blinking = icon("first_recharge"), circled = icon("levelup_fund");
  gallery.grid("Without end",
               {{"Float", floating},
                {"Sway", swaying},
                {"Rotate", turning},
                {"Blink", blinking},
                {"CircleEffectNode", circled}},
               5, 130);
  UIPublic::runFloatForever(*floating, {.height = 10});
  UIPublic::runSwayForever(*swaying);
  UIPublic::runRotateForever(*turning);
  UIPublic::runBlinkForever(*blinking, {.min = 0.3});
  // The circle is a child of the icon, so its position is in the icon's coordinates and it moves
  // along with it.
  const auto circle = UIPublic::newCircleEffectNode({.x = 40, .y = 40});
  circle->show(true);
  circled->addChild(circle);
}

void addParticles(Gallery& gallery) {
  const auto square = PVUI::newButton({.width = 140, .height = 56, .text = "领取", .isOrangeStyle = true});
  // The result is not kept, and the button in `node` is the effect's one link to the page. The
  // circular effect below works the same way.
  PVUI::newParticleSquare({.node = square, .offsetT = 2, .offsetB = 4, .offsetL = 2, .offsetR = 2});
  const auto round = icon("small_map_boss");
  PVUI::newParticleCircular({.node = round, .radius = 44});
  const auto fountain = PVUI::newParticle({.y = -16, .src = PVUI::DEFAULT_PARTICLE_CIRCLING, .scale = 20});
  // Heights grow upwards on these pages, so a positive pull draws the particles up from their
  // start at -16.
  fountain->setGravity({0, 300});
  const auto ripple = PVUI::newParticleEmitter();
  // The loop setting is made before the start, so that the effect begins with it.
  ripple->setMaxLoop(0);
  ripple->startEffect();
  gallery.grid("Particles",
               {{"Square", square}, {"Circular", round}, {"newParticle", fountain}, {"Emitter", ripple}}, 4,
               135);
}

void addFrames(Gallery& gallery) {
  using namespace ResDefine;
  // Sheet, frame name and count belong together as one set from `ResDefine`. The count is passed
  // as the last index, and a larger `dTime` gives a slower animation: 0.15 against the usual 0.1.
  const auto play = [](const char* sheet, const char* frame, int count, double dTime = 0.1) {
    return UIPublic::createOneAnimation(
        {.pListName = sheet, .frameName = frame, .endIndex = count, .dTime = dTime});
  };
  const auto born =
      play(ANIMATION_BORN_EFFECT_PLIST, ANIMATION_BORN_EFFECT_FRAME, ANIMATION_BORN_EFFECT_COUNT, 0.15);
  born->setScale(0.6);
  gallery.grid(
      "createOneAnimation",
      {{"canMove", play(ANIMATION_CAN_MOVE_PLIST, ANIMATION_CAN_MOVE_FRAME, ANIMATION_CAN_MOVE_COUNT)},
       {"doNotMove", play(ANIMATION_NOT_MOVE_PLIST, ANIMATION_NOT_MOVE_FRAME, ANIMATION_NOT_MOVE_COUNT)},
       {"bornEffect", born},
       {"canAttack",
        play(ANIMATION_CAN_ATTACK_PLIST, ANIMATION_CAN_ATTACK_FRAME, ANIMATION_CAN_ATTACK_COUNT, 0.15)}},
      4, 115);
}

void addStars(Gallery& gallery) {
  // The value is a number of stars out of five, not a percentage, whatever the setter is called:
  // 2.5 stands for two and a half.
  const auto row = [](double value) {
    auto stars = UIPublic::newArrayProgressBar({.margin = 6, .starNum = 5});
    stars->setBrightPercent(value);
    return stars;
  };
  const auto rising = row(2), rising2 = row(3);
  // Counts from 0 to 5 and round again: 4 gives 5, and 5 gives fmod(6, 6), which is 0. The divisor
  // is one more than the number of stars because an empty row is a step too.
  const auto next = [](auto& stars) { return std::fmod(stars.getStarValue() + 1, 6); };
  const auto repeat = [](Node& node, std::function<void()> call) {
    // One step takes 0.3 + 1.2 = 1.5 seconds, so the six steps come round in 9. The call sits
    // between the two delays, so the starting value can be seen first.
    node.runAction(
        Act::repeatForever(Act::sequence({Act::delay(0.3), Act::call(std::move(call)), Act::delay(1.2)})));
  };
  // Both rows step alike but through different setters, and they start at 2 and 3.
  repeat(*rising, [next, &stars = *rising] { stars.setBrightPercent(next(stars), true); });
  repeat(*rising2, [next, &stars = *rising2] { stars.setBrightPercent2(next(stars), true); });
  gallery.grid("newArrayProgressBar",
               {{"2.5", row(2.5)}, {"setBrightPercent", rising}, {"setBrightPercent2", rising2}}, 3, 86);
}

void addStarRows(Gallery& gallery) {
  using namespace StarComponents;
  const auto colored = createColorStar({.totalNum = 5});
  colored->updateColor(2, StarColor{{110, 200, 255}}, {{255, 120, 90}});
  const auto line = create({.xoffSet = 33, .isJump = true});
  line->updateStar(1);
  // The row starts with one star and goes to four after 1.5 seconds. Later rounds, 4 seconds long,
  // ask for four again.
  line->runAction(Act::repeatForever(
      Act::sequence({Act::delay(1.5), Act::call([&line = *line] { line.updateStar(4); }), Act::delay(2.5)})));
  const auto arc = createArc();
  arc->updateStar(3);

  const auto frame = gallery.frame("creteTipsStar, createColorStar, create, createArc", 64);
  // Places are in the frame's coordinates and set by hand for each row, as the rows come from
  // different makers.
  const std::pair<Node::Ptr, Point> rows[] = {{creteTipsStar({.totalNum = 5, .brightNum = 3}), {15, 17}},
                                              {colored, {200, 17}},
                                              {line, {400, 32}},
                                              {arc, {615, -5}}};
  for (const auto& [row, place] : rows) {
    row->setPosition(place);
    frame->addChild(row);
  }
}

void flyIngots(Node& button) {
  // (70, 28) is the middle of the 140 × 56 button. It is turned into world coordinates because the
  // flight leaves the button for another part of the screen. The six pictures set off 0.08 seconds
  // apart, the last after 0.4.
  const Point from = button.convertToWorldSpace({70, 28});
  for (int i = 0; i < 6; ++i)
    AnimationUtil::bezierToAvatar(ResManager::getActivityIcon("first_recharge"), from,
                                  {.scale = 0.7, .delay = 0.08 * i});
}

void flyBook(Node& button) {
  AnimationUtil::SpriteFlyToAvatar(icon("levelup_fund"), button.convertToWorldSpace({70, 28}),
                                   {.delay = 0.3, .text = "残卷"});
}

}  // namespace

Node::Ptr EffectTest() {
  auto gallery = make<Gallery>();
  addEndless(*gallery);
  addParticles(*gallery);
  addFrames(*gallery);
  addStars(*gallery);
  addStarRows(*gallery);
  gallery->grid(
      "newLaceTitle",
      {{"art font", UIPublic::newLaceTitle({.width = 200, .text = "武学"})},
       {"long", UIPublic::newLaceTitle({.width = 200, .text = "柳汀村的旧事"})},
       {"plain font", UIPublic::newLaceTitle({.width = 200, .text = "基础属性", .isArtLabel = false})}},
      3, 80);
  // A plain function pointer is enough, as the flights need nothing but the tapped node. It is
  // captured by value because the handler outlives this function, and the unnamed `auto` takes the
  // handler's second argument, which is not used.
  const auto button = [](const char* text, void (*fly)(Node&)) {
    return PVUI::newButton(
        {.width = 140, .height = 56, .text = text, .onClick = [fly](Node& tapped, auto) { fly(tapped); }});
  };
  gallery->grid(
      "To the head icon",
      {{"bezierToAvatar", button("元宝", flyIngots)}, {"SpriteFlyToAvatar", button("残卷", flyBook)}}, 2, 90);
  return gallery;
}

}  // namespace WidgetTests
