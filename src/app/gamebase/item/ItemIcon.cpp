/*
 * Builds a large icon from an item id, with or without a row for it. `build` stacks background,
 * frame, icon and count in that order, so later ones lie on top, and keeps the icon and the count
 * for later changes. `refresh` and `setItemNum` use those members, so they must come after
 * `build`.
 */
#include "app/gamebase/item/ItemIcon.h"

#include "app/gamebase/item/ItemConfig.h"
#include "app/gamedefine/client/ResDefine.h"
#include "engine/core/Log.h"

namespace {

constexpr double side = 102;
constexpr double middle = side / 2;

}  // namespace

void ItemIcon::build() {
  const ItemRow* row = srditemReader::getItemConfig(itemId_);
  setContentSize({side, side});
  addChild(PVUI::newImage({.x = middle,
                           .y = middle,
                           .width = side,
                           .height = side,
                           .style = {.src = ResDefine::COMMON_IMG_BG},
                           .onClick = [this] { onClick_(); }}));
  const auto frame = PVUI::newSprite({.x = middle,
                                      .y = middle,
                                      .width = side,
                                      .height = side,
                                      .src = ResDefine::getItemImgFrame(row ? row->color : 1)});
  frame->setName("frame");
  addChild(frame);
  icon_ = PVUI::newSprite({.x = middle,
                           .y = middle,
                           .src = row ? ItemInfoUtil::getIconURL(*row) : ResDefine::getItemPath(itemId_)});
  icon_->setName("icon");
  addChild(icon_);
  // Anchored at its right edge, 8 from the icon's border, so longer counts grow to the left.
  count_ = PVUI::newLabel({.x = 94,
                           .y = 18,
                           .anchorPoint = PVUI::POINT_RIGHT_CENTER,
                           .style = {.font = "font/minichuhei.ttf",
                                     .size = 20,
                                     .color = PVUI::COLOR_WHITE,
                                     .outline = 1,
                                     .outlineColor = PVUI::COLOR_BLACK}});
  addChild(count_);
}

void ItemIcon::refresh(int itemId) {
  // `itemId_` and the frame stay as built, so the frame keeps the colour of the first item.
  if (const ItemRow* row = srditemReader::getItemConfig(itemId))
    icon_->setSource(ItemInfoUtil::getIconURL(*row));
  else
    pv::Log::line(formatText("ItemIcon: unknown item %d", itemId));
}
