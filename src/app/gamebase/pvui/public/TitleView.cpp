/*
 * Shows the picture of a title in one sprite, made when first needed, and fits the node's size to
 * it.
 */
#include "app/gamebase/pvui/public/TitleView.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/managers/ResManager.h"
#include "config/Titles.h"
#include "engine/draw/TextureManager.h"

namespace UIPublic {

TitleView::TitleView() {
  setAnchorPoint(PVUI::POINT_CENTER_BOTTOM);
  setCascadeOpacityEnabled(true);
}

void TitleView::setTitle(int title) {
  if (std::exchange(title_, title) == title) return;
  const Title* row = titleReader::find(title);
  const int showArea = row ? row->showArea : -1;
  // An unknown title counts as area -1. Going from area 1 to area 2 therefore drops the old sprite
  // even if the new title has no picture to replace it.
  if (std::exchange(showArea_, showArea) != showArea) pv::removeNode(image_);

  const std::string picture = row ? ResManager::getTitleIcon(row->icon) : "";
  if (!picture.empty() && TextureManager::exists(picture)) {
    if (!image_) {
      image_ = PVUI::newSprite({.anchorPoint = PVUI::POINT_LEFT_BOTTOM});
      addChild(image_);
    }
    image_->setSource(picture);
  }
  setContentSize(image_ ? image_->getContentSize() : pv::Size{});
}

}  // namespace UIPublic
