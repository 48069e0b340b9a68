/*
 * Shows short-lived texts, numbers and banners, some on the map by way of events and some on the
 * top layer of the screen. Each builds its nodes, gives them a sequence of actions and is removed
 * when the sequence ends, so callers keep nothing. The level-up effect, the power numbers and the
 * attribute texts also share one module state: attribute and power texts asked for while a
 * level-up is starting are held back, and a pet's power waits for the character's. `clear` cancels
 * what is still waiting.
 */
#include "app/modules/Map/Utils/FlyTextUtil.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/Counters.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/gamebase/pvui/public/PowerInfo.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Map/EntityData/EntityWorld.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapEvents.h"
#include "config/Scenes.h"
#include "config/Skills.h"
#include "engine/nodes/ClippingNode.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;
using EventDispatcher::dispatchEvent;

namespace MapDefines::FlyTextUtil {
namespace {

// Used both after a level-up and when a pet's power must wait. It is just longer than a power
// display, which takes about 1.9 seconds: 0.3 to pop in, 0.5 of rest and 1.1 for the change.
constexpr double HOLD_BACK_SECONDS = 2;
// Shared by the effect and its sound, so that they start together.
constexpr double LEVEL_UP_DELAY = 0.8;
constexpr Size POWER_SHADE{520, 140};

// The displays are held weakly: they remove themselves when done, and a pointer to one that is
// gone simply fails to lock.
struct State {
  Owner delays;
  std::weak_ptr<Node> levelUp;  // its half on the ground, while texts are held back
  std::weak_ptr<Node> powerDisplay, petDisplay;
  std::int64_t powerFrom = 0, powerTo = 0;
  // Set when the character's power is asked for, not when it appears, so a pet's power waits
  // through the hold-back too. Cleared when the display ends, when there is no change to show, and
  // by `clear`.
  bool isRolePowerShown = false;
  // Sum of the pet changes whose display has not run to its end. A display replaced halfway leaves
  // its share here: +30 followed quickly by +20 shows +50.
  std::int64_t petChange = 0;
};

State& state() { return moduleState<State>(); }

// May be null. The bare pointer must not be kept across a delay, so delayed code asks again.
KingPlayerEntityData* king() { return EntityWorld::get().getKing().get(); }

void addToMap(const Node::Ptr& node, MapLayers layer) {
  dispatchEvent(EventType::MAP_ADD_NODE_TO_MAP, {node, layer});
}

void addTextAt(const MapPoint& place, const Node::Ptr& text) {
  text->setPosition(place.point());
  // A scene marked `petCopy` gets its texts through an event of its own. A scene without a row is
  // treated as an ordinary map.
  const SceneRow* scene = scenesReader::getSceneConfig(place.mapId);
  if (scene && scene->petCopy)
    dispatchEvent(EventType::PET_COPY_ADD_NODE_TO_MAP, {text, MapLayers::TEXT});
  else
    addToMap(text, MapLayers::TEXT);
}

void replaceOnTop(std::weak_ptr<Node>& shown, const Node::Ptr& node) {
  // Removing the old display first keeps two from overlapping.
  if (const auto old = std::exchange(shown, node).lock()) old->removeFromParent();
  LayerManager::add2TopLayer(node);
}

void afterLevelUp(std::function<void()> show) {
  // The level-up is checked once, at the call: after the wait the text shows even if another
  // level-up has begun. Waiting texts are held by `delays`, so `clear` drops them.
  if (hasLevelUpgradeEffect())
    state().delays.scheduleOnce(HOLD_BACK_SECONDS, std::move(show));
  else
    show();
}

Node::Ptr newPicture(const char* group, const std::string& name, Point place = {}) {
  return PVUI::newSprite({.x = place.x,
                          .y = place.y,
                          .anchorPoint = PVUI::POINT_CENTER,
                          .src = ResManager::getRes(group, name)});
}

/// An empty node, in which the effect starts late and on the own character.
Node::Ptr newLevelUpHalf(const char* effect) {
  const auto half = make<Node>();
  half->setName(effect);
  half->scheduleOnce(LEVEL_UP_DELAY, [&node = *half, effect] {
    // The position is read after the delay, so the effect appears where the character stands by
    // then. If there is no character any more, the empty half is removed.
    if (!king()) return node.removeFromParent();
    const MapPoint& place = king()->getPixelPos();
    GlobalUtil::playEffect({.father = node.shared_from_this(),
                            .x = place.x,
                            .y = place.y,
                            .src = {ResManager::getRes(ResType::PUBLIC, effect)},
                            .endCallback = node.owned([&node] { node.removeFromParent(); })});
  });
  return half;
}

// Shrinks from 1.5 to full size in 0.3 seconds and then runs `then`, which by default does
// nothing.
void popIn(Node& node, const Action::Ptr& then = Act::delay(0)) {
  node.setScale(1.5);
  node.runAction(Act::sequence({Act::ease(Act::scaleTo(0.3, 1), Ease::backOut), then}));
}

void showPowerChange(Node& root, const Node& value, std::int64_t change) {
  // The label starts level with the left end of the number, whose origin is converted from the
  // widget's space through the world's into that of `root`.
  const auto label =
      UIPublic::newMainUIPowerLabel({.x = root.convertToNodeSpace(value.convertToWorldSpace({})).x,
                                     .y = 45,
                                     .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                     .text = (change > 0 ? "+" : "") + std::to_string(change)},
                                    /*isMinus=*/change < 0);
  const auto rise = [](double by, const Action::Ptr& fade) {
    return Act::ease(Act::spawn({Act::moveBy(0.05, {0, by}), fade}), Ease::easeIn(2));
  };
  // Removing `root` takes the whole display away, so the label's action has to come last. The
  // label lives 0.05 + 1 + 0.05 = 1.1 seconds.
  const auto end = [&root] {
    state().isRolePowerShown = false;
    root.removeFromParent();
  };
  label->setOpacity(0);
  root.addChild(label);
  label->runAction(Act::sequence(
      {rise(10, Act::fadeIn(0.05)), Act::delay(1), rise(50, Act::fadeOut(0.05)), Act::call(end)}));
}

void showPower(bool isPetPower) {
  const std::int64_t from = state().powerFrom;
  const std::int64_t to = state().powerTo;
  // No display means no end action to clear the flag, so it is cleared here. Otherwise a pet's
  // power would go on waiting.
  if (from == to) {
    state().isRolePowerShown = false;
    return;
  }
  const auto root = make<Node>();
  root->setName("powerChange");
  root->setPosition(winSize().width / 2, 238);
  root->setCascadeOpacityEnabled(true);
  root->setCascadeColorEnabled(true);
  const auto power = UIPublic::newFlyPowerInfo({.anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                                .text = from,
                                                .isPetPower = isPetPower,
                                                .ignoreAutoUpdate = true});
  root->addChild(PVUI::newImage({.y = POWER_SHADE.height / 2 - 20,
                                 .width = POWER_SHADE.width,
                                 .height = POWER_SHADE.height,
                                 .style = {.src = ResDefine::UNPACK_NPC_NAMEBG}}));
  root->addChild(power);

  const auto count = [&display = *root, &widget = *power, from, to] {
    // The count takes 0.005 seconds for each point and at most 0.5: a change of 40 takes 0.2
    // seconds, one of 100 or more takes 0.5. That is shorter than the 1.1 seconds of the change
    // label, which ends the display.
    const double seconds = static_cast<double>(std::min<std::int64_t>(std::abs(to - from), 100)) * 0.005;
    widget.runAction(UIPublic::countAction(seconds, static_cast<double>(from), static_cast<double>(to),
                                           [&widget](std::int64_t value) { widget.setText(value); }));
    // Called as the count starts, so the change is shown while the number still runs.
    showPowerChange(display, *widget.number(), to - from);
  };
  popIn(*power->title());
  popIn(*power->number(), Act::sequence({Act::delay(0.5), Act::call(count)}));
  replaceOnTop(state().powerDisplay, root);
}

Node::Ptr newRoundText(int num, bool isBoss) {
  if (isBoss) return newPicture(ResType::FIGHT, "ring_boss");
  constexpr double gap = -10;
  const auto text = newPicture(ResType::FIGHT, "ring_text");
  std::vector<Node::Ptr> digits;
  // Negative numbers are raised to 0, since there would be a minus sign to look up as a digit
  // picture.
  for (const char digit : std::to_string(std::max(num, 0)))
    digits.push_back(newPicture(ResType::FIGHT, std::string("ring_") + digit));
  // The digits stand in the gap in the middle of the text.
  const auto [width, height] = text->getContentSize();
  const double step = digits.front()->getContentSize().width + gap;
  // Centres the row of digits. With a text 300 wide and digits 50 wide the step is 40, so two
  // digits stand at 130 and 170, on both sides of the middle at 150.
  double x = (width - step * static_cast<double>(digits.size() - 1)) / 2;
  for (const Node::Ptr& digit : digits) {
    digit->setPosition(x, height / 2);
    text->addChild(digit);
    x += step;
  }
  return text;
}

}  // namespace

// The flag and the sum have to go with the timers. A cancelled power text would never clear
// `isRolePowerShown`, and each later pet power would then keep putting itself off.
void clear() {
  State& held = state();
  held.delays.cancelAll();
  held.isRolePowerShown = false;
  held.petChange = 0;
}

// On the map

void playHurtEffect(const HurtText& params) {
  // `moveAngle` is in radians here, unlike the angles in degrees that `directionTo` gives.
  const Point way{std::cos(params.moveAngle), std::sin(params.moveAngle)};
  // The text flies to the near point in 0.3 seconds, rests for 0.1 and fades on the way to the far
  // one. Flying up it covers 55 and then 90 and lasts 0.7 seconds in all, otherwise 120 and then
  // 160 in 0.9.
  const Point near = params.pixelPos.point() + way * (params.isFlyUp ? 55 : 120);
  const Point far = params.pixelPos.point() + way * (params.isFlyUp ? 90 : 160);
  const double flyOut = params.isFlyUp ? 0.3 : 0.5;
  const auto eased = [](const Action::Ptr& action) { return Act::ease(action, Ease::sineOut); };
  const auto pop =
      Act::sequence({eased(Act::scaleTo(0.15, params.needScale ? 1.5 : 1.2)), eased(Act::scaleTo(0.15, 1))});

  const auto label = PVUI::newBMFontLabel({.anchorPoint = PVUI::POINT_CENTER,
                                           .text = params.text,
                                           .style = {.font = UIPublic::artFont(params.fntName)}});
  label->runAction(Act::sequence({Act::spawn({eased(Act::moveTo(0.3, near)), pop}), Act::delay(0.1),
                                  eased(Act::spawn({Act::fadeOut(flyOut), Act::moveTo(flyOut, far)})),
                                  Act::removeSelf()}));
  addTextAt(params.pixelPos, label);
}

void playExpEffect(const MapPoint& pixelPos, std::int64_t exp) {
  const auto label =
      PVUI::newBMFontLabel({.x = pixelPos.x,
                            .y = pixelPos.y + 40,
                            .anchorPoint = PVUI::POINT_CENTER,
                            .text = "EXP+" + std::to_string(exp),
                            .style = {.font = UIPublic::artFont("exp"), .additionalKerning = -5}});
  label->setScale(1.5);
  // The first half shrinks the text while it rises, the second fades it. Together it climbs 100 in
  // 1.5 seconds.
  label->runAction(
      Act::sequence({Act::spawn({Act::scaleTo(0.3, 1), Act::moveBy(0.75, {0, 50})}),
                     Act::spawn({Act::fadeOut(0.75), Act::moveBy(0.75, {0, 50})}), Act::removeSelf()}));
  addToMap(label, MapLayers::TEXT);
}

void playSkillNameTextEffect(const Skill* skillInfo, bool isLeftSide) {
  if (!skillInfo || skillInfo->name.empty() || !king()) return;
  // Mirrors the start, the anchor and the drift. On the left side the text starts at +40 from the
  // character and goes to +100 and then +130; on the other side the same distances are negative.
  const double sign = isLeftSide ? 1 : -1;
  const MapPoint& place = king()->getPixelPos();
  const auto label =
      PVUI::newLabel({.x = place.x + 40 * sign,
                      .y = place.y + 150,
                      .anchorPoint = isLeftSide ? PVUI::POINT_LEFT_CENTER : PVUI::POINT_RIGHT_CENTER,
                      .text = skillInfo->name,
                      .style = {.size = 40, .color = PVUI::COLOR_RED}});
  const auto step = [sign](double scale, const Action::Ptr& fade, double by) {
    return Act::spawn(
        {Act::ease(Act::scaleTo(0.2, scale), Ease::backOut), fade, Act::moveBy(0.2, {by * sign, 0})});
  };
  // Starts at nothing, because the first step grows it to 1 and fades it in.
  label->setScale(0);
  label->setOpacity(0);
  label->runAction(Act::sequence(
      {step(1, Act::fadeIn(0.2), 60), Act::delay(0.5), step(1.2, Act::fadeOut(0.2), 30), Act::removeSelf()}));
  addToMap(label, MapLayers::UI);
}

void playPetSkillNameTextEffect(const Skill* skillInfo, const MapPoint& pixelPos) {
  if (!skillInfo || skillInfo->name.empty()) return;
  const auto label = PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                     .text = skillInfo->name,
                                     .style = {.size = 30, .color = PVUI::COLOR_GREEN}});
  label->setOpacity(0);
  label->runAction(
      Act::sequence({Act::spawn({Act::fadeIn(0.2), Act::moveBy(0.2, {0, 80})}), Act::delay(0.2),
                     Act::spawn({Act::fadeOut(0.4), Act::moveBy(0.4, {0, 40})}), Act::removeSelf()}));
  addTextAt(pixelPos, label);
}

