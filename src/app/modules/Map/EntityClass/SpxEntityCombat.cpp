// What a fight adds to a model: buff icons and effects, floating numbers and marks, the dash.
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/other/SkillEffect.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Map/Components/Headwear/HeadwearBase.h"
#include "app/modules/Map/EntityClass/SpxEntity.h"
#include "config/Buffs.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace MapDefines {
namespace {

constexpr double ICON_PITCH = 34, ICON_SIDE = 30, ICON_ROW_GAP = 38;  // leaves room for a name
constexpr int ICON_Z = 999;
constexpr int TEXT_Z = ICON_Z + 1;  // a number rises to where the icons stand

// An id without a config row still gets an icon, the one for number 0. The plate is anchored at
// its lower left corner, so a position given to it later means its left edge, which is how
// `refreshBuffIconPos` counts.
Node::Ptr newBuffIcon(int buffId) {
  const auto plate =
      PVUI::newSprite({.anchorPoint = PVUI::POINT_LEFT_BOTTOM, .src = ResDefine::UNPACK_COMBAT_BUFF_BG});
  plate->setName("buffIcon");
  plate->setCascadeOpacityEnabled(true);
  const Size size = plate->getContentSize();
  const BuffRow* buff = buffsReader::getBuffsConfig(buffId);
  plate->addChild(PVUI::newImage({.x = size.width / 2,
                                  .y = size.height / 2,
                                  .width = ICON_SIDE,
                                  .height = ICON_SIDE,
                                  .style = {.src = ResDefine::getBuffIconPath(buff ? buff->icon : 0)}}));
  return plate;
}

std::shared_ptr<Label> addCountLabel(Node& icon) {
  const auto label = PVUI::newLabel({.x = icon.getContentSize().width - 10,
                                     .y = 10,
                                     .anchorPoint = PVUI::POINT_CENTER,
                                     .style = {.font = ResDefine::MINI_CHUHEI_TTF,
                                               .size = 20,
                                               .color = PVUI::COLOR_WHITE,
                                               .outline = 2,
                                               .outlineColor = PVUI::COLOR_BLACK}});
  icon.addChild(label, 99);
  return label;
}

/// Shows the amount without its sign.
Node::Ptr newDigits(std::int64_t amount, const char* picture, Size cell) {
  // Cutting the first character off the string, rather than negating the number, also works for
  // the lowest 64-bit value, whose positive counterpart does not fit the type.
  return make<TextAtlas>(std::to_string(amount).substr(amount < 0 ? 1 : 0), picture, cell, U'.');
}

/// Null for an unknown mark.
const char* pictureOf(FightMark mark) {
  switch (mark) {
    case FightMark::CRITICAL:
      return ResDefine::ART_FONT_IMG_BAOJI;
    case FightMark::DODGE:
      return ResDefine::ART_FONT_IMG_SHANBI;
    case FightMark::PARRY:
      return ResDefine::ART_FONT_IMG_ZHAOJIA;
  }
  return nullptr;
}

/// The nodes side by side, centred on the origin.
Node::Ptr newCentredRow(const std::vector<Node::Ptr>& nodes) {
  // The first loop puts `x` at minus half the total width, the second walks it to plus half.
  // Widths of 100 and 60 start at -80, put the nodes at -80 and 20, and end at 80, so `2 * x`
  // gives the full width of 160, which `floatAway` needs to keep the row on screen.
  const auto row = make<Node>();
  row->setCascadeOpacityEnabled(true);
  double x = 0;
  for (const auto& node : nodes) x -= node->getContentSize().width / 2;
  for (const auto& node : nodes) {
    node->setAnchorPoint(PVUI::POINT_LEFT_CENTER);
    node->setPositionX(x);
    row->addChild(node);
    x += node->getContentSize().width;
  }
  row->setContentSize({2 * x, 0});
  return row;
}

}  // namespace

// Buffs

void SpxEntity::addBuffs(std::int64_t handle, std::int64_t count, int buffId) {
  // A handle that already has an icon keeps it, with its picture and its place in the row, and
  // only gets a new count. The effect is started again in both cases.
  auto icon = std::ranges::find(buffIcons_, handle, &BuffIcon::handle);
  if (icon == buffIcons_.end()) {
    const auto node = newBuffIcon(buffId);
    addChild(node, ICON_Z);
    // `insert` returns an iterator to the new entry, needed because the old one may be invalid
    // once the vector has grown.
    icon = buffIcons_.insert(icon, {handle, buffId, node, addCountLabel(*node)});
    refreshBuffIconPos();
  }
  icon->count->setString(std::to_string(count));
  const BuffRow* buff = buffsReader::getBuffsConfig(buffId);
  addBuffEffect(handle, buff ? buff->effect : 0);
}

void SpxEntity::addBuffEffect(std::int64_t handle, int effectId) {
  // Has to come first: storing a new effect under the same handle would drop the only reference to
  // the old one, and a looping effect would then stay on the view.
  removeBuffEffect(handle);
  // An effect that does not loop removes itself.
  const auto effect =
      UIPublic::playKVTEffect(effectId, {.y = modelSize_.height / 2, .layer = shared_from_this()});
  if (effect) buffEffects_[handle] = effect;
}

void SpxEntity::removeBuffEffect(std::int64_t handle) {
  // The entry goes even if its effect has already ended by itself; the weak pointer then locks to
  // null and there is nothing to take off the stage.
  const auto stored = buffEffects_.extract(handle);
  if (const auto effect = stored ? stored.mapped().lock() : nullptr) effect->removeFromParent();
}

