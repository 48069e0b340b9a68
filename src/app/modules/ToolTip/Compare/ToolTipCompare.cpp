/*
 * Fills a tooltip with the worn piece, if there is one, beside the offered piece.
 */
#include "app/modules/ToolTip/Compare/ToolTipCompare.h"

void ToolTipCompare::fill(const ItemSource& source, ToolTipProvider& tip) {
  const auto kind = source.is(ItemGroup::fashionEquip) ? ToolTipType::ToolTipFashionEquip : ToolTipType::ITEM;
  // The member keeps its previous value for the plain item kind.
  if (kind != ToolTipType::ITEM) compareItemTipType_ = kind;

  // The backing of the buttons reaches beyond its tooltip, and the panel would clip it.
  constexpr EntryLayout backingOverhang{.right = 9, .bottom = 40};
  const auto offered = newItemCellData({.itemData = source.item, .exData = source.cellData->exData});
  // The worn piece is looked up now and copied, so the row can be built after this call has ended.
  tip.content.add(
      [kind, offered, worn = getCurEquip(source.item)] {
        auto row = pv::make<CompareRow>(6);
        if (worn) row->addTip(kind, toToolTipDataOf(kind, *worn), true);
        row->addTip(kind, toToolTipDataOf(kind, offered));
        return row;
      },
      backingOverhang);
}