// The own character

void playUpgradeEffect() {
  const Node::Ptr ground = newLevelUpHalf("effect_levelup1");
  const Node::Ptr air = newLevelUpHalf("effect_levelup2");
  air->scheduleOnce(LEVEL_UP_DELAY, [] { SoundManager::playSound("upgrade"); });
  // Ends the hold-back for new texts 1 second after the call, although the effect itself may still
  // be playing. Texts already waiting keep their full two seconds.
  air->scheduleOnce(LEVEL_UP_DELAY + 0.2, [] { state().levelUp.reset(); });
  state().levelUp = ground;
  addToMap(ground, MapLayers::GROUND);
  addToMap(air, MapLayers::TEXT);
}

bool hasLevelUpgradeEffect() {
  const auto ground = state().levelUp.lock();
  // The node must also be running, so a half that exists but is not on a running scene holds
  // nothing back.
  return ground && ground->isRunning();
}

void playKingAttrChangeEffect(const std::string& attrKey, std::int64_t value, bool isPercent) {
  if (!king()) return;
  afterLevelUp([=] {
    // Asked again, because the character may be gone after the wait.
    if (king()) king()->dispatchEvent(EventType::MAP_PLAY_ATTR_TEXT_EFFECT, {attrKey, value, isPercent});
  });
}

