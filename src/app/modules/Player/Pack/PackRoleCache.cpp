/*
 * Turns the stacks that the server sends into sorted bag records and keeps them beside the outfits
 * of all characters. A stack passes through `toRecord` and `store`, then `sortRecords`, and then
 * goes to the slot bag, which mirrors the records. Worn pieces are copies held apart from the bag,
 * and `fillDressSlots` rebuilds the player's own slots from them. Dressing copies the record out
 * of the bag, so `setEquipDataByGuid` has to run before `DeleteItemDataByGuid`. Gems and washed
 * attributes lie in `details_` by guid and outlive the record.
 */
#include "app/modules/Player/Pack/PackRoleCache.h"

#include <algorithm>

#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "config/Consts.h"
#include "engine/core/Log.h"
#include "schema/remote/gamedef.h"

using enum Define::ETIMETYPE;
using Proto::Public::EDressPos;
using Protos::CommEquipData;

namespace {

PackBackCache& slotBag() { return Cache::packCache().backPackCache; }

constexpr std::size_t MAX_RECORDS = PackBaseCache::MAX_CAPACITY;
// Slots count from 1, so the number of the last position is also the capacity.
constexpr int DRESS_SLOTS = Define::number(EDressPos::EDressPosMagicWareArmor);

// Gives nothing if the item table has no row for the id. A record made here therefore has a row,
// and the sorting reads `row` without a check.
std::optional<BagRecord> toRecord(const CommEquipData& stack) {
  const ItemRow* row = srditemReader::getItemConfig(stack.baseData.wItemId);
  if (!row) return std::nullopt;
  return BagRecord{.guid = stack.baseData.guid,
                   .wItemId = row->code(),
                   .count = stack.baseData.count,
                   .dura = stack.dura,
                   .maxDura = stack.maxDura,
                   .inlayCanCount = stack.inlayCanCount,
                   .row = row};
}

// Type 3 with id 500 comes before type 3 with id 400, and both before any item of type 5. Stacks
// of the same item tie, and the stable sort keeps them in the order they had.
bool isShownBefore(const BagRecord& a, const BagRecord& b) {
  if (a.row->itemType != b.row->itemType) return a.row->itemType < b.row->itemType;
  return a.wItemId > b.wItemId;
}

/// Reads type, value, type, value. A last type without a value is dropped.
std::vector<AttrValue> toAttributes(const std::vector<std::int32_t>& bapList) {
  std::vector<AttrValue> attributes;
  // The bound is `i + 1 < size()` because the size is unsigned: `size() - 1` would wrap round for
  // an empty list.
  for (std::size_t i = 0; i + 1 < bapList.size(); i += 2)
    attributes.push_back({.type = bapList[i], .value = bapList[i + 1]});
  return attributes;
}

}  // namespace

PackRoleCache::PackRoleCache() : PackBaseCache(PackPos::ROLE) {}

// Changes of the bag

std::optional<BagRecord> PackRoleCache::store(const CommEquipData& stack) {
  const std::optional<BagRecord> record = toRecord(stack);
  if (!record) return std::nullopt;
  // Only a guid that was met before can have a record, which spares a full bag the search.
  if (details_.contains(record->guid))
    std::erase_if(records_, [&](const BagRecord& old) { return old.guid == record->guid; });
  // The old record is gone by now, so a stack that comes again finds room even in a full bag. The
  // new one goes to the end, and the caller has to sort.
  if (records_.size() >= MAX_RECORDS) return std::nullopt;
  records_.push_back(*record);
  details_[record->guid] = {stack.bapList, stack.hole};
  if (record->itemType() == itItemShip) hasBoat_ = true;
  return record;
}

// New stacks stand behind a part that is mostly in order, so only the unsorted tail is sorted and
// then merged in. One stack added to 100 sorted records costs a single merge. Stacks that
// `moveAddedToFront` placed first fall back into the normal order here.
void PackRoleCache::sortRecords() {
  const auto sortedEnd = std::ranges::is_sorted_until(records_, isShownBefore);
  std::stable_sort(sortedEnd, records_.end(), isShownBefore);
  std::inplace_merge(records_.begin(), sortedEnd, records_.end(), isShownBefore);
}

