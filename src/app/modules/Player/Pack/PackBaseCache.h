#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "app/gamebase/item/ItemData.h"

enum class ItemGroup;
namespace Proto::Game {
struct SPlayerItemUpdate;
}

/// A row of slots, counted from 1, each empty or holding an item. Look-ups by code and by category and type
/// are cached. Pointers to items last until the next change; lists are copies.
class PackBaseCache {
 public:
  static constexpr int MAX_CAPACITY = 5000;

  using Slot = std::optional<ItemData>;
  using Items = std::vector<ItemData>;

  explicit PackBaseCache(int posType) : posType_(posType) {}
  virtual ~PackBaseCache() = default;

  int getPosType() const { return posType_; }  // `EPlayerItemPosType`
  int getCapacity() const { return static_cast<int>(slots_.size()); }
  /// Adds empty slots. The capacity never shrinks.
  void setCapacity(int capacity);
  bool isFull() const { return firstEmptySlot() > getCapacity(); }

  struct UpdateResult {
    bool success = false;  // false for an update of another bag
    Slot item = {};        // what the slot holds, or held before it was emptied; none for an unknown slot
  };
  /// Fills a slot, or empties it if the amount is not positive.
  UpdateResult updatePack(const Proto::Game::SPlayerItemUpdate& update);

  const std::vector<Slot>& getAllItems() const { return slots_; }
  /// Null for an empty or unknown slot.
  const ItemData* getItemByIndex(int index) const;
  /// Null if there is none. Its slot is `getPosIndex()`.
  const ItemData* getItemByUid(const std::string& uid) const;

  // Items in slot order
  Items getItem() const;
  Items getUnbindItem() const;
  /// `getItemsOf(ItemGroup::mountEquipItem)`
  Items getItemsOf(ItemGroup group) const;
  Items getItemsByCT(int category, int type) const;
  bool getIsHaveItemByCT(int category, int type) const { return !slotsOfType(category, type).empty(); }
  /// The items that can be used at that level, by default the player's.
  Items getItemsByCTL(int category, int type, std::optional<int> level = {}) const;

  // The bound and the unbound code of an item count as one, unless `isBind` picks one of them. Unknown codes
  // find nothing.
  static int getBindCode(const ItemRow& itemInfo, bool isBind);
  /// The unbound items come first.
  Items getItemsByCode(int itemCode, std::optional<bool> isBind = {}) const;
  std::int64_t getItemAmountByCode(int itemCode, std::optional<bool> isBind = {}) const;
  struct Gathered {
    bool isEnough = false;
    std::vector<std::string> uids;
    std::int64_t missing = 0;
  };
  /// Gathers stacks in slot order until they hold `amount`; at least one, if there is one.
  Gathered getItemUidsByCode(int itemCode, std::int64_t amount, std::optional<bool> isBind = {}) const;

 protected:
  PackBaseCache(PackBaseCache&&) = default;
  PackBaseCache& operator=(PackBaseCache&&) = default;

  /// The one place where a slot changes. `index` must be within the capacity.
  void setSlot(int index, Slot item);
  void emptyAllSlots();
  /// The capacity + 1 if there is none.
  int firstEmptySlot() const;
  Items itemsWhere(const std::function<bool(const ItemData&)>& accepts) const;

  virtual void onSlotChanged(int /*index*/) {}
  virtual void onCapacityChanged() {}

 private:
  struct Stacks {
    std::vector<int> slots;
    std::int64_t amount = 0;
  };
  const Stacks& stacksOfCode(int itemCode) const;
  const std::vector<int>& slotsOfType(int category, int type) const;
  std::vector<int> slotsWhere(const std::function<bool(const ItemData&)>& accepts) const;
  Items itemsIn(const std::vector<int>& slots) const;
  void dropCachesOf(const ItemData& item);

  int posType_;
  std::vector<Slot> slots_;
  std::unordered_map<std::string, int> slotByUid_;
  mutable int filledBelow_ = 1;  // no slot before this one is empty
  mutable std::map<int, Stacks> byCode_;
  mutable std::map<std::pair<int, int>, std::vector<int>> byType_;
};
