/*
 * Announces a won item in two independent ways: as a rolling tip with its coloured name and
 * amount, or as a cell that flies to the head icon.
 */
#include "app/modules/Activity/Kit/Prizes.h"

#include "app/common/GameDefConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "app/gamebase/pvui/public/AnimationUtil.h"
#include "app/managers/MsgManager.h"

using langReader::getString;

void showPrizeTip(int itemCode, std::int64_t amount) {
  const auto item = ItemsUtil::createItemData({.itemCode = itemCode});
  if (!item) return;
  // %s × %s, in colour
  const std::string what =
      getString(102057, GameDefConfig::getColor(item->getColor()), item->getName(), amount);
  MsgManager::showGainGodsRollTipsMsg(getString(102036, what));  // gained %s
}

void flyPrize(int itemCode, pv::Point from) {
  const auto cell = newItemCell({.item = ItemData(itemCode)});
  cell->setEnabled(false);
  AnimationUtil::SpriteFlyToAvatar(cell, from, {.scale = 0.75});
}
