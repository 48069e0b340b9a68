#pragma once

#include <algorithm>
#include <unordered_set>

#include "app/modules/Player/Pack/BagRecord.h"
#include "app/modules/Player/Pack/PackBaseCache.h"
#include "schema/binary/bag.h"

/// The live bag: a record for each stack in display order, the gems and washed attributes of each piece, and
/// what each character wears. Its own slots hold what the player wears, by `EDressPos`; the slot bag
/// (`PackBackCache`) follows every change of the records.
///
/// The display order is by item type, then by falling item id. "The first record" is the first in that
/// order. Pointers to records last until the next change; lists are copies.
class PackRoleCache : public PackBaseCache {
 public:
  using Records = std::vector<BagRecord>;
  /// What one character wears.
  using Outfit = std::map<Define::ETIMETYPE, BagRecord>;
  static constexpr int PLAYER = 0;  // in place of a knight

  PackRoleCache();

  // The bag. Stacks of unknown items are skipped, and a stack that comes again replaces its record.

  /// Start index 0 replaces the bag and moves the stacks gained since the last time to the front; other pages
  /// are added.
  void setSbag(const Protos::ServerInitBagItem& page);
  /// Returns the record, unless it was skipped.
  std::optional<BagRecord> addItemUpdataList(const Protos::CommEquipData& stack);
  void DeleteItemDataByGuid(std::int64_t guid);
  void changeItemNum(std::int64_t guid, int count);
  /// Sets the count of every record of that item; 0 removes them.
  void updataItemData(int wItemId, int count);
  /// Takes a piece's new gems and washed attributes, and its durability if it is worn.
  void setOpenBag(const Protos::CommEquipData& piece);

  const Records& getitemInfo() const { return records_; }
  /// Null if the bag has no such stack.
  const BagRecord* getItemUidByGuid(std::int64_t guid) const;
  /// The first record of that item, or null.
  const BagRecord* getItemDataByUid(int wItemId) const;
  // The count and the guid of the first record of that item; 0 without one.
  int getItemCountByItemId(int wItemId) const;
  std::int64_t getGuidByUid(int wItemId) const;
  /// The count over all records of that item.
  std::int64_t getItemAllCount(int wItemId) const;
  Records getAllIdItemList(int wItemId) const;

  Records getRecordsOf(Define::ETIMETYPE itemType) const;
  Records getGemItemInfo() const { return getRecordsOf(Define::ETIMETYPE::itGem); }
  Records getBagGiftData() const { return getRecordsOf(Define::ETIMETYPE::itGift); }
  Records getXBoxData() const { return getRecordsOf(Define::ETIMETYPE::itXbox); }
  Records getXBoxDebrisData() const { return getRecordsOf(Define::ETIMETYPE::itXboxdebris); }
  /// Despite its name: false if the bag holds equipment of that id, else true.
  bool isEquipType(int wItemId) const;

  struct Need {
    int id = 0, count = 0;
  };
  struct Submission {
    BagRecord data;
    int needCount = 0;
  };
  /// The first record of each needed item, if that one alone holds enough.
  std::vector<Submission> getQuestSubmitItemInfo(const std::vector<Need>& itemList) const;

  // New stacks

  /// How many records are marked as new: the stacks that a full bag moved to the front, and gems and book
  /// fragments as soon as they come.
  int getAddItemNum() const { return static_cast<int>(markedGuids_.size()); }
  bool isMarkedAsNew(std::int64_t guid) const { return markedGuids_.contains(guid); }
  /// Despite its name: true for a piece that was worn, which is not new when it returns to the bag.
  bool getAddItemIsNew(std::int64_t guid) const { return wornGuids_.contains(guid); }
  /// Forgets the stacks that wait to be moved to the front.
  void removeItemList() { addedGuids_.clear(); }

  // Worn pieces. A character is a knight or the `PLAYER`.

  /// Replaces all that the character wears.
  void setEquipData(int character, const std::vector<Protos::CommEquipData>& pieces);
  /// The confirmation names the piece alone, so who is to wear it is noted when it is asked for. False if
  /// somebody is noted already.
  bool setWearer(std::int64_t guid, int character) { return wearers_.try_emplace(guid, character).second; }
  void forgetWearer(std::int64_t guid) { wearers_.erase(guid); }
  /// Whether the character has asked for a piece, so that it may soon wear another than is shown.
  bool isChanging(int character) const {
    return std::ranges::count(wearers_, character, [](const auto& entry) { return entry.second; }) > 0;
  }
  /// Puts the piece of that guid on its wearer. The record stays in the bag until it is deleted.
  void setEquipDataByGuid(std::int64_t guid);
  void deleteEquipDataByGuid(std::int64_t guid);

  /// Empty for a knight whose pieces have not come yet.
  const Outfit& getEquipData(int character = PLAYER) const;
  /// Whether it is worn and not in the bag.
  bool getItemBoolByGuid(std::int64_t guid) const;
  /// Null if the player wears nothing at that `EDressPos`.
  const ItemData* getItemDataByDressPos(int dressPos) const { return getItemByIndex(dressPos); }
  /// 0 if the player wears nothing there.
  int getItemCodeByDressPos(int dressPos) const;
  const ItemData* getRoleMountItem() const;

  // Details of a piece

  struct Durability {
    int dura = 0, maxDura = 0;
  };
  /// The durability of the piece in the bag, else of the worn one, else zeros.
  Durability getEquipDuraIndex(std::int64_t guid) const;
  /// The number of holes of a piece in the bag; 0 for any other.
  int getInlayCanCountByGuid(std::int64_t guid) const;
  /// The gem in each hole, 0 for an empty one.
  std::vector<int> getHoleDataByGuid(std::int64_t guid) const;
  /// The gems of a piece in the bag; -1 if it has no holes or is not there.
  int getEquipGemCountByGuid(std::int64_t guid) const;
  /// The washed attributes of a piece.
  std::vector<AttrValue> getXiLianDataByUid(std::int64_t guid) const;
  /// The washed attributes that the first piece of that item had in the bag's first page.
  std::vector<AttrValue> getEquipXilianData(int wItemId) const;

  /// Whether paths may lead over water: from the arrival of a boat until a removal leaves none.
  bool canFindWaterPath() const { return hasBoat_; }

  // Kept for the screens

  int getSelectCount() const { return selectedTab_; }
  void setSelectCount(int tab) { selectedTab_ = tab; }
  /// Whether the gem window has been opened.
  bool getOpenInit() const { return gemWindowOpened_; }
  void setOpenInit(bool opened) { gemWindowOpened_ = opened; }

 private:
  struct Details {
    std::vector<std::int32_t> bapList;
    std::vector<std::uint32_t> hole;
  };

  std::optional<BagRecord> store(const Protos::CommEquipData& stack);
  void sortRecords();
  void moveAddedToFront();
  const BagRecord* findWorn(std::int64_t guid) const;
  void wear(int character, const BagRecord& record);
  void fillDressSlots();

  Records records_;
  std::map<int, Outfit> worn_;                         // by character
  std::unordered_map<std::int64_t, int> wearers_;      // by guid
  std::unordered_map<std::int64_t, Details> details_;  // of every stack met since the bag was replaced
  std::unordered_set<std::int64_t> wornGuids_;         // likewise
  std::unordered_set<std::int64_t> addedGuids_;        // they wait to be moved to the front
  std::unordered_set<std::int64_t> markedGuids_;
  std::vector<Protos::CommEquipData> firstPage_;
  int selectedTab_ = 0;
  bool gemWindowOpened_ = false;
  bool hasBoat_ = false;
};