// On the screen

void playFPTextEffect(std::int64_t valueFrom, std::int64_t valueTo, bool isPetPower) {
  state().powerFrom = valueFrom;
  state().powerTo = valueTo;
  // A pet's power gives way to the character's and asks again every two seconds until the flag is
  // clear.
  if (isPetPower && state().isRolePowerShown) {
    state().delays.scheduleOnce(HOLD_BACK_SECONDS, [=] { playFPTextEffect(valueFrom, valueTo, isPetPower); });
    return;
  }
  if (!isPetPower) state().isRolePowerShown = true;
  afterLevelUp([isPetPower] { showPower(isPetPower); });
}

// The node's origin is at the right of the row: pictures are laid out from `-width` towards 0. A
// caller therefore has to place it to the right of where the number should begin.
EffectNumber createEffectNumber(std::int64_t number, DigitColor color, bool withSymbel, double space) {
  std::vector<Node::Ptr> pictures;
  if (withSymbel && number != 0) pictures.push_back(newPicture(ResType::FIGHT, number > 0 ? "plus" : "cut"));
  // The sign is cut off the digits, as it has a picture of its own. `color` is the number of that
  // colour's zero, to which each digit is added, so -45 gives "cut" and the pictures `color` + 4
  // and `color` + 5.
  for (const char digit : std::to_string(number).substr(number < 0 ? 1 : 0))
    pictures.push_back(newPicture(ResType::FIGHT, std::to_string(digit - '0' + static_cast<int>(color))));

  // The last picture is always a digit, since even 0 has one. Its size stands for all, the sign
  // included.
  const Size size = pictures.back()->getContentSize();
  const double step = size.width + space;
  const double width = step * static_cast<double>(pictures.size());
  const auto node = make<Node>();
  for (double x = -width; const Node::Ptr& picture : pictures) {
    picture->setPosition(x, 10);
    node->addChild(picture);
    x += step;
  }
  // The last gap is taken off again. Three pictures of 30 with a space of -20 have a step of 10
  // and start at -30, and the returned width is 30 + 20 = 50.
  return {.node = node, .width = width - space, .height = size.height};
}

