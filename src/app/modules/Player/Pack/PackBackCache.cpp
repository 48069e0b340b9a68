/*
 * Turns the stacks of the live bag into numbered slots and the slots into cells for a grid. Stacks
 * enter through putStacks and removeStack, and the base class reports each changed slot or
 * capacity back through two overrides, which patch the list of the current tab in place. A tab
 * without a filter shows slot n at position n, while a filtered tab needs positionBySlot_ to find
 * a slot's cell. Cells without an item are derived from three numbers: the capacity, the highest
 * cell whose countdown has ended, and the total.
 */
#include "app/modules/Player/Pack/PackBackCache.h"

#include <algorithm>

#include "app/common/StringUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCellData.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/managers/AlertManager.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "config/Consts.h"
#include "schema/remote/gamedef.h"

using enum EPackItemType;

namespace {

// A minimum rather than a limit: getTotalSize goes beyond it when the capacity does.
constexpr int TOTAL_CELLS = 200;
constexpr int OPEN_CELL_PRICE = 2;  // ingots
constexpr int DEFAULT_CD_TIME = 100;
constexpr std::size_t TAB_PAGE = 20;  // a filtered tab has a multiple of this many cells
constexpr int GIFT_BAG_CATEGORY = 4, GIFT_BAG_TYPE = 235;

// No filter means that the tab shows slots by number. Much of the code below branches on this, so
// a new tab needs a case here unless it shows the whole bag.
std::optional<ItemGroup> filterOf(EPackItemType tab) {
  switch (tab) {
    case EPackItemEquip:
      return ItemGroup::packEquipItem;
    case EPackItemRun:
      return ItemGroup::packRunItem;
    case EPackItemProps:
      return ItemGroup::packPropItem;
    case EPackItemMW:
      return ItemGroup::packMagicWeaponItem;
    default:
      return std::nullopt;
  }
}

PackBackCache::Cell newBagCell(CellItem item) {
  return newItemCellData({.itemData = std::move(item),
                          .exData = {.cellType = ItemCellType::PLAYER_BACK_PACK},
                          .focusType = FocusManager::CELL_2});
}

void askToOpenCells(int posType, int first, int last, int price) {
  const std::string text = first == last
                               ? langReader::getString(102035, last, price)          // open cell %s for %s?
                               : langReader::getString(102034, first, last, price);  // cells %s to %s for %s?
  // Only the number of cells is sent, not which ones; they count from the first unopened cell.
  // Cells 41 to 45 make an amount of 5.
  const EventType::PackOpenSlot request{.posType = posType, .amount = last - first + 1};
  AlertManager::showDefault({.contentText = text, .onYes = toolTipRequests().owned([request] {
                               EventDispatcher::dispatchEvent(EventType::PACK_OPEN_SLOT, request);
                             })});
}

}  // namespace

PackBackCache::PackBackCache() : PackBaseCache(PackPos::BAG) {}

// Following the live bag

void PackBackCache::putStacks(std::span<const BagRecord> records) {
  for (const BagRecord& record : records) {
    // A count of zero or less means that the stack is gone; if its guid is unknown, nothing
    // happens.
    if (record.count <= 0) {
      removeStack(record.guid);
      continue;
    }
    ItemData item = record.toItemData();
    const ItemData* old = getItemByUid(item.getUid());
    // A known stack stays where it is, so its cell doesn't jump when the count changes. In a full
    // bag of 40, firstEmptySlot gives 41 and the next line makes room for it.
    const int index = old ? *old->getPosIndex() : firstEmptySlot();
    setCapacity(index);
    // The capacity has an upper limit, so it may still be too small here. The stack is then left
    // out, as setSlot would throw for that index.
    if (index <= getCapacity()) setSlot(index, std::move(item));
  }
}

void PackBackCache::removeStack(std::int64_t guid) {
  if (const ItemData* item = getItemByUid(std::to_string(guid))) setSlot(*item->getPosIndex(), std::nullopt);
}

// Opening cells

int PackBackCache::getTotalSize() const { return std::max(TOTAL_CELLS, getCapacity()); }

// With 200 cells in all and cell 43 counting down, 157 are behind it. When the counting cell is
// past the last one, the result is 0.
int PackBackCache::getLockCellSize() const { return std::max(0, getTotalSize() - openingIndex()); }

