/*
 * Adds a heading, a grid of candidate pieces and a state line to a tooltip. The grid and the line
 * each follow `PACK_INFO` on their own and ask the slot's functions again on every such event. The
 * cells are made once, and later events only change their data.
 */
#include "app/modules/ToolTip/Equipment/ReplaceList.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/modules/Player/Pack/PackEvents.h"

using langReader::getString;

namespace {

pv::Node::Ptr newEquipList(const ReplaceSlot& slot) {
  constexpr int columns = 4, firstTag = 1001;  // the guide finds the first row by its tags
  auto grid = PVUI::newMultiHBox({.col = columns, .yGap = 8});
  std::vector<std::shared_ptr<ItemCell>> cells;
  for (int i = 0; i < 2 * columns; ++i) {
    cells.push_back(newItemCell());
    grid->addChild(cells.back());
    if (i < columns) cells.back()->setTag(firstTag + i);
  }
  // Without a slot nothing is followed, so the empty grid stays and the tooltip is not closed for
  // lack of pieces.
  if (!slot.getReplaceEquipItem) return grid;

  // The callback outlives this function, so it holds its own copies of the cell pointers and the
  // slot.
  OnStage::follow(*grid, EventType::PACK_INFO, [cells, slot] {
    const auto pieces = slot.getReplaceEquipItem();
    if (pieces.empty()) return ToolTipManager::hide();
    // Every cell is set each time, so that pieces from an earlier event disappear: with 3 pieces,
    // cells 0 to 2 show them and 3 to 7 are emptied. Pieces after the eighth are not shown.
    for (std::size_t i = 0; i < cells.size(); ++i)
      cells[i]->setData(newItemCellData(
          {.itemData = i < pieces.size() ? CellItem(pieces[i]) : CellItem(), .hideTip = true}));
  });
  return grid;
}

pv::Node::Ptr newStateLabel(const ReplaceSlot& slot) {
  constexpr int canDressText = 114012, cannotDressText = 114010;
  auto label = PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER,
                               .text = getString(canDressText),
                               .style = tipStyle("text_normal3")});
  // Only a reference to the label is captured, so the callback must not run once the label is
  // gone. That is why it is registered on the label itself.
  OnStage::follow(*label, EventType::PACK_INFO, [&state = *label, slot] {
    // An unset `canDress` counts as "cannot dress".
    state.setText(getString(slot.canDress && slot.canDress() ? canDressText : cannotDressText));
  });
  return label;
}

}  // namespace

void addReplaceList(ToolTipProvider& tip, const ReplaceSlot& slot) {
  tip.content.label({.text = getString(114011),  // pieces for this slot
                     .style = pv::TextStyle{.halign = pv::HAlign::Center}.over(tipStyle("text_title1", 24))},
                    CENTERED);
  tip.content.add([slot] { return newEquipList(slot); }, {.align = pv::HAlign::Center, .top = 5, .bottom = 8})
      .key = "equipList";
  tip.content.add([slot] { return newStateLabel(slot); }, CENTERED);
}