// Reverses the display order among the added stacks: with A and B added, x A y B becomes A B x y
// and then B A x y. An added guid that has no record yet stays in `addedGuids_` for the next
// replacement.
void PackRoleCache::moveAddedToFront() {
  const auto isAdded = [&](const BagRecord& record) { return addedGuids_.contains(record.guid); };
  const auto addedEnd = std::stable_partition(records_.begin(), records_.end(), isAdded);
  std::reverse(records_.begin(), addedEnd);
  markedGuids_.clear();
  std::for_each(records_.begin(), addedEnd, [&](const BagRecord& record) {
    addedGuids_.erase(record.guid);
    markedGuids_.insert(record.guid);
  });
}

void PackRoleCache::setSbag(const Protos::ServerInitBagItem& page) {
  const bool replaces = page.startIdx == 0;
  if (replaces) {
    firstPage_ = page.userItem_list;
    // Outfits and noted wearers go too, so pieces set before this page have to be set again.
    // `addedGuids_` stays, because `moveAddedToFront` needs it below.
    records_.clear();
    details_.clear();
    wornGuids_.clear();
    wearers_.clear();
    worn_.clear();
    fillDressSlots();
    slotBag().emptyAllSlots();
  }
  Records stored;
  for (const CommEquipData& stack : page.userItem_list)
    if (const auto record = store(stack)) stored.push_back(*record);
  // Sorting has to come first, as it would undo the move to the front.
  sortRecords();
  if (replaces) moveAddedToFront();
  if (const std::size_t skipped = page.userItem_list.size() - stored.size())
    pv::Log::line("skipped " + std::to_string(skipped) + " stacks of the bag");
  // Counts the records of all pages so far, not just this one: with a minimum of 50 and 63
  // records, the slot bag gets 63 slots.
  slotBag().setCapacity(std::max(consts().minGridCnt.at(0), static_cast<int>(records_.size())));
  slotBag().putStacks(stored);
}

std::optional<BagRecord> PackRoleCache::addItemUpdataList(const CommEquipData& stack) {
  // Has to be asked before `store`, which adds the record and would make every stack look
  // repeated.
  const bool isRepeated = getItemUidByGuid(stack.baseData.guid) != nullptr;
  const std::optional<BagRecord> record = store(stack);
  if (record && !isRepeated && !wornGuids_.contains(record->guid)) {
    // Gems and book fragments count as new at once. Other stacks wait in `addedGuids_` until the
    // bag is next replaced.
    const bool isMarkedAtOnce = record->itemType() == itGem || record->itemType() == itXboxdebris;
    (isMarkedAtOnce ? markedGuids_ : addedGuids_).insert(record->guid);
  }
  sortRecords();
  if (record) slotBag().putStacks({&*record, 1});
  return record;
}

// The entry in `details_` stays, so the gems of a piece that leaves the bag for its wearer can
// still be read.
void PackRoleCache::DeleteItemDataByGuid(std::int64_t guid) {
  markedGuids_.erase(guid);
  std::erase_if(records_, [&](const BagRecord& record) { return record.guid == guid; });
  slotBag().removeStack(guid);
  if (hasBoat_) hasBoat_ = std::ranges::count(records_, itItemShip, &BagRecord::itemType) > 0;
}

void PackRoleCache::changeItemNum(std::int64_t guid, int count) {
  const auto record = std::ranges::find(records_, guid, &BagRecord::guid);
  if (record == records_.end()) return;
  // The count plays no part in the display order, so no sorting is needed. A count of 0 leaves the
  // record in place, unlike in `updataItemData`.
  record->count = count;
  slotBag().putStacks({&*record, 1});
}

void PackRoleCache::updataItemData(int wItemId, int count) {
  // The loop runs over a copy, since deleting changes `records_`.
  for (const BagRecord& record : getAllIdItemList(wItemId))
    count > 0 ? changeItemNum(record.guid, count) : DeleteItemDataByGuid(record.guid);
}

