// What screens ask of the bag and the equipment, and what the bag tells them.
#pragma once

#include <charconv>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "app/gamebase/item/ItemData.h"
#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/PackUpdateType.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "engine/core/Owner.h"

/// The two values of `EPlayerItemPosType` that have a cache.
namespace PackPos {
inline constexpr int BAG = 0, ROLE = 3;
}

/// Names a stack by the guid of its record, or by the uid of its item model, which is the guid as text.
struct StackId {
  StackId(std::int64_t recordGuid = 0) : guid(recordGuid) {}
  StackId(const std::string& uid) { std::from_chars(uid.data(), uid.data() + uid.size(), guid); }

  std::int64_t guid = 0;
};

using PackCallFailed = pv::OwnedCallback<int /*code*/, const std::string& /*what*/>;

// Told by the bag

/// The content of a bag has changed: `PackPos::BAG` for the stacks, `PackPos::ROLE` for the worn pieces.
struct EventType::PackInfo {
  int posType = PackPos::BAG;
  PackUpdateType type = PackUpdateType::ALL;
};
/// A stack was gained, as opposed to taken off. The HUD marks its bag button.
FEATURE_EVENT(PACK_NEW_ITEM, PackNewItem);
struct EventType::PackNewItem {};

// The bag

/// Turns the open bag to the page of that item.
FEATURE_EVENT(PACK_SHOW_ITEM, PackShowItem);
struct EventType::PackShowItem {
  int itemId = 0;
};
struct EventType::PackQueryItem {
  Define::EBagType type = Define::EBagType::ipBag;
};
/// Moves the whole content of that bag into the main one.
struct EventType::TimeBag {
  Define::EBagType type = Define::EBagType::ipTemp;
};
struct EventType::PackItemUse {
  StackId uid;
  std::int64_t amount = 1;
  // The request has no room for these and no answer, so they are ignored.
  std::vector<std::string> values = {};
  pv::OwnedCallback<> onSuccess = {};
};
/// The game has no request for selling, so this only shows a tip.
struct EventType::PackItemSell {
  std::vector<std::string> uids;
  pv::OwnedCallback<> onSuccess = {};
};
/// Merges a stack into another; without their guids, all stacks that can be merged.
struct EventType::PackMerge {
  std::int64_t srcSeries = 0, destSeries = 0;
};
struct EventType::PackSplit {
  StackId uid;
  std::int64_t amount = 0;
};

// The bag, by remote calls

struct EventType::PackItemDress {
  ItemData itemData = ItemData(0);
  pv::OwnedCallback<> onSuccess = {};
  PackCallFailed onFailed = {};
};
struct EventType::PackItemRecycle {
  std::string uid;
};
struct EventType::PackMove {
  std::string uid;
  int fromPosType = 0, fromPosIndex = 0, toPosType = 0, toPosIndex = 0;
  pv::OwnedCallback<> onSuccess = {};
  PackCallFailed onFailed = {};
};
struct EventType::PackOpenSlot {
  int posType = PackPos::BAG;
  int amount = 0;
  pv::OwnedCallback<> onSuccess = {};
  PackCallFailed onFailed = {};
};
struct EventType::PackOneKeyUse {
  std::map<std::string, int> items;  // amounts by uid
  pv::OwnedCallback<> onSuccess = {};
  PackCallFailed onFailed = {};
};
struct EventType::PackMoveBag {
  int from = 0, to = 0;                    // `EPlayerItemPosType`
  std::map<std::string, int> mapUid = {};  // amounts by uid
  pv::OwnedCallback<> onSuccess = {};
  PackCallFailed onFailed = {};
};
/// Asks how often a VIP gift can still be opened for free.
struct EventType::PackItemVipLeftTimeRes {
  int itemCode = 0;
  pv::OwnedCallback<int /*leftTimes*/> onSuccess = {};
  PackCallFailed onFailed = {};
};

// Worn pieces. `id` is a knight, or 0 for the player.

struct EventType::EquipmentTakeonEquip {
  std::int64_t guid = 0;
  int id = 0;
};
struct EventType::EquipdisTakeonEquipdis {
  std::int64_t guid = 0;
  int id = 0;
};
/// Asks what a character wears.
struct EventType::EquipinfoPlayerInfo {
  int id = 0;
};
struct EventType::PackItemRepairEquip {
  Define::ETIMETYPE part = Define::ETIMETYPE::itUndefinedType;  // the default repairs all
  int id = 0;
};

// Gems. `pos` is a hole, from 1.

struct EventType::EquipmentInlay {
  std::int64_t eqGuid = 0;
  int gemItemId = 0;
  int pos = 0;
};
struct EventType::EquipmentReplace {
  std::int64_t eqGuid = 0;
  int gemItemId = 0;
  int pos = 0;
};
/// Raises a gem that is set by one level, with two more from the bag.
struct EventType::EquipmentGemquick {
  std::int64_t eqGuid = 0;
  int pos = 0;
};
/// Removes all gems.
struct EventType::EquipmentGemremove {
  std::int64_t eqGuid = 0;
};
struct EventType::EquipmentGemonceremove {
  std::int64_t eqGuid = 0;
  int pos = 0;
};
/// Composes gems or book fragments, at most `maxCnt` times.
struct EventType::EquipmentCrafted {
  int itemId = 0;
  std::int64_t maxCnt = 0;
};

// Washed attributes. The lists have a flag for each attribute.

struct EventType::EquipmentWash {
  std::int64_t eqGuid = 0;
  std::vector<bool> locklist;  // true: keep it
};
struct EventType::EquipmentRefine {
  std::int64_t eqGuid = 0;
  int count = 0;               // refine items that it costs
  std::vector<bool> locklist;  // true: raise it
};
