/*
 * Builds an item model from a stack's guid, item id and count.
 */
#include "app/modules/Player/Pack/BagRecord.h"

#include "app/gamebase/item/ItemData.h"

ItemData BagRecord::toItemData() const {
  return ItemData(
      Proto::Public::SPlayerItem{.uid = std::to_string(guid), .itemCode = wItemId, .itemAmount = count});
}
