/*
 * Converts a reward to an item and hands it to the cell, if the conversion gives one, and names
 * the layer for the tooltip.
 */
#include "app/gamebase/item/ItemCellReward.h"

#include "app/managers/LayerManager.h"

void ItemCellReward::setReward(const Reward& reward) {
  if (auto item = ItemsUtil::toItemData(reward)) setItem(std::move(item));
}

pv::Node::Ptr ItemCellReward::getTipFather() const { return LayerManager::layers().loadingLayer; }

std::shared_ptr<ItemCellReward> newItemCellReward(const ItemCellParams& params) {
  return PVUI::newControl<ItemCellReward>(params);
}
