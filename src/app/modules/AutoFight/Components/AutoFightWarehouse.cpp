/*
 * Draws the temporary bag as a fixed grid of 16 cells, filled from the front in the cache's order.
 * The window keeps no stacks of its own: opening and each update read the cache again. Gathering
 * only raises an event for the temporary bag and closes the window; the bag itself changes when
 * the cache is told.
 */
#include "app/modules/AutoFight/Components/AutoFightWarehouse.h"

#include <array>

#include "app/common/StringUtil.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "config/Consts.h"
#include "config/Items.h"

using Define::EBagType;
using Stack = AutoFightCache::Stack;

namespace {

constexpr std::size_t CELLS = 16;
constexpr RowOptions GRID{
    .layout = ResDefine::HANG_ITEM_LAYOUT_PATH, .height = 124, .columns = 4, .width = 124};

int capacity() {
  const std::vector<int>& cells = consts().minGridCnt;
  const auto index = static_cast<std::size_t>(EBagType::ipTemp);
  // The table is indexed by bag type. One too short to have this bag gives 0 instead of a read
  // past its end.
  return index < cells.size() ? cells[index] : 0;
}

/// Empty without a guid.
struct Cell {
  Stack stack = {};
  // The guid alone decides, so a stack whose count has changed is still the same entry, and all
  // empty cells equal one another.
  friend bool isSameEntry(const Cell& a, const Cell& b) {
    return a.stack.baseData.guid == b.stack.baseData.guid;
  }
};

/// The row of a piece of equipment, else null. In this window an amulet is none.
const ItemRow* findPiece(const Stack& stack) {
  const ItemRow* row = srditemReader::getItemConfig(stack.baseData.wItemId);
  // The comparison is strict, where the drop preview of the cache includes the bound. An item
  // without a row is no piece here.
  return row && row->itemType < Define::number(Define::ETIMETYPE::itProtect) ? row : nullptr;
}

void showDetails(const Stack& stack) {
  const int itemId = static_cast<int>(stack.baseData.wItemId);
  // Whatever is not worn opens the view for using it, with the count of the whole stack.
  if (!findPiece(stack)) return PVUI::itemUseView({.wItemId = itemId, .count = stack.baseData.count});
  PVUI::equipBtnClick({.wItemId = itemId, .guid = stack.baseData.guid, .inlayCanCount = stack.inlayCanCount},
                      PVUI::EquipMode::wear);
}

void fillCell(const Layout& ui, const Cell& cell) {
  const Stack& stack = cell.stack;
  // An empty cell keeps its bare layout, which still fills its place in the grid.
  if (stack.baseData.guid == 0) return;
  // The stack is copied, since the cells are local to `updateView` and gone by the time of a tap.
  const auto onClick = [stack](ItemCell&) {
    showDetails(stack);
    return true;  // no tooltip
  };
  // The amount is hidden on the cell because the text below carries it: the level for a piece of
  // equipment, the count for the rest.
  const auto itemCell = newItemCell({.size = 110, .item = stack, .isHideAmount = true, .onClick = onClick});
  itemCell->showItemColorNode(ResDefine::getItemImgFrame(stack.baseData.color));
  ui.setChild("itemNode", itemCell);
  const ItemRow* piece = findPiece(stack);
  ui.setText("itemText", piece ? "LV." + std::to_string(piece->level) : std::to_string(stack.baseData.count));
}

}  // namespace

AutoFightWarehouse::AutoFightWarehouse() : Screen(ResDefine::HANG_LAYOUT_PATH_OFFDEPOT) {}

void AutoFightWarehouse::setUp(const std::any&) {
  ui.onTap("close_btn", [this] { closeView(); });
  ui.onTap("btn_gather", [this] {
    EventDispatcher::dispatchEvent(EventType::TIME_BAG, {EBagType::ipTemp});
    closeView();
  });
  updateView({});
}

void AutoFightWarehouse::updateView(const std::any&) {
  const std::vector<Stack>& stacks = Cache::autoFightCache().getAllTimeItems();
  // With 20 stacks the first 16 are drawn, the text counts 16 and the reminder shows. With 5 the
  // other 11 cells stay empty.
  const std::size_t shown = std::min(stacks.size(), CELLS);
  std::array<Cell, CELLS> cells;
  for (std::size_t i = 0; i < shown; ++i) cells[i].stack = stacks[i];
  ui.setRows("scollow_bg", cells, GRID, fillCell);
  ui.setText("depot_num_text", formatText("（%d/%d）", shown, capacity()));
  ui.setVisible("depot_remind_text", shown == CELLS);
}
