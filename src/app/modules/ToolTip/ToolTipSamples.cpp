/*
 * Makes items and cells to feed the tooltip samples. Both `item` overloads end in the one that
 * takes a code; the one for a group first searches the item table.
 */
#include "app/modules/ToolTip/ToolTipSamples.h"

#include "app/modules/Public/Cache/ServerTimeCache.h"

namespace ToolTipSamples {

int findItemCode(const std::function<bool(const ItemData&)>& fits) {
  // Tests each row as an item built from its id alone, in table order, and stops at the first
  // match.
  for (const ItemRow& row : srditemReader::all())
    if (fits(ItemData(row.id))) return row.id;
  throw pv::Error("no item fits this sample of a tooltip");
}

ItemData item(int itemCode, int amount, const std::string& jsStr) {
  return ItemData(Proto::Public::SPlayerItem{.uid = "0",
                                             .itemCode = itemCode,
                                             .itemAmount = amount,
                                             .jsStr = jsStr,
                                             .createDt = Cache::serverTimeCache().getServerTime()});
}

ItemData item(ItemGroup group, int amount, const std::string& jsStr) {
  return item(findItemCode([group](const ItemData& item) { return ItemsUtil::is(item, group); }), amount,
              jsStr);
}

std::shared_ptr<ItemCell> cell(const ItemData& item, const ItemCellContext& context) {
  return newItemCell({.data = newItemCellData({.itemData = item, .exData = context})});
}

}  // namespace ToolTipSamples
