/*
 * Runs a touch area whose visible face can be swapped by key, and turns the four touch phases into
 * clicks, long clicks and finer drag events. Faces live in `inner_`, which alone is scaled, so the
 * zoom leaves the button's own size unchanged. Each phase passes through `touch`: first the zoom,
 * then the subclass hook, then the callbacks. As a callback may take the button off the stage,
 * `isRunning` is checked again before the next one, and `exited` clears whatever an unfinished
 * touch left behind.
 */
#include "app/gamebase/pvui/basic/ControlButton.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/SoundManager.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace PVUI {
namespace {

// The very low z keeps faces behind the other children of `inner_`.
constexpr std::int64_t faceZ = -100000, zoomTag = 1;
constexpr double longClickTime = 0.3;

}  // namespace

void ControlButton::build() {
  Node::addChild(inner_, 0, -1);
  setTouchEnabled(true);
  pv::Widget::onTouch([this](pv::Widget&, TouchPhase phase) { touch(phase); });
  // Emptying `curFaceNode` leaves no owning pointer in the parameters, so a replaced face can be
  // freed. The qualified call runs this class's `setFace` even if a subclass overrides it.
  ControlButton::setFace(params_.curFace, std::exchange(params_.curFaceNode, nullptr));
}

Node::Ptr ControlButton::createFace(const Key& key) {
  if (params_.createFace) return params_.createFace(key);
  return newImage(
      {.width = 100, .height = 30, .style = uiSkin(UIType::BUTTON, "default_normal", {10, 10, 10, 10})});
}

Node::Ptr ControlButton::attached(const std::weak_ptr<Node>& face) const {
  const Node::Ptr node = face.lock();
  return node && node->getParent() == inner_.get() ? node : nullptr;
}

void ControlButton::setFace(const Key& key, const Node::Ptr& node) {
  const Node::Ptr known = attached(faces_[key]);
  // A given node comes first, then the face already attached, and only then a new one. If creation
  // returns null, the current face stays.
  const Node::Ptr face = node ? node : known ? known : createFace(key);
  if (!face) return;
  if (face != known) {
    if (known) known->removeFromParent();
    inner_->addChild(face, faceZ);
    faces_[key] = face;
  }
  // Hiding comes before showing because both may be the same node when the current key is set
  // again.
  if (const auto last = getCurFaceNode()) last->setVisible(false);
  face->setVisible(true);
  face_ = face;
  curFace_ = key;
  updateContentSize();
}

Node::Ptr ControlButton::getFace(const std::optional<Key>& key) const {
  const auto found = key ? faces_.find(*key) : faces_.end();
  const Node::Ptr face = found == faces_.end() ? nullptr : attached(found->second);
  return face ? face : getCurFaceNode();
}

void ControlButton::updateContentSize() {
  const auto face = getCurFaceNode();
  const Size own = face ? face->getContentSize() : getContentSize();
  const Size size{params_.width.value_or(own.width), params_.height.value_or(own.height)};
  if (face) {
    const Point anchor = face->getAnchorPoint();
    // Centres the face whatever its anchor. A 100 by 30 face anchored at {0, 0} in a 120 by 50
    // button lands at {10, 10}, leaving 10 on each side.
    face->setPosition((anchor.x - 0.5) * own.width + size.width / 2,
                      (anchor.y - 0.5) * own.height + size.height / 2);
  }
  // The qualified call matters: this class's `setContentSize` calls back into `updateContentSize`
  // and would recurse without end.
  pv::Widget::setContentSize(size);
  inner_->setContentSize(size);
  inner_->setPosition(size.width / 2, size.height / 2);
}

void ControlButton::setContentSize(Size size) {
  params_.width = size.width;
  params_.height = size.height;
  updateContentSize();
}

void ControlButton::setCascadeColorEnabled(bool on) {
  Node::setCascadeColorEnabled(on);
  inner_->setCascadeColorEnabled(on);
}

