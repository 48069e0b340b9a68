/*
 * Puts an item's icon, sized to 80 × 80, into the middle of its colour's frame and returns the
 * frame as the parent.
 */
#include "app/gamebase/item/ItemPicture.h"

#include "app/gamedefine/client/ResDefine.h"
#include "config/Items.h"
#include "engine/nodes/Sprite.h"

pv::Node::Ptr newItemPicture(const ItemRow& item, int fallbackIcon) {
  constexpr pv::Size ICON_SIZE{80, 80};
  const auto frame = pv::make<pv::Sprite>(ResDefine::getItemImgFrame(item.color));
  const auto icon = pv::make<pv::Sprite>(ResDefine::getItemPath(item.icon));
  // The size is set after this choice, so a fallback picture gets the same size as the item's own.
  if (item.icon == 0 || icon->texture()->missing()) icon->setSource(ResDefine::getItemPath(fallbackIcon));
  const pv::Size size = frame->getContentSize();
  icon->setName("item_" + std::to_string(item.code()));
  icon->setContentSize(ICON_SIZE);
  icon->setPosition(size.width / 2, size.height / 2);
  frame->addChild(icon);
  return frame;
}
