#pragma once

#include "app/modules/Player/Pack/PackBackCache.h"
#include "app/modules/Player/Pack/PackRoleCache.h"

/// The player's two views of one bag. `PACK_INFO` is raised after a change.
struct PackCache {
  /// The live bag with its records, and the worn pieces.
  PackRoleCache rolePackCache;
  /// The same stacks as item models in slots; it counts bound and unbound items together.
  PackBackCache backPackCache;

  /// How many the bag holds, bound and unbound together.
  std::int64_t getBagAmount(int itemCode) const { return backPackCache.getItemAmountByCode(itemCode); }
  std::vector<ItemData> getWornItems() const { return rolePackCache.getItem(); }
  /// Null for an `EPlayerItemPosType` other than those two.
  PackBaseCache* getPackCacheByPosType(int posType);
  /// Raises a notice on the HUD if the item is an upgrade drug with a time limit.
  static void judgeItemCode(int itemCode);
};

namespace Cache {
PackCache& packCache();
}