void showFPPetTextEffect(std::int64_t value, std::int64_t valueChanged) {
  const auto root = make<Node>();
  root->setName("petPowerChange");
  root->setPosition(winSize().width / 2 - 20, 134);
  root->addChild(newPicture(ResType::FIGHT, "petFightNum", {-70, 16}));

  // The number stands against the right edge of its window, which widens with the digits.
  const double right = 140 + (static_cast<double>(std::to_string(value).size()) - 3) * 30;
  const auto window = make<ClippingRectangleNode>();
  window->setContentSize({617, 33});
  window->setAnchorPoint(PVUI::POINT_RIGHT_BOTTOM);
  window->setPositionX(right);
  const auto number = UIPublic::newMainUIPowerLabel(
      {.x = 617, .y = 16, .anchorPoint = PVUI::POINT_RIGHT_CENTER, .text = value - valueChanged},
      /*isMinus=*/valueChanged < 0);
  number->setScale(0.8);
  window->addChild(newPicture(ResType::FIGHT, valueChanged < 0 ? "pet_fall" : "pet_rise", {537, 16}));
  window->addChild(number);
  root->addChild(window);

  // Added at once, before the old display is replaced at the end, so the new one shows the sum of
  // both changes.
  state().petChange += valueChanged;
  const auto showChange = [&display = *root, right] {
    const std::int64_t sum = state().petChange;
    const EffectNumber change =
        createEffectNumber(sum, sum < 0 ? DigitColor::fall : DigitColor::rise, /*withSymbel=*/true, -20);
    change.node->setScale(0.75);
    // The digits lie left of the node's origin, so it is moved right by its width, scaled like the
    // node, plus a gap of 20.
    change.node->setPosition(right + 20 + change.width * 0.75, 8);
    display.addChild(change.node);
    change.node->runAction(Act::sequence({Act::moveBy(2, {0, 15}), Act::call([&display] {
                                            // Reset only when a display runs to its end. One that
                                            // was replaced never gets here, and its change stays
                                            // in the sum.
                                            state().petChange = 0;
                                            display.removeFromParent();
                                          })}));
  };
  // Counts from the value before the change to the new one in half a second, and only then shows
  // the change.
  number->runAction(Act::sequence(
      {UIPublic::countAction(0.5, static_cast<double>(value - valueChanged), static_cast<double>(value),
                             [&label = *number](std::int64_t shown) { label.setText(shown); }),
       Act::call(showChange)}));
  replaceOnTop(state().petDisplay, root);
}

