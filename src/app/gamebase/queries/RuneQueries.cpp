/*
 * Searches the item table for the first equipment rune of a type and level, and answers nothing if
 * none fits.
 */
#include "app/gamebase/queries/RuneQueries.h"

#include "app/common/GameDefConfig.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "config/Attrs.h"

RuneQueries::RuneQueries() {
  getEquipRuneItemInfo = [](int runeType, int level) -> std::optional<Info> {
    for (const ItemRow& row : srditemReader::all()) {
      if (row.type != runeType || row.level != level || row.attrs.size() < 2) continue;
      if (!ItemsUtil::is(row, ItemGroup::equipRune)) continue;
      const auto gainIn = [&](int hole) {
        // Holes count from 1 but attributes from 0, and the size check above keeps both indexes in
        // range.
        const auto [type, value] = row.attrs[hole - 1];
        return Info::Gain{hole, GameDefConfig::getAttribute(type), value};
      };
      return Info{.fv = propCfgsReader::getPower(row.attrs), .gains = {gainIn(1), gainIn(2)}};
    }
    return std::nullopt;
  };
}