int PackBackCache::getTotalCDTime() { return consts().cellTime > 0 ? consts().cellTime : DEFAULT_CD_TIME; }

// Cells that have waited long enough but aren't opened yet. With a capacity of 40 and maxNum_ of
// 42 these are 41 and 42, and openingIndex is 43.
int PackBackCache::canOpenCount() const { return std::max(0, maxNum_.value_or(0) - getCapacity()); }

void PackBackCache::updateOnlineInfo(int value, const std::string& valueStr) {
  // Text that isn't a number leaves the last known time and cell in place.
  if (const auto countingCell = StringUtil::toNumber(valueStr)) {
    leftTime_ = value;
    // The cell before the counting one is the last that has finished: "43" gives 42. The clamp
    // keeps the result between 0 and TOTAL_CELLS.
    maxNum_ = static_cast<int>(std::clamp<std::int64_t>(*countingCell, 1, TOTAL_CELLS + 1) - 1);
  }
  refreshTailCells();
}

// Cells

PackBackCache::Cell PackBackCache::newSlotCell(int index) const {
  const ItemData* item = getItemByIndex(index);
  return item ? newBagCell(*item) : newBagCell(ItemDataType::EMPTY);
}

// Makes the cell for a position without an item. From the front these are opened and empty, ready
// to open, counting down, and locked; the last two can be bought.
PackBackCache::Cell PackBackCache::newTailCell(int position) const {
  if (position <= getCapacity()) return newBagCell(ItemDataType::EMPTY);
  if (position < openingIndex()) {
    Cell cell = newBagCell(ItemDataType::LOCKED_CAN_OPEN);
    cell->onClick = [](ItemCellData&, ItemCell&) { return true; };
    return cell;
  }
  Cell cell = newBagCell(ItemDataType::LOCKED);
  if (position == openingIndex()) {
    cell->itemData = ItemDataType::LOCKED_OPENING;
    cell->coldTime = getTotalCDTime();
    cell->passColdTime = leftTime_;
  }
  // Only the counting cell and those behind it cost something. With 43 counting down, cell 45
  // costs (45 - 43 + 1) * 2 = 6, although the purchase also opens 41 and 42.
  const int price = (position - openingIndex() + 1) * OPEN_CELL_PRICE;  // cells that have waited are free
  // The range and price are fixed when the cell is made. Cells must therefore be made anew when
  // the capacity or maxNum_ changes, which refreshTailCells does for the current list.
  cell->onClick = [posType = getPosType(), first = getCapacity() + 1, position, price](ItemCellData&,
                                                                                       ItemCell&) {
    askToOpenCells(posType, first, position, price);
    return true;
  };
  return cell;
}

void PackBackCache::refreshTailCells() {
  if (!lists_.contains(currentTab_)) return;
  CellList& list = *lists_[currentTab_];
  // Cells with a real item are left alone; the others are replaced, because their kind depends on
  // numbers that may have changed.
  for (int position = 1; position <= list.count(); ++position)
    if (!list.at(position)->isTrueItemData()) list.update(newTailCell(position), position);
}

std::vector<PackBackCache::Cell> PackBackCache::toItemCellData() const {
  std::vector<Cell> cells;
  for (int index = 1; index <= getTotalSize(); ++index)
    cells.push_back(index <= getCapacity() ? newSlotCell(index) : newBagCell(ItemDataType::LOCKED));
  return cells;
}

std::shared_ptr<PackBackCache::CellList> PackBackCache::getItemCellData() {
  refreshTailCells();
  return std::make_shared<CellList>(toItemCellData());
}

// Needs a current tab with a filter, since it dereferences that filter. The cells are filled up
// with empty ones to full pages: no items give 20 cells, 20 give 20, and 21 give 40.
std::vector<PackBackCache::Cell> PackBackCache::filterCurrentTab() {
  Items items = getItemsOf(*filterOf(currentTab_));
  // Ordered by colour, then by code. The colour comes from a model made of the code alone, and the
  // stable sort keeps stacks of one code in slot order.
  if (currentTab_ == EPackItemMW)
    std::ranges::stable_sort(items, {}, [](const ItemData& item) {
      return std::pair(ItemData(item.getItemCode()).getColor(), item.getItemCode());
    });
  std::vector<Cell> cells;
  for (ItemData& item : items) {
    // Remembers where the slot's cell will be, counted from 1: if the item of slot 37 comes third,
    // slot 37 maps to 3. This must be read before the item is moved away in the next line.
    positionBySlot_[*item.getPosIndex()] = static_cast<int>(cells.size()) + 1;
    cells.push_back(newBagCell(std::move(item)));
  }
  while (cells.empty() || cells.size() % TAB_PAGE != 0) cells.push_back(newBagCell(ItemDataType::EMPTY));
  return cells;
}