void showRingInfo(int num, bool isBoss) {
  constexpr double slide = 0.1, stay = 2;
  const auto root = make<Node>();
  root->setName("roundBanner");
  root->setPosition(winSize().width / 2, winSize().height / 2 + 150);
  const Node::Ptr back = newPicture(ResType::FIGHT, "ring_back");
  const Node::Ptr top = newPicture(ResType::FIGHT, "ring_flower", {0, 335});
  const Node::Ptr bottom = newPicture(ResType::FIGHT, "ring_flower", {0, -330});
  const Node::Ptr text = newRoundText(num, isBoss);
  for (const Node::Ptr& part : {back, top, bottom, text}) root->addChild(part);

  back->setVisible(false);
  // The background appears once the parts have slid in and goes as they begin to leave, from 0.1
  // to 2.1 seconds.
  back->runAction(Act::sequence({Act::delay(slide), Act::show(), Act::delay(stay), Act::hide()}));
  // The way back is the exact opposite, so the flowers end where they began. The top one goes from
  // 335 to 48 and returns.
  const auto visit = [](double by) {
    return Act::sequence({Act::moveBy(slide, {0, by}), Act::delay(stay), Act::moveBy(slide, {0, -by})});
  };
  top->runAction(visit(-287));
  bottom->runAction(visit(285));
  text->setScale(0.1);
  text->runAction(Act::sequence({Act::scaleTo(slide, 1), Act::delay(stay), Act::scaleTo(slide, 1.5)}));
  // One stay and two slides make 2.2 seconds, the length of the longest sequences above. A change
  // to those has to be matched here, or the banner is cut off or lingers.
  root->runAction(Act::sequence({Act::delay(stay + 2 * slide), Act::removeSelf()}));
  LayerManager::add2TopLayer(root);
}

}  // namespace MapDefines::FlyTextUtil
