/*
 * Mirrors one icon to show an on/off state that each click toggles. The base button gets its face
 * from newFace, which keeps the sprite in icon_. A click runs setIsON, which stores the state,
 * redraws through show and then reports it. show uses icon_, so a face has to exist before the
 * state is set.
 */
#include "app/gamebase/pvui/extends/FlipButton.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace PVUI {

// The base is initialised before params_, so it may store these lambdas but must not call them
// during construction.
FlipButton::FlipButton(const FlipButtonParams& params)
    : ControlButton({.width = params.width,
                     .height = params.height,
                     .isTouchAction = params.isTouchAction,
                     .zoomScale = params.zoomScale,
                     .zoomTime = params.zoomTime,
                     .createFace = [this](const Key&) { return newFace(); },
                     .curFace = "flipNode",
                     .onTouch = params.onTouch,
                     .onClick = [this] { setIsON(!getIsON()); },
                     .onLongClick = params.onLongClick,
                     .onControlTouch = params.onControlTouch,
                     .isPlaySound = params.isPlaySound}),
      params_(params) {}

Node::Ptr FlipButton::newFace() {
  const auto& [background, content] = params_.style;
  icon_ = newSprite(
      {.anchorPoint = POINT_CENTER,
       .src = content.src ? *content.src : ResManager::getRes(ResType::MAIN_UI, "icon_task_scale_head")});
  show();
  if (!background.src) return icon_;
  const auto ground = newScale9Sprite(
      {.width = params_.bgWidth,
       .height = params_.bgHeight,
       .style = {.src = *background.src, .scale9Rect = background.scale9Rect.value_or(Insets{})}});
  // Read back from the sprite, because bgWidth and bgHeight may be unset.
  const Size size = ground->getContentSize();
  icon_->setPosition(size.width / 2, size.height / 2);
  ground->addChild(icon_);
  return ground;
}

void FlipButton::show() {
  icon_->setFlippedX(!params_.isOn && !params_.isFlipY);
  icon_->setFlippedY(!params_.isOn && params_.isFlipY);
}

void FlipButton::setIsON(bool value) {
  params_.isOn = value;
  show();
  // The state is already stored and drawn here. A handler that calls setIsON unconditionally would
  // recurse without end.
  params_.onChange({*this, value});
}

std::shared_ptr<FlipButton> newFlipButton(const FlipButtonParams& params) {
  return newControl<FlipButton>(params);
}

}  // namespace PVUI
