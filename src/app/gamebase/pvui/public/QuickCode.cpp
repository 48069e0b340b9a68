/*
 * Wraps a few control constructors with preset arguments, so that callers pass only what differs.
 */
#include "app/gamebase/pvui/public/QuickCode.h"

#include "engine/scene/Scene.h"

namespace UIPublic {

std::shared_ptr<pv::Sprite> newScale9Sprite(const std::string& src, const pv::Insets& scaleRect) {
  auto sprite = pv::make<pv::Sprite>(src);
  sprite->setInsets(scaleRect);
  return sprite;
}

std::shared_ptr<PVUI::Button> newButton(PVUI::ButtonParams params, const std::string& src) {
  const PVUI::StateStyle state{.skin = {.src = src}};
  // Replaces the whole style, including anything else the caller had set in it, and gives the same
  // skin to all three states.
  params.style = {state, state, state};
  return PVUI::newButton(params);
}

std::shared_ptr<PVUI::Label> newUITestDescLabel(const PVUI::Text& text) {
  return PVUI::newLabel(
      {.x = pv::winSize().width / 2,
       .y = 555,
       .anchorPoint = PVUI::POINT_CENTER_TOP,
       .text = text,
       .style = {.size = 35, .color = PVUI::COLOR_GRAY_6, .halign = PVUI::TEXT_HALIGN_CENTER, .outline = 0}});
}

}  // namespace UIPublic
