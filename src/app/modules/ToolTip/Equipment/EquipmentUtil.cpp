/*
 * Reads the extras of a piece, works out its fighting power from them, and finds its counterpart
 * among the worn pieces in the pack cache. Levels and rune codes all go through `toLevel`, so the
 * callers can treat 0 as "nothing there" without checking the JSON themselves.
 */
#include "app/modules/ToolTip/Equipment/EquipmentUtil.h"

#include <algorithm>

#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "app/gamebase/queries/EquipmentQueries.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/ToolTip/Equipment/AttrSum.h"
#include "app/modules/ToolTip/ToolTipComs.h"
#include "config/Attrs.h"

namespace EquipmentUtil {

// A value that yields no number becomes 0 and a negative one is raised to 0: 8 stays 8, -2 gives
// 0.
static int toLevel(const pv::Json& value) { return std::max(ItemData::toExNumber(value).value_or(0), 0); }

int getLevelOf(const ItemData& piece, std::string_view key) { return toLevel(piece.getItemExInfo()[key]); }

int getGemLevel(const ItemData& piece, int hole) {
  return toLevel(piece.getItemExInfo()[formatText("e_e_h%d", hole)]["e_e_l"]);
}

const ItemRow* getRune(const ItemData& piece, int hole) {
  // Holes count from 1 and the array from 0: with `[28234,28233,28232,28231]`, hole 3 reads index
  // 2 and gets 28232.
  const int code = toLevel(piece.getItemExInfo()[JSON_KEY_EQUIP_RUNE_EMBED_INFO_ARRAY].at(hole - 1));
  const ItemRow* const row = code > 0 ? ItemConfig::getInfoByCode(code) : nullptr;
  return row && ItemsUtil::is(*row, ItemGroup::equipRune) ? row : nullptr;
}

std::string getEquipNameWithStrength(const ItemData& piece) {
  const int level = getStrengthen(piece);
  return level > 0 ? formatText("%s +%d", piece.getName(), level) : piece.getName();
}

std::int64_t getFightingVal(const ItemData& piece) {
  const auto& equipment = featureQueries<EquipmentQueries>();
  // Starts from the attributes of the item itself and adds one source after the other. Sources
  // with level 0 are not asked for.
  AttrSum sum(piece.getItemInfo().attrs);
  if (const int level = getStrengthen(piece)) sum.add(equipment.getEquipStrenAttrAdd(piece, level));
  if (const int stars = getLitStars(piece)) sum.add(equipment.getUpgradeStarInfo(piece, stars));
  sum.add(equipment.getCurEquipCultivateAttr(piece));

  const int type = piece.getType();
  // The hole decides which attribute a gem raises, and the gem's level by how much. Several holes
  // may raise the same attribute, since the sum adds up by type.
  for (int hole = 1; hole <= EquipmentQueries::HOLES; ++hole)
    if (const int level = getGemLevel(piece, hole))
      sum.add({{equipment.getHoleAttr(type, hole), equipment.getGemAttrAddByTHL(type, hole, level)}});
  return propCfgsReader::getPower(sum.list());
}

bool isSamePiece(const ItemData& piece, const ItemData& other) {
  // Without the test for an empty uid, two equal items that both lack one would count as the same
  // piece.
  return !piece.getUid().empty() && piece.getUid() == other.getUid() && piece.isSameItem(other);
}

bool isEquipDressing(const ItemData& piece) {
  return std::ranges::any_of(Cache::packCache().getWornItems(),
                             [&](const ItemData& worn) { return isSamePiece(piece, worn); });
}

// Both `type` and `itemType` have to agree. The result is a copy of the first match, or empty if
// nothing is worn there.
std::optional<ItemData> getEquipByType(const ItemData& piece) {
  // Necklaces and amulets have one `type` but a slot each.
  for (const ItemData& worn : Cache::packCache().getWornItems())
    if (worn.getType() == piece.getType() && worn.getItemInfo().itemType == piece.getItemInfo().itemType)
      return worn;
  return std::nullopt;
}

}  // namespace EquipmentUtil