void ControlButton::zoom(bool grown) {
  // With the zoom turned off, `zoomed_` is never touched; otherwise an action starts only when the
  // state changes.
  if (!params_.isTouchAction || std::exchange(zoomed_, grown) == grown) return;
  inner_->runAction(Act::scaleTo(params_.zoomTime, grown ? 1 + params_.zoomScale : 1), zoomTag);
}

void ControlButton::touch(TouchPhase phase) {
  held_ = phase == TouchPhase::Began || phase == TouchPhase::Moved;
  zoom(isHighlighted());
  respond(phase);
  if (isRunning()) params_.onTouch(*this, phase);

  std::string_view name = TOUCH_CANCEL;
  if (phase == TouchPhase::Began) {
    name = TOUCH_DOWN;
    inside_ = true;
    wasLongClick_ = false;
    stopWaiting();
    // If `onTouch` removed the button, `exited` has already run and could not stop a timer started
    // now.
    if (params_.onLongClick && isRunning())
      longClickTimer_ = scheduleOnce(longClickTime, [this] { longClick(); });
  } else if (phase == TouchPhase::Moved) {
    // Sliding off cancels the long click for this touch, since only `Began` starts the timer.
    if (!isHighlighted()) stopWaiting();
    name = drag();
  } else {
    stopWaiting();
    if (propagated_) setPropagateTouchEvents(*std::exchange(propagated_, {}));
  }
  if (phase == TouchPhase::Ended) {
    name = hitTest(getTouchEndPosition()) ? TOUCH_UP_INSIDE : TOUCH_UP_OUTSIDE;
    if (params_.isPlaySound) SoundManager::playSound("button");
    if (!wasLongClick_ && isRunning()) params_.onClick(*this);
  }
  // A callback may have closed the button's window.
  if (isRunning()) params_.onControlTouch({name, *this, getTouchEndPosition()});
}

std::string_view ControlButton::drag() {
  // Stores the new state and returns the old one: a finger that leaves gives `DRAG_EXIT` once,
  // then `DRAG_OUTSIDE` until it returns with `DRAG_ENTER`.
  const bool wasInside = std::exchange(inside_, hitTest(getTouchMovePosition()));
  return inside_ ? (wasInside ? DRAG_INSIDE : DRAG_ENTER) : (wasInside ? DRAG_EXIT : DRAG_OUTSIDE);
}

void ControlButton::longClick() {
  // Makes `touch` skip the normal click when the finger is lifted.
  wasLongClick_ = true;
  setHighlighted(false);
  zoom(false);
  // After the long click the finger may move without scrolling the view around the button.
  propagated_ = isPropagateTouchEvents();
  setPropagateTouchEvents(false);
  // Comes last, so that if the callback removes the button, `exited` finds the saved propagation
  // setting and restores it.
  params_.onLongClick(*this);
}

void ControlButton::stopWaiting() { longClickTimer_.stop(); }

void ControlButton::exited() {
  pv::Widget::exited();
  // Only the subclass hook hears of this; `onTouch` and `onControlTouch` are not called.
  if (std::exchange(held_, false)) respond(TouchPhase::Cancelled);
  stopWaiting();
  if (propagated_) setPropagateTouchEvents(*std::exchange(propagated_, {}));
  // The flag and the scale are reset together; a flag left true would make the next press skip its
  // zoom.
  zoomed_ = false;
  inner_->stopActionByTag(zoomTag);
  inner_->setScale(1);
}

std::shared_ptr<ControlButton> newControlButton(const ControlButtonParams& params) {
  return newControl<ControlButton>(params);
}

std::shared_ptr<ControlButton> newCtrlButton(const CtrlButtonParams& params) {
  return newControlButton({.x = params.x,
                           .y = params.y,
                           .anchorPoint = params.anchorPoint,
                           .curFaceNode = newImage({.style = {.src = params.src}}),
                           .onClick = params.onClick});
}

}  // namespace PVUI
