/*
 * Shows a wide plate over a dimmed screen, to which the caller adds its own lines and amounts.
 * `build` creates the mask, the plate and its fixed decoration. The other methods put their nodes
 * on that plate through `add`, so they may be called only after `build` has set `plate_`.
 */
#include "app/modules/Date/Components/DateBanner.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;
using ResManager::getRes;

void DateBanner::build() {
  // The width follows from `MIDDLE`, so callers that place things around `MIDDLE` stay centred: 2
  // * 375 = 750.
  constexpr Size size{2 * MIDDLE, 220};
  constexpr double BELOW_TIPS = 190;  // they rise from the middle of the screen
  const Size screen = winSize();
  setName("dateBanner");
  // The mask is added before the plate, so that the plate is drawn over the dimming and not under
  // it.
  addChild(PVUI::newMaskLayer({.alpha = 0.6, .onClick = [this] { removeFromParent(); }}));
  plate_ = PVUI::newScale9Sprite(
      {.x = screen.width / 2,
       .y = screen.height / 2 - BELOW_TIPS,
       .width = size.width,
       .height = size.height,
       .style = {.src = getRes(ResType::COPY, "pass_back"), .scale9Rect = {20, 20, 20, 20}}});
  addChild(plate_);
  // The light and the title are centred on the plate's top edge or just above it, so they stand
  // out beyond the plate.
  plate_->addChild(PVUI::newSprite({.x = MIDDLE,
                                    .y = size.height,
                                    .width = 420,
                                    .height = 130,
                                    .src = getRes(ResType::GUIDE, "flow_light")}));
  plate_->addChild(
      PVUI::newSprite({.x = MIDDLE, .y = size.height + 6, .src = getRes(ResType::DATE, "text_complete")}));
  // The negative height puts the hint below the plate, outside its background.
  plate_->addChild(PVUI::newLabel({.x = MIDDLE,
                                   .y = -34,
                                   .anchorPoint = PVUI::POINT_CENTER,
                                   .text = langReader::getString(109606),  // tap to close
                                   .style = {.size = 22}}));
}

void DateBanner::addLine(double x, double y, const std::string& markup) {
  add(PVUI::newRichText(
      {.x = x, .y = y, .anchorPoint = PVUI::POINT_CENTER, .text = markup, .style = {.size = 26}}));
}

// `x` is the centre of the icon, not of the pair. The amount starts 28 to its right and grows from
// there, so a caller that wants the whole centred has to pass a smaller `x`.
void DateBanner::addExperience(double x, double y, int amount) {
  add(PVUI::newSprite({.x = x, .y = y, .src = getRes(ResType::PUBLIC, "icon_exp")}));
  add(PVUI::newLabel({.x = x + 28,
                      .y = y,
                      .anchorPoint = PVUI::POINT_LEFT_CENTER,
                      .text = amount,
                      .style = {.size = 26, .color = PVUI::htmlColor2Rgb("#7ff08a")}}));
}
