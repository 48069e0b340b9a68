/*
 * Keeps the stacks of a bag in slots numbered from 1 and finds them by slot, uid, code, or
 * category and type. Slot contents change through setSlot, which keeps the uid index, the look-up
 * caches and the mark for the first empty slot in step before it tells the subclass. The caches
 * are filled at the first look-up and hold slot numbers, not items. Lists of items are copies,
 * while single look-ups return pointers into the slots, which a later change can make invalid.
 */
#include "app/modules/Player/Pack/PackBaseCache.h"

#include <algorithm>

#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/core/Limits.h"
#include "engine/core/Log.h"
#include "schema/remote/gamemsg.h"

namespace {

/// The codes that a look-up covers, the unbound one first.
std::vector<int> codesOf(int itemCode, std::optional<bool> isBind) {
  const ItemRow* row = ItemConfig::getInfoByCode(itemCode);
  // An unknown code gives an empty list, so the look-ups built on it find nothing.
  if (!row) return {};
  std::vector<int> codes;
  if (isBind != true) codes.push_back(PackBaseCache::getBindCode(*row, false));
  // The bound code may be the id of another item.
  const int boundCode = PackBaseCache::getBindCode(*row, true);
  // Without a wish both codes are covered; true leaves only the bound one and false only the
  // unbound one.
  if (isBind != false && !srditemReader::all().find(boundCode)) codes.push_back(boundCode);
  return codes;
}

}  // namespace

// Changes

void PackBaseCache::setCapacity(int capacity) {
  if (capacity > MAX_CAPACITY) {
    pv::Limit::logCut(static_cast<std::size_t>(capacity), MAX_CAPACITY, "slots of a bag");
    capacity = MAX_CAPACITY;
  }
  // The bag only grows. A smaller capacity is ignored, so no slot in use is cut off and no stored
  // index goes stale.
  if (capacity <= getCapacity()) return;
  slots_.resize(static_cast<std::size_t>(capacity));
  onCapacityChanged();
}

// Applies one update to its slot. The result carries the new item, or the one that was there if
// the slot is emptied.
PackBaseCache::UpdateResult PackBaseCache::updatePack(const Proto::Game::SPlayerItemUpdate& update) {
  if (update.fromPosType != posType_) return {};
  const int index = update.posIndex;
  if (index < 1 || index > getCapacity()) {
    pv::Log::line("ignored an update of the unknown bag slot " + std::to_string(index));
    // An unknown slot still counts as success, because the update was meant for this bag; it just
    // changes nothing.
    return {.success = true};
  }
  // A reference, so after setSlot it shows the new item. That is why the old item is copied into
  // the result before the slot is emptied.
  const Slot& slot = slots_[static_cast<std::size_t>(index - 1)];
  if (update.playerItem.itemAmount <= 0) {
    UpdateResult result{.success = true, .item = slot};
    setSlot(index, std::nullopt);
    return result;
  }
  setSlot(index, ItemData(update.playerItem));
  return {.success = true, .item = slot};
}

void PackBaseCache::setSlot(int index, Slot item) {
  // An index outside the capacity makes at() throw, 0 included, so callers check the range first.
  Slot& slot = slots_.at(static_cast<std::size_t>(index - 1));
  if (slot) {
    // The caches of both the old and the new item are dropped, since slot lists and amounts change
    // for each.
    dropCachesOf(*slot);
    // An item that is moved may fill its new slot before it leaves the old one.
    const auto known = slotByUid_.find(slot->getUid());
    // If an item moves from slot 3 to 7 and 7 is filled first, its uid already points to 7 when 3
    // is emptied. Erasing it then would lose the item.
    if (known != slotByUid_.end() && known->second == index) slotByUid_.erase(known);
  }
  slot = std::move(item);
  if (slot) {
    // The item must know its own slot, because slotsWhere reads the number from the item.
    slot->setPosIndex(index);
    dropCachesOf(*slot);
    slotByUid_[slot->getUid()] = index;
  } else {
    // firstEmptySlot searches upwards from this mark, so a slot emptied below it has to pull it
    // back or it would be passed over.
    filledBelow_ = std::min(filledBelow_, index);
  }
  // Comes last, so an override sees the new content and up-to-date look-ups.
  onSlotChanged(index);
}

void PackBaseCache::emptyAllSlots() {
  // Goes through setSlot for each filled slot, so the indexes and the subclass follow. The
  // capacity stays as it is.
  for (int index = 1; index <= getCapacity(); ++index)
    if (getItemByIndex(index)) setSlot(index, std::nullopt);
}

void PackBaseCache::dropCachesOf(const ItemData& item) {
  byCode_.erase(item.getItemCode());
  byType_.erase({item.getCategory(), item.getType()});
}

// Single slots

int PackBaseCache::firstEmptySlot() const {
  while (getItemByIndex(filledBelow_)) ++filledBelow_;
  // The mark stays at the slot found, so the next search needn't start over. In a full bag this is
  // one past the capacity, where getItemByIndex gives null and ends the loop.
  return filledBelow_;
}

const ItemData* PackBaseCache::getItemByIndex(int index) const {
  if (index < 1 || index > getCapacity()) return nullptr;
  const Slot& slot = slots_[static_cast<std::size_t>(index - 1)];
  return slot ? &*slot : nullptr;
}

