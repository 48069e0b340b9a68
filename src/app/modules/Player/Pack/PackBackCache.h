#pragma once

#include <memory>
#include <set>
#include <span>

#include "app/gamebase/pvui/basic/TileListData.h"
#include "app/modules/Player/Pack/BagRecord.h"
#include "app/modules/Player/Pack/PackBaseCache.h"

struct ItemCellData;

/// The tabs of the slot bag.
enum class EPackItemType { EPackItemAll = 1, EPackItemEquip, EPackItemRun, EPackItemProps, EPackItemMW };

/// The main bag by slots. It holds the same stacks as the live bag (`PackRoleCache`), as item models, and
/// makes the cells of a grid: tabs, locked cells that can be bought, and the items that one tap can use.
class PackBackCache : public PackBaseCache {
 public:
  using Cell = std::shared_ptr<ItemCellData>;
  using CellList = PVUI::TileListData<Cell>;

  PackBackCache();

  // Following the live bag
  /// A stack keeps the slot of its guid, else takes the first empty one; the capacity grows as needed.
  void putStacks(std::span<const BagRecord> records);
  void removeStack(std::int64_t guid);
  using PackBaseCache::emptyAllSlots;

  // Opening cells
  /// Cells in all, opened or not.
  int getTotalSize() const;
  /// The cells behind the one that counts down.
  int getLockCellSize() const;
  /// The length of the next cell's countdown, in seconds.
  static int getTotalCDTime();
  /// `value` is the countdown's time, `valueStr` the number of the cell that counts down.
  void updateOnlineInfo(int value, const std::string& valueStr);

  // Cells
  EPackItemType getBagIndex() const { return bagIndex_; }
  void setBagIndex(EPackItemType tab) { bagIndex_ = tab; }
  /// Fills the tab's list anew. The list last asked for follows the changes of its slots.
  std::shared_ptr<CellList> getTileListData(EPackItemType tab);
  /// Shows a slot anew in that list, if its item belongs there.
  void updatePackEx(int posIndex);
  /// A cell for each slot, then locked ones.
  std::vector<Cell> toItemCellData() const;
  /// A new list of `toItemCellData`, which follows no changes.
  std::shared_ptr<CellList> getItemCellData();

  // Lists of items
  /// The items that "use all" takes.
  Items getOneKeyItemData() const;
  /// A tap on one of these cells uses its stack.
  std::shared_ptr<CellList> getOneKeyCellData() const;
  /// `colors` are qualities, 1 to 7.
  std::vector<std::string> getEquipUidListByColors(const std::set<int>& colors) const;
  bool hasGiftBag() const;

 private:
  void onSlotChanged(int index) override;
  void onCapacityChanged() override;

  int canOpenCount() const;
  int openingIndex() const { return getCapacity() + canOpenCount() + 1; }
  bool isInCurrentTab(int index) const;
  std::vector<Cell> filterCurrentTab();
  Cell newSlotCell(int index) const;
  Cell newTailCell(int position) const;
  void refreshTailCells();

  int leftTime_ = 0;
  std::optional<int> maxNum_;  // the highest cell whose countdown has ended
  EPackItemType bagIndex_ = EPackItemType::EPackItemAll;
  EPackItemType currentTab_ = EPackItemType::EPackItemAll;
  std::map<EPackItemType, std::shared_ptr<CellList>> lists_;
  std::map<int, int> positionBySlot_;  // in the current tab, if it has a filter
};
