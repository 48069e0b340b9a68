/*
 * Gives panels a common strip: size, scale, background and small text at a given place. A derived
 * panel calls `addStrip` first and adds its labels afterwards, so that they lie above the
 * background.
 */
#include "app/modules/MainUI/Components/StripPanel.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "engine/scene/Scene.h"

using namespace pv;

void StripPanel::addStrip() {
  setContentSize(SIZE);
  // With the small font at 16 the factor is 1.25, so the strip covers 470 x 92.5 on the screen.
  // Children keep using the unscaled 376 x 74.
  setScale(20.0 / PVUI::FONT_SIZE_SMALLER);  // to letters that a phone can show
  setAnchorPoint(PVUI::POINT_CENTER_BOTTOM);
  // Only x is set here; the height on the screen is left to the derived panel.
  setPositionX(winSize().width / 2 - 15);
  // Takes the taps beside the buttons, which would reach the ground and make the player walk off.
  addChild(PVUI::newTouchLayer({.width = SIZE.width, .height = SIZE.height}));
  addChild(PVUI::newScale9Sprite({.width = SIZE.width,
                                  .height = SIZE.height,
                                  .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                  .style = {.src = ResManager::getRes(ResType::PUBLIC, "operate_tip_bk"),
                                            .scale9Rect = {15, 15, 15, 15}}}));
}

// The size is only a base beneath the caller's style. The label is returned without a parent, so
// the caller has to add it.
std::shared_ptr<PVUI::Label> StripPanel::createLabel(Point place, const PVUI::Text& text,
                                                     const TextStyle& style) {
  return PVUI::newLabel({.x = place.x,
                         .y = place.y,
                         .anchorPoint = PVUI::POINT_LEFT_CENTER,
                         .text = text,
                         .style = style.over({.size = PVUI::FONT_SIZE_SMALLER})});
}

std::shared_ptr<PVUI::RichText> StripPanel::createRichText(Point place, const std::string& markup) {
  return PVUI::newRichText({.x = place.x,
                            .y = place.y,
                            .anchorPoint = PVUI::POINT_LEFT_CENTER,
                            .text = markup,
                            .style = {.size = PVUI::FONT_SIZE_SMALLER}});
}
