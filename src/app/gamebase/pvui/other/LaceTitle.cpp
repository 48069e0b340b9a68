/*
 * Makes a stretched band and puts a heading on it, in either an art font or a plain yellow one.
 */
#include "app/gamebase/pvui/other/LaceTitle.h"

#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

std::shared_ptr<pv::Sprite> UIPublic::newLaceTitle(const LaceTitleParams& params) {
  auto band = PVUI::newScale9Sprite(
      {.x = params.x,
       .y = params.y,
       .width = params.width,
       .anchorPoint = params.anchorPoint,
       .style = {.src = ResManager::getRes(ResType::PUBLIC, "art_label_bg"), .scale9Rect = {.left = 36}}});
  const auto caption =
      params.isArtLabel
          ? PVUI::newBMFontLabel({.text = params.text, .style = {.font = artFont("special_word")}})
          : PVUI::newLabel({.text = params.text,
                            .style = {.size = PVUI::FONT_SIZE_BIG, .color = PVUI::COLOR_YELLOW_FFF6BD}});
  constexpr double knot = 34;
  const auto [width, height] = band->getContentSize();
  caption->setAnchorPoint(PVUI::POINT_CENTER);
  // On a band of 230, a caption of 100 stays at the centre, 115. One of 180 would begin at 25,
  // over the knot, so its centre moves to 124 and it begins at 34.
  caption->setPosition(std::max(width / 2, knot + caption->getContentSize().width / 2), height / 2);
  band->addChild(caption);
  return band;
}
