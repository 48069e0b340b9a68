// What the tooltips of items share.
#pragma once

#include "app/gamebase/item/ItemCell.h"
#include "app/modules/ToolTip/ToolTipBase.h"

/// The input of a kind that explains an item. Callers give an item cell, an `ItemCellData::Ptr`, an
/// `ItemData` or this struct itself.
struct ItemSource {
  ItemData item;
  ItemCellData::Ptr cellData;  // never null: a bare item gets a new one
  bool isCell = false;
  std::vector<ItemCellButton> exBtn = {};  // the cell's own buttons

  const ItemRow& info() const { return item.getItemInfo(); }
  bool is(ItemGroup group) const { return ItemsUtil::is(item, group); }
  bool isIn(ItemCellType cellType) const { return cellData->exData.cellType == cellType; }
};

namespace ToolTipComs {

/// Null when the source is no item cell.
std::shared_ptr<ItemCell> asItemCell(const std::any& source);
/// Nothing when the source holds no item.
std::optional<ItemSource> getData(const std::any& source);

/// The cell's own buttons.
void getExBtnParams(const ItemSource& source, ToolTipProvider& tip);
/// Where the item can be had: a text, or buttons that lead there.
void getSrcParams(const ItemSource& source, ToolTipProvider& tip);
/// A power line. A title item shows the power of its title instead of `value`.
void getPowerParams(const ItemSource& source, ToolTipProvider& tip, std::int64_t value = 0);
/// Attributes in two columns, in their usual order.
void get2ColAtrParams(ToolTipProvider& tip, const std::vector<AttrValue>& attributes);

/// One attribute as a line of the content.
void addAttrLine(ToolTipProvider& tip, AttrValue attribute, const std::string& keyTail,
                 const EntryLayout& layout = {});
/// The heading of a block of the content.
void addHeading(ToolTipProvider& tip, const std::string& text, EntryLayout layout = {});

/// Whether the player's level opens that row of `tables/features.json`.
bool hasReached(std::string_view feature);
/// A cell that shows the item without its amount, and takes no taps.
std::shared_ptr<ItemCell> newStillCell(const ItemData& item);

}  // namespace ToolTipComs

template <>
inline std::optional<ItemSource> readToolTipInput(const std::any& source) {
  return ToolTipComs::getData(source);
}