void PackRoleCache::setOpenBag(const CommEquipData& piece) {
  const std::int64_t guid = piece.baseData.guid;
  if (details_.contains(guid)) details_[guid] = {piece.bapList, piece.hole};
  // The message names no wearer, so all outfits are searched for the guid.
  for (auto& [character, outfit] : worn_)
    for (auto& [type, record] : outfit)
      if (record.guid == guid) record.dura = piece.dura;
}

// Look-ups in the bag

const BagRecord* PackRoleCache::getItemUidByGuid(std::int64_t guid) const {
  const auto record = std::ranges::find(records_, guid, &BagRecord::guid);
  return record == records_.end() ? nullptr : &*record;
}

const BagRecord* PackRoleCache::getItemDataByUid(int wItemId) const {
  // After `moveAddedToFront` a newly gained stack can stand before older ones of the same item,
  // and is then the one found.
  const auto record = std::ranges::find(records_, wItemId, &BagRecord::wItemId);
  return record == records_.end() ? nullptr : &*record;
}

int PackRoleCache::getItemCountByItemId(int wItemId) const {
  const BagRecord* record = getItemDataByUid(wItemId);
  return record ? record->count : 0;
}

std::int64_t PackRoleCache::getGuidByUid(int wItemId) const {
  const BagRecord* record = getItemDataByUid(wItemId);
  return record ? record->guid : 0;
}

std::int64_t PackRoleCache::getItemAllCount(int wItemId) const {
  std::int64_t sum = 0;
  // Stacks of 99 and 20 give 119 here, while `getItemCountByItemId` gives only the count of the
  // first.
  for (const BagRecord& record : records_)
    if (record.wItemId == wItemId) sum += record.count;
  return sum;
}

PackRoleCache::Records PackRoleCache::getAllIdItemList(int wItemId) const {
  Records found;
  for (const BagRecord& record : records_)
    if (record.wItemId == wItemId) found.push_back(record);
  return found;
}

PackRoleCache::Records PackRoleCache::getRecordsOf(Define::ETIMETYPE itemType) const {
  Records found;
  for (const BagRecord& record : records_)
    if (record.itemType() == itemType) found.push_back(record);
  return found;
}

bool PackRoleCache::isEquipType(int wItemId) const {
  const BagRecord* record = getItemDataByUid(wItemId);
  // Relies on the equipment types being numbered below `itGem`.
  return !record || record->itemType() >= itGem;
}

std::vector<PackRoleCache::Submission> PackRoleCache::getQuestSubmitItemInfo(
    const std::vector<Need>& itemList) const {
  std::vector<Submission> submissions;
  for (const Need& need : itemList) {
    const BagRecord* record = getItemDataByUid(need.id);
    // Stacks are not added up: a need of 5 is not met by stacks of 3 and 4. An unmet need is left
    // out, so the result can be shorter than the list of needs.
    if (record && record->count >= need.count) submissions.push_back({*record, need.count});
  }
  return submissions;
}

// Worn pieces

void PackRoleCache::wear(int character, const BagRecord& record) {
  // The type is the key, so a new piece takes the place of the one of the same type. Callers run
  // `fillDressSlots` afterwards.
  worn_[character][record.itemType()] = record;
  wornGuids_.insert(record.guid);
}

void PackRoleCache::fillDressSlots() {
  setCapacity(DRESS_SLOTS);
  emptyAllSlots();
  for (const auto& [type, record] : getEquipData()) {
    if (!record.row->isEquipment()) continue;
    ItemData item = record.toItemData();
    item.setPosType(getPosType());
    // Necklace and amulet are both jewelry.
    const int dressPos = type == itProtect ? Define::number(EDressPos::EDressPosJewelry2) : item.toDressPos();
    // A piece whose position lies outside 1 to the capacity gets no slot, though it stays in the
    // outfit.
    if (dressPos >= 1 && dressPos <= getCapacity()) setSlot(dressPos, std::move(item));
  }
}

