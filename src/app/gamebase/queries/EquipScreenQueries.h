#pragma once

#include <optional>

#include "app/gamebase/queries/FeatureQueries.h"

class ItemCell;
class ItemData;

/// The screen that strengthens, refines and enchants equipment, and its rules.
struct EquipScreenQueries {
  struct Material {
    int itemCode = 0;
    std::int64_t amount = 0;
  };

  Query<std::optional<int>(std::string_view tab)> getTabBarIndexByName;  // nothing while it is closed
  Query<int()> getTopStrenLevel;
  std::function<void(ItemCell& cell, bool isShow)> showStrengthTopEffect = [](ItemCell&, bool) {};

  Query<bool(const ItemData& piece)> isEquipItemCanStrengthen;
  Query<bool(const ItemData& piece)> isEquipItemCanPromotion;
  Query<bool(const ItemData& piece)> isEquipItemCanRune;
  Query<std::int64_t(const ItemData& piece)> getPendingCultivateFightingVal;

  // Refining turns a piece into that of the next colour.
  Query<int()> getFirstPurifyLevel;
  Query<int()> getFirstPurifyColor;
  Query<int(int itemCode)> getNextColorItem;
  Query<std::optional<Material>(int type, int itemLevel, int color)> getEquipPurifyInfo;

  Query<int(int strengthen)> getEmbedUnlockNum;  // open holes
  Query<std::int64_t(int gemLevel)> getCostByLv;

  Query<int()> getTopEnchantLevel;
  Query<int(int type)> getCostItemCodeByType;

  static EquipScreenQueries sample();
};
