// What the extras of a piece of equipment say, and which pieces the player wears.
#pragma once

#include "app/gamebase/item/ItemData.h"

namespace EquipmentUtil {

/// The key of the extras that lists the item codes of the runes, by hole.
inline constexpr const char* JSON_KEY_EQUIP_RUNE_EMBED_INFO_ARRAY = "e_rune";

// These read the extras. What is absent or negative is 0, and holes count from 1.
int getLevelOf(const ItemData& piece, std::string_view key);
inline int getStrengthen(const ItemData& piece) { return getLevelOf(piece, "strengthen"); }
inline int getLitStars(const ItemData& piece) { return getLevelOf(piece, "e_s"); }
int getGemLevel(const ItemData& piece, int hole);
/// Null for an empty hole and for a code that is no rune.
const ItemRow* getRune(const ItemData& piece, int hole);

/// "柴刀 +3"
std::string getEquipNameWithStrength(const ItemData& piece);
/// The fighting power of a piece with strengthening, stars, cultivation and gems. Runes don't count.
std::int64_t getFightingVal(const ItemData& piece);

/// Whether both are the one piece, not only of the same kind.
bool isSamePiece(const ItemData& piece, const ItemData& other);
bool isEquipDressing(const ItemData& piece);
/// The piece that the player wears where this one would go.
std::optional<ItemData> getEquipByType(const ItemData& piece);

}  // namespace EquipmentUtil
