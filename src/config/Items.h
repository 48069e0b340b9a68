// Everything that can lie in a bag.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "config/Attrs.h"
#include "config/Table.h"

struct ItemRow {
  static constexpr const char* FILE = "tables/items.json";
  /// A bound item has the id of the unbound one plus this, and no row of its own in the file.
  static constexpr int BOUND_OFFSET = 1000;

  /// An attribute that washing can give.
  struct WashAttr {
    int type = 0, maxValue = 0;
  };
  /// What taking it apart needs and yields.
  struct Resolve {
    int levelLimit = 0;
    double divisor = 0;
    int value = 0;
  };
  /// One entry of a gift bag.
  struct Gift {
    int id = 0;
    int type = 0;  // `EReward`
    int amount = 0;
    int career = 0;
  };

  /// Whether it can be worn: `itWeapon` to `itProtect`.
  bool isEquipment() const { return itemType >= 1 && itemType <= 10; }
  /// The id as it was asked for, bound or not.
  int code() const { return bind ? id + BOUND_OFFSET : id; }
  /// The colour as cells and `GameDefConfig::getColor` count it: 1 (white) to 7 (gold).
  int quality() const { return color + 1; }

  int id = 0;         // the unbound one, also in the row of a bound item
  bool bind = false;  // it was asked for by its bound id
  std::string name, designName;
  int icon = 0;
  int itemType = 0;  // `ETIMETYPE`
  int bagType = 0;   // `EItemBagType`, the page of the bag
  int color = 0;     // grade 0 to 6
  int level = 0;     // needed to use it
  int stage = 0;     // of equipment
  int school = 0;    // `EJobType`; 7: all
  int career = 0;
  std::string desc, usageDesc, gainDesc;
  int sellPrice = 0;
  int sellUnit = 0;  // `EMoneyType`
  bool canSell = false, isSpecial = false;
  int useType = 0;   // `EItemUseType`
  int effect = 0;    // the title, mount, buff or look that it grants
  int effectEx = 0;  // of a look: not 0 if it is only lent
  int buffId = 0;    // of a fish basket: its extra cells
  int modelId = 0;
  int mountExp = 0;
  int giftType = 0;     // of a gift for companions, 1 to 10
  int pieces = 0;       // fragments that a book needs
  int diamondType = 0;  // kind of gem
  int mixItemId = 0;    // what it is composed into
  int weaponType = 0;   // `EWeaponType`
  std::vector<AttrValue> attrs;
  std::vector<WashAttr> washAttrs;
  int existTime = 0, cdTime = 0;  // seconds
  Resolve resolve;
  std::vector<Gift> gifts;
  int giftCost = 0, giftWorth = 0;  // ingots: to open it, and the full price of what it holds
  std::vector<std::string> groups;  // names of `ItemGroup`
  int category = 0;                 // `ECategory`; follows from `itemType` unless given
  int type = 0;                     // within the category, such as `EEquip` or `EProp`; likewise
};

namespace srditemReader {

/// Null for unknown ids.
const ItemRow* getItemConfig(std::int64_t itemId);
/// The unbound items.
const config::Table<ItemRow>& all();

}  // namespace srditemReader