void SpxEntity::removeOneBuff(std::int64_t handle) {
  // Done before the search for the icon, since `addBuffEffect` can give a handle an effect without
  // an icon.
  removeBuffEffect(handle);
  const auto icon = std::ranges::find(buffIcons_, handle, &BuffIcon::handle);
  if (icon == buffIcons_.end()) return;
  icon->node->removeFromParent();
  buffIcons_.erase(icon);
  refreshBuffIconPos();
}

void SpxEntity::removeBuffByType(int type) {
  // Walks over a copy, because `removeOneBuff` erases from `buffIcons_` and would invalidate the
  // iterators of this loop.
  for (const BuffIcon& icon : std::vector(buffIcons_))
    if (buffsReader::isBuffsTypeEquality(icon.buffId, type)) removeOneBuff(icon.handle);
}

void SpxEntity::removeAllBuffs() {
  for (const BuffIcon& icon : std::exchange(buffIcons_, {})) icon.node->removeFromParent();
  while (!buffEffects_.empty()) removeBuffEffect(buffEffects_.begin()->first);
}

void SpxEntity::refreshBuffIconPos() {
  // Centres the row by left edges: three icons start at -51 and stand at -51, -17 and 17, so their
  // slots reach from -51 to 51. Has to run after each change to the number of icons.
  double x = -ICON_PITCH * static_cast<double>(buffIcons_.size()) / 2;
  const double y = getHeadwearPos().y + ICON_ROW_GAP + headwear_->getTitleHeight();
  for (const BuffIcon& icon : buffIcons_) {
    icon.node->setPosition(x, y);
    x += ICON_PITCH;
  }
}

// Floating texts

void SpxEntity::setShowHP(std::int64_t change, std::function<void()> onEnd) {
  // Zero counts as a gain and floats up as a green 0.
  const bool isLoss = change < 0;
  const auto digits =
      newDigits(change, isLoss ? ResDefine::ART_NUMBER_IMG_WHITE : ResDefine::ART_NUMBER_IMG_GREEN, {20, 24});
  digits->setName("lifeChange");
  digits->setAnchorPoint(PVUI::POINT_CENTER);
  digits->setScale(isLoss ? 1.5 : 1);
  floatAway(digits, 0.3, std::move(onEnd));
}

void SpxEntity::setShowFightFont(FightMark mark, std::optional<std::int64_t> number) {
  std::vector<Ptr> parts;
  if (const char* picture = pictureOf(mark)) parts.push_back(PVUI::newSprite({.src = picture}));
  if (mark == FightMark::CRITICAL && number)
    parts.push_back(newDigits(*number, ResDefine::ART_NUMBER_IMG_RED, {30, 36}));
  const auto row = newCentredRow(parts);
  row->setName("fightMark");
  row->setScale(1.1);
  floatAway(row, 1.3);
}

/// How far a text of that width must move from above the figure to be seen whole.
double SpxEntity::offsetOntoScreen(double width) const {
  // Measured in world space, so the position and scale of the view and its parents are included.
  const double left = convertToWorldSpace({-width / 2, 0}).x;
  const double right = convertToWorldSpace({width / 2, 0}).x;
  // Positive when the text sticks out on the right, negative on the left. The overhang is in
  // screen units, and `width / (right - left)` turns it into the view's own. At scale 2, a text of
  // width 100 reaching from -30 to 170 sticks out by 30 and has to move by 15.
  const double sticksOut = std::max(0.0, right - winSize().width) - std::max(0.0, -left);
  return sticksOut == 0 ? 0 : -sticksOut * width / (right - left);
}

// Expects the text to have its final scale, as its width on screen is worked out here. The text is
// gone after `holdTime` plus 0.3 seconds, and `onEnd` runs after its removal.
void SpxEntity::floatAway(const Ptr& text, double holdTime, std::function<void()> onEnd) {
  const double drift = currentFaceTo_ == ModelSkeleton::SKL_FACE_TO_FRONT_FIGHT ? -100 : 100;
  Point place{offsetOntoScreen(text->getContentSize().width * text->getScaleX()), modelSize_.height / 2};
  Node& holder = textHolder();
  // Another holder does not apply this view's position and scale, so both are worked into the
  // text. With the view at (300, 200) and scale 2, a place of (0, 90) becomes (300, 380). This
  // fits a holder that shares the view's coordinate space, as its parent does.
  if (&holder != this) {
    place = getPosition() + place * getScale();
    text->setScale(text->getScale() * getScale());
  }
  text->setPosition(place);
  text->setOpacity(0);
  holder.addChild(text, TEXT_Z);
  // Captures the node by reference, because the text runs this action itself: a shared pointer in
  // here would make the text keep itself alive.
  const auto finish = [&node = *text, onEnd = std::move(onEnd)] {
    node.removeFromParent();
    if (onEnd) onEnd();
  };
  text->runAction(
      Act::sequence({Act::spawn({Act::moveBy(0.1, {0, 120}), Act::fadeIn(0.08)}), Act::delay(holdTime),
                     Act::spawn({Act::moveBy(0.2, {drift, 0}), Act::fadeOut(0.2)}), Act::call(finish)}));
}

// The dash

void SpxEntity::moveAttack(Point start, Point target, const std::string& action, AttackStart onAttack) {
  // `start` is only compared with `target`. The dash sets out from wherever the view stands at
  // that moment.
  const bool dashes = start != target;
  const auto attack = [this, action, dashes, onAttack = std::move(onAttack)] {
    // Counted down before the callback, so that `isMoveAttacking` no longer includes this dash
    // when `onAttack` asks.
    if (dashes) --dashes_;
    setActionName(action, /*playOnce=*/true);
    if (onAttack) onAttack(*this, dashes);
  };
  // Without a dash the action and the callback run inside this call, before `moveAttack` returns.
  if (!dashes) return attack();
  ++dashes_;
  runAction(Act::sequence({Act::moveTo(0.15, target), Act::call(attack)}));
}

}  // namespace MapDefines