const ItemData* PackBaseCache::getItemByUid(const std::string& uid) const {
  const auto found = slotByUid_.find(uid);
  return found == slotByUid_.end() ? nullptr : getItemByIndex(found->second);
}

// Lists

std::vector<int> PackBaseCache::slotsWhere(const std::function<bool(const ItemData&)>& accepts) const {
  std::vector<int> found;
  for (const Slot& slot : slots_)
    if (slot && accepts(*slot)) found.push_back(*slot->getPosIndex());
  return found;
}

PackBaseCache::Items PackBaseCache::itemsIn(const std::vector<int>& slots) const {
  Items items;
  items.reserve(slots.size());
  // Each index must be of a filled slot. Cached lists keep to this because setSlot drops them when
  // one of their items changes.
  for (const int index : slots) items.push_back(*getItemByIndex(index));
  return items;
}

PackBaseCache::Items PackBaseCache::itemsWhere(const std::function<bool(const ItemData&)>& accepts) const {
  return itemsIn(slotsWhere(accepts));
}

PackBaseCache::Items PackBaseCache::getItem() const {
  return itemsWhere([](const ItemData&) { return true; });
}

PackBaseCache::Items PackBaseCache::getUnbindItem() const {
  return itemsWhere([](const ItemData& item) { return !item.isBind(); });
}

PackBaseCache::Items PackBaseCache::getItemsOf(ItemGroup group) const {
  return itemsWhere([&](const ItemData& item) { return ItemsUtil::is(item, group); });
}

// By category and type

const std::vector<int>& PackBaseCache::slotsOfType(int category, int type) const {
  // An empty result is cached as well, so asking again for a missing type costs no scan. The
  // reference returned holds until setSlot touches an item of this category and type.
  const auto [entry, isNew] = byType_.try_emplace({category, type});
  if (isNew)
    entry->second = slotsWhere(
        [&](const ItemData& item) { return item.getCategory() == category && item.getType() == type; });
  return entry->second;
}

PackBaseCache::Items PackBaseCache::getItemsByCT(int category, int type) const {
  return itemsIn(slotsOfType(category, type));
}

PackBaseCache::Items PackBaseCache::getItemsByCTL(int category, int type, std::optional<int> level) const {
  // Without a level the player's own is used; items whose use level equals it stay in the list.
  const int highest = level.value_or(Cache::playerCache().getLevel());
  Items items = getItemsByCT(category, type);
  std::erase_if(items, [&](const ItemData& item) { return item.getUseLevel() > highest; });
  return items;
}

// By code

int PackBaseCache::getBindCode(const ItemRow& itemInfo, bool isBind) {
  return isBind ? itemInfo.id + ItemRow::BOUND_OFFSET : itemInfo.id;
}

// Finds the slots of exactly this code and adds up their amounts, once, until an item of that code
// changes. Bound and unbound items have different codes and so separate entries.
const PackBaseCache::Stacks& PackBaseCache::stacksOfCode(int itemCode) const {
  const auto [entry, isNew] = byCode_.try_emplace(itemCode);
  Stacks& stacks = entry->second;
  if (!isNew) return stacks;
  stacks.slots = slotsWhere([&](const ItemData& item) { return item.getItemCode() == itemCode; });
  for (const int index : stacks.slots) stacks.amount += getItemByIndex(index)->getItemAmount();
  return stacks;
}

PackBaseCache::Items PackBaseCache::getItemsByCode(int itemCode, std::optional<bool> isBind) const {
  Items items;
  // Grouped by code, so all unbound stacks come before the bound ones, whatever their slots are.
  for (const int code : codesOf(itemCode, isBind))
    for (const int index : stacksOfCode(code).slots) items.push_back(*getItemByIndex(index));
  return items;
}

std::int64_t PackBaseCache::getItemAmountByCode(int itemCode, std::optional<bool> isBind) const {
  std::int64_t amount = 0;
  for (const int code : codesOf(itemCode, isBind)) amount += stacksOfCode(code).amount;
  return amount;
}

PackBaseCache::Gathered PackBaseCache::getItemUidsByCode(int itemCode, std::int64_t amount,
                                                         std::optional<bool> isBind) const {
  const std::vector<int> codes = codesOf(itemCode, isBind);
  if (codes.empty()) return {.missing = amount};
  Gathered gathered{.missing = amount};
  // Unlike getItemsByCode, this walks the slots in order and takes bound and unbound stacks as
  // they come.
  for (const Slot& slot : slots_) {
    if (!slot || std::ranges::count(codes, slot->getItemCode()) == 0) continue;
    gathered.uids.push_back(slot->getUid());
    gathered.missing -= slot->getItemAmount();
    // The last stack may hold more than is needed: for 10 from stacks of 4, 3 and 5, missing goes
    // 6, 3, -2, and all three uids are returned.
    if (gathered.missing <= 0) break;
  }
  gathered.isEnough = gathered.missing <= 0;
  // A surplus isn't reported as a negative number. With only the stacks of 4 and 3, missing would
  // stay 3 and isEnough false.
  if (gathered.isEnough) gathered.missing = 0;
  return gathered;
}
