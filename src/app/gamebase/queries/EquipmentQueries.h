#pragma once

#include <optional>

#include "app/gamebase/queries/FeatureQueries.h"
#include "app/gamebase/queries/InfoPanel.h"
#include "config/Attrs.h"

class ItemData;

/// What strengthening, promotion, cultivation, gems and runes add to a piece of equipment. A `type` is an
/// `EEquip`, and holes count from 1.
struct EquipmentQueries {
  static constexpr int HOLES = 6;  // for gems, and as many for runes

  /// The functions that have an explanation. Enchanting has none.
  enum class Function { strengthen = 1, promotion, cultivate, refine, embed, rune };
  struct RuneHole {
    int color = 0;     // the lowest quality at which it is open
    int attrType = 0;  // the attribute that its rune raises
  };

  Query<std::vector<AttrValue>(const ItemData& piece, int level)> getEquipStrenAttrAdd;
  Query<int(const ItemData& piece)> getHightestStarByPCL;
  Query<std::vector<AttrValue>(const ItemData& piece, int stars)> getUpgradeStarInfo;
  Query<std::vector<AttrValue>(const ItemData& piece)> getCurEquipCultivateAttr;

  Query<int()> getHightestGemLv;
  Query<int(int type, int hole)> getHoleAttr;  // the attribute that its gem raises; 0: none
  Query<int(int type, int hole, int level)> getGemAttrAddByTHL;

  Query<RuneHole(int type, int hole)> getRuneInfo;
  Query<int(int type, int hole, int level)> getRuneAttrInfo;

  Query<std::string(int level)> getNameByLevel;  // of the suit of that level

  Query<std::optional<InfoPanel>(Function function)> getFunctionTip;

  static EquipmentQueries sample();
};
