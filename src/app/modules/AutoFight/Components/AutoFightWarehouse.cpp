#include "app/modules/AutoFight/Components/AutoFightWarehouse.h"

#include <array>

#include "app/common/StringUtil.h"
#include "app/gamebase/item/ItemCell.h"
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
  return index < cells.size() ? cells[index] : 0;
}

/// The level of equipment, else the count. Here an amulet shows its count.
std::string captionOf(const Stack& stack) {
  const ItemRow* row = srditemReader::getItemConfig(stack.baseData.wItemId);
  const bool showsLevel = row && row->itemType < Define::number(Define::ETIMETYPE::itProtect);
  return showsLevel ? "LV." + std::to_string(row->level) : std::to_string(stack.baseData.count);
}

void fillCell(const Layout& cell, const Stack* stack) {
  if (!stack) return;
  // TODO(role): a tap opens `PVUI::equipBtnClick` where the level shows, else `PVUI::itemUseView`, without
  // `isHave`.
  const auto item = newItemCellData({.itemData = *stack, .isDisplayUseBtn = false});
  const auto itemCell = newItemCell({.size = 110, .data = item, .isHideAmount = true});
  itemCell->showItemColorNode(ResDefine::getItemImgFrame(stack->baseData.color));
  cell.setChild("itemNode", itemCell);
  cell.setText("itemText", captionOf(*stack));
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
  const std::size_t shown = std::min(stacks.size(), CELLS);
  std::array<const Stack*, CELLS> cells{};
  for (std::size_t i = 0; i < shown; ++i) cells[i] = &stacks[i];
  ui.setRows("scollow_bg", cells, GRID, fillCell);
  ui.setText("depot_num_text", formatText("（%d/%d）", shown, capacity()));
  ui.setVisible("depot_remind_text", shown == CELLS);
}