void PackRoleCache::setEquipData(int character, const std::vector<CommEquipData>& pieces) {
  worn_[character].clear();
  for (const CommEquipData& piece : pieces) {
    const std::optional<BagRecord> record = toRecord(piece);
    if (!record) continue;
    // Worn pieces do not pass through `store`, which would put them in the bag, so their details
    // are noted here.
    details_[record->guid] = {piece.bapList, piece.hole};
    wear(character, *record);
  }
  fillDressSlots();
}

void PackRoleCache::setEquipDataByGuid(std::int64_t guid) {
  const auto wearer = wearers_.find(guid);
  // Without a noted wearer the piece goes to the player. The note is not removed here; that is
  // left to `forgetWearer`.
  if (const BagRecord* record = getItemUidByGuid(guid))
    wear(wearer == wearers_.end() ? PLAYER : wearer->second, *record);
  fillDressSlots();
}

void PackRoleCache::deleteEquipDataByGuid(std::int64_t guid) {
  for (auto& [character, outfit] : worn_)
    std::erase_if(outfit, [&](const auto& entry) { return entry.second.guid == guid; });
  fillDressSlots();
}

const PackRoleCache::Outfit& PackRoleCache::getEquipData(int character) const {
  // A shared empty outfit lets a reference be returned without adding an entry for an unknown
  // character.
  static const Outfit nothing;
  const auto outfit = worn_.find(character);
  return outfit == worn_.end() ? nothing : outfit->second;
}

const BagRecord* PackRoleCache::findWorn(std::int64_t guid) const {
  for (const auto& [character, outfit] : worn_)
    for (const auto& [type, record] : outfit)
      if (record.guid == guid) return &record;
  return nullptr;
}

bool PackRoleCache::getItemBoolByGuid(std::int64_t guid) const {
  // Between dressing and the removal from the bag a piece is in both places, and this is still
  // false.
  return !getItemUidByGuid(guid) && findWorn(guid);
}

int PackRoleCache::getItemCodeByDressPos(int dressPos) const {
  const ItemData* item = getItemDataByDressPos(dressPos);
  return item ? item->getItemInfo().code() : 0;
}

const ItemData* PackRoleCache::getRoleMountItem() const {
  return getItemDataByDressPos(Define::number(EDressPos::EDressPosMount));
}

// Details of a piece

PackRoleCache::Durability PackRoleCache::getEquipDuraIndex(std::int64_t guid) const {
  const BagRecord* record = getItemUidByGuid(guid);
  if (!record) record = findWorn(guid);
  return record ? Durability{record->dura, record->maxDura} : Durability{};
}

int PackRoleCache::getInlayCanCountByGuid(std::int64_t guid) const {
  const BagRecord* record = getItemUidByGuid(guid);
  return record ? record->inlayCanCount : 0;
}

std::vector<int> PackRoleCache::getHoleDataByGuid(std::int64_t guid) const {
  const auto found = details_.find(guid);
  if (found == details_.end()) return {};
  return {found->second.hole.begin(), found->second.hole.end()};
}

int PackRoleCache::getEquipGemCountByGuid(std::int64_t guid) const {
  // Tells a piece without holes from one with empty holes: holes of 20, 0 and 31 give 2, three
  // empty ones give 0.
  if (getInlayCanCountByGuid(guid) < 1) return -1;
  return static_cast<int>(std::ranges::count_if(getHoleDataByGuid(guid), [](int gem) { return gem > 0; }));
}

std::vector<AttrValue> PackRoleCache::getXiLianDataByUid(std::int64_t guid) const {
  const auto found = details_.find(guid);
  if (found == details_.end()) return {};
  return toAttributes(found->second.bapList);
}

std::vector<AttrValue> PackRoleCache::getEquipXilianData(int wItemId) const {
  // Later changes do not reach `firstPage_`, so this shows the attributes as they were when the
  // bag was last replaced. `std::cmp_equal` compares by value even if the two id types differ in
  // sign.
  for (const CommEquipData& stack : firstPage_)
    if (std::cmp_equal(stack.baseData.wItemId, wItemId)) return toAttributes(stack.bapList);
  return {};
}
