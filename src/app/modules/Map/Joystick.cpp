/*
 * Turns a drag into one of 16 directions and animates the stick to match. Three things describe a
 * touch: followTimer_ runs while it is held, isMoving_ stays set once it has steered, and angle_
 * holds a value while there is a direction. A drag that returns to the centre therefore loses its
 * direction but keeps the stick visible. Every way out goes through release, which clears all
 * three.
 */
#include "app/modules/Map/Joystick.h"

#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "engine/scene/Action.h"
#include "engine/scene/Touch.h"

using namespace pv;

namespace MapDefines {
namespace {

// Distances are in pixels.
constexpr double MAX_START_RADIUS = 140;  // from the resting place
constexpr double MIN_MOVE_DIS = 20;
constexpr double MAX_MOVE_RADIUS = 90;
constexpr double SNAP_DISTANCE = 0.5;

// Times are in seconds.
constexpr double FADE_DURATION = 0.2;
constexpr double MOVE_END_DELAY = 0.2;  // how long a drag may stay too short

// With 90 pixels to go, the knob moves 27 in the first frame and 18.9 in the second.
constexpr double KNOB_FOLLOW_RATIO = 0.3;  // of the remaining way, in each frame
constexpr double RESTING_BACKGROUND_SCALE = 0.5;
constexpr double RESTING_KNOB_OPACITY = 0.5 * 255;

struct State {
  std::shared_ptr<Joystick> stick = make<Joystick>();
};

Node::Ptr newSkin(const char* name) {
  auto sprite = PVUI::newSprite({.src = ResManager::getUIRes(UIType::JOYSTICK, name)});
  sprite->setName(name);
  return sprite;
}

/// The resting place, counted from the chat strip: in the corner that the buttons leave free.
constexpr Point HOME{70, 56};

Action::Ptr moveBack() { return Act::ease(Act::moveTo(FADE_DURATION, HOME), Ease::expoOut); }

}  // namespace

const std::shared_ptr<Joystick>& Joystick::getInstance() { return moduleState<State>().stick; }

Point Joystick::baseCenter() { return getInstance()->convertToWorldSpace(HOME); }

void Joystick::build() {
  background_ = newSkin("joystick_bg");
  knob_ = newSkin("joystick");
  addChild(background_);
  addChild(knob_);
  resetSprites();
  setTouchListener(std::make_shared<TouchListener>(
      TouchListener{.began = [this](Touch& touch) { return onTouchBegan(touch); },
                    .moved = [this](Touch& touch) { onTouchMoved(touch); },
                    .ended =
                        [this](Touch& touch) {
                          // This must be asked before release, which clears the flag. It also
                          // holds for a drag that has come back to the centre.
                          if (isMoving_)
                            touch.stopPropagation();  // or the map would take it for a tap or a swipe
                          release();
                        },
                    .cancelled = [this](Touch&) { release(); },
                    .swallow = false,
                    .steers = true}));
}

void Joystick::setIsShow(bool visible) {
  setVisible(visible);
  if (!visible) release();
}

void Joystick::exited() {
  release();
  // This comes after release, whose animations it stops, so that the stick is at rest at once.
  resetSprites();
}

bool Joystick::onTouchBegan(const Touch& touch) {
  const Point point = convertToNodeSpace(touch.point);
  if (Point::distance(point, HOME) > MAX_START_RADIUS) return false;
  center_ = point;
  knobTarget_ = point;
  // An interval of 0 runs in each frame. The timer also marks the touch as held, which
  // onTouchMoved checks.
  followTimer_ = schedule([this] { updateKnob(); }, 0);
  return true;
}

void Joystick::onTouchMoved(const Touch& touch) {
  if (!followTimer_.isRunning()) return;  // released in mid-drag
  const Point drag = convertToNodeSpace(touch.point) - center_;
  // The target stays on the line to the finger. A drag of 120, 160 is 200 long and is cut to 54,
  // 72, which is 90 long.
  knobTarget_ = center_ + (drag.length() <= MAX_MOVE_RADIUS ? drag : drag.normalize(MAX_MOVE_RADIUS));
  if (drag.length() < MIN_MOVE_DIS) {
    // The direction outlives a short dip towards the centre. A running timer is not started again,
    // or small movements there could put off the end without limit.
    if (!moveEndTimer_.isRunning()) moveEndTimer_ = scheduleOnce(MOVE_END_DELAY, [this] { endMove(); });
    return;
  }
  moveEndTimer_.stop();
  // Only the first steering of a touch fades the stick in. After endMove the flag is still set, so
  // steering again does not repeat the animation.
  if (!std::exchange(isMoving_, true)) showSprites();
  const double angle =
      ModelUtil::getFormatedAngle16(std::round(MapUtil::getAngleBy2Pos(center_, knobTarget_)));
  // The begin event goes out only if there was no direction before, and a turn just replaces the
  // angle. The test is for presence, so the angle 0, straight right, counts as a direction.
  if (!std::exchange(angle_, angle)) EventDispatcher::dispatchEvent(EventType::JOYSTICK_MOVE_BEGAN);
}

void Joystick::release() {
  isMoving_ = false;
  followTimer_.stop();
  moveEndTimer_.stop();
  hideSprites();
  // Sends the end event only if a direction was active, so a second release stays silent.
  endMove();
}

void Joystick::endMove() {
  if (std::exchange(angle_, std::nullopt)) EventDispatcher::dispatchEvent(EventType::JOYSTICK_MOVE_END);
}

void Joystick::updateKnob() {
  // Until the touch has steered, the stick stays at its resting place.
  if (!isMoving_) return;
  const Point next = knob_->getPosition() + (knobTarget_ - knob_->getPosition()) * KNOB_FOLLOW_RATIO;
  // A step that covers a share of the way never quite arrives, so the knob jumps the last half
  // pixel to the centre.
  knob_->setPosition(Point::distance(next, center_) >= SNAP_DISTANCE ? next : center_);
}

void Joystick::showSprites() {
  for (const Ptr& sprite : {knob_, background_}) {
    // The way back from an earlier touch may still be running and would pull the sprite away from
    // the new centre.
    sprite->stopAllActions();
    sprite->setPosition(center_);
    sprite->runAction(Act::fadeIn(FADE_DURATION));
  }
  background_->runAction(Act::scaleTo(FADE_DURATION, 1));
}

void Joystick::hideSprites() {
  for (const Ptr& sprite : {knob_, background_}) {
    sprite->stopAllActions();
    sprite->runAction(moveBack());
  }
  knob_->runAction(Act::fadeTo(FADE_DURATION, RESTING_KNOB_OPACITY));
  background_->runAction(Act::fadeOut(FADE_DURATION));
  background_->runAction(Act::scaleTo(FADE_DURATION, RESTING_BACKGROUND_SCALE));
}

void Joystick::resetSprites() {
  for (const Ptr& sprite : {knob_, background_}) {
    sprite->stopAllActions();
    sprite->setPosition(HOME);
  }
  knob_->setOpacity(RESTING_KNOB_OPACITY);
  background_->setOpacity(0);
  background_->setScale(RESTING_BACKGROUND_SCALE);
}

}  // namespace MapDefines