std::shared_ptr<PackBackCache::CellList> PackBackCache::getTileListData(EPackItemType tab) {
  // Set before the list is filled, because filterCurrentTab and refreshTailCells read it.
  currentTab_ = tab;
  // The positions belong to the tab shown before and would send changes of slots to the wrong
  // cells.
  positionBySlot_.clear();
  std::shared_ptr<CellList>& list = lists_[tab];
  if (!list) list = std::make_shared<CellList>();
  list->setData(filterOf(tab) ? filterCurrentTab() : toItemCellData());
  // toItemCellData marks everything past the capacity as plainly locked; this puts in the cells
  // that can be opened, count down or be bought.
  refreshTailCells();
  return list;
}

// Without a filter even an empty slot belongs to the tab; with one, an empty slot never does.
bool PackBackCache::isInCurrentTab(int index) const {
  const auto filter = filterOf(currentTab_);
  const ItemData* item = getItemByIndex(index);
  return !filter || (item && ItemsUtil::is(*item, *filter));
}

void PackBackCache::updatePackEx(int posIndex) {
  if (posIndex >= 1 && posIndex <= getCapacity() && isInCurrentTab(posIndex)) onSlotChanged(posIndex);
}

// Runs after the slot has its new content. In a filtered tab, an item that left or no longer
// matches becomes an empty cell, so the positions of the others stay right. A slot without a
// position there is ignored until getTileListData fills the list again.
void PackBackCache::onSlotChanged(int index) {
  if (!lists_.contains(currentTab_)) return;
  CellList& list = *lists_[currentTab_];
  if (!filterOf(currentTab_))
    list.update(newSlotCell(index), index);
  else if (positionBySlot_.contains(index))
    list.update(isInCurrentTab(index) ? newSlotCell(index) : newBagCell(ItemDataType::EMPTY),
                positionBySlot_[index]);
}

void PackBackCache::onCapacityChanged() {
  if (!lists_.contains(currentTab_)) return;
  CellList& list = *lists_[currentTab_];
  // The unfiltered list already has a cell for each of the 200, so cells are added only once the
  // capacity passes that. Below it, the refresh that follows is enough to turn locked cells into
  // empty ones.
  while (!filterOf(currentTab_) && list.count() < getTotalSize())
    list.insert(newBagCell(ItemDataType::EMPTY));
  refreshTailCells();
}

// Lists of items

PackBackCache::Items PackBackCache::getOneKeyItemData() const {
  const int level = Cache::playerCache().getLevel();
  return itemsWhere([&](const ItemData& item) {
    return ItemsUtil::is(item, ItemGroup::useOneKey) && item.isUseOneKey() && item.getUseLevel() <= level;
  });
}

std::shared_ptr<PackBackCache::CellList> PackBackCache::getOneKeyCellData() const {
  const auto use = [](ItemCellData& cell, ItemCell&) {
    // Read at the tap, so the request has the cell's item and amount of that moment. The
    // dereference relies on each of these cells being made with an item.
    const ItemData& item = *cell.getItemData();
    EventDispatcher::dispatchEvent(EventType::PACK_ITEM_USE,
                                   {.uid = item.getUid(), .amount = item.getItemAmount()});
    return true;
  };
  std::vector<Cell> cells;
  for (ItemData& item : getOneKeyItemData())
    cells.push_back(newItemCellData({.itemData = std::move(item), .onClick = use, .hideTip = true}));
  return std::make_shared<CellList>(std::move(cells));
}

std::vector<std::string> PackBackCache::getEquipUidListByColors(const std::set<int>& colors) const {
  std::vector<std::string> uids;
  for (const Slot& slot : getAllItems())
    if (slot && slot->getTipType() == ToolTipType::EQUIPMENT &&
        colors.contains(slot->getItemInfo().quality()))
      uids.push_back(slot->getUid());
  return uids;
}

bool PackBackCache::hasGiftBag() const { return getIsHaveItemByCT(GIFT_BAG_CATEGORY, GIFT_BAG_TYPE); }
