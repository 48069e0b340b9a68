/*
 * Reads the item table and finds items by id, bound ones included. While a row is read, its
 * category and type are first derived from `itemType` and then replaced by those that the row
 * gives. A bound item is found through its unbound row, of which a marked copy is made once and
 * kept.
 */
#include "config/Items.h"

static void readFields(config::Fields& field, ItemRow::WashAttr& attr) {
  field("type", attr.type);
  field("maxValue", attr.maxValue);
}

static void readFields(config::Fields& field, ItemRow::Resolve& resolve) {
  field("levelLimit", resolve.levelLimit);
  field("divisor", resolve.divisor);
  field("value", resolve.value);
}

static void readFields(config::Fields& field, ItemRow::Gift& gift) {
  field("id", gift.id);
  field("type", gift.type);
  field("amount", gift.amount);
  field("career", gift.career);
}

// Needs `itemType` to be read already. A gem gets only a category here, and its type stays as it
// was.
static void setDefaultCategory(ItemRow& row) {
  constexpr int EQUIP = 0, JEWEL = 2, PROP = 4;                    // `ECategory`
  constexpr int EQUIP_TYPES[] = {0, 1, 3, 5, 6, 8, 2, 10, 9, 10};  // `EEquip`, from `itWeapon` on
  constexpr int GEM = 11;                                          // `itGem`
  constexpr int SUNDRIES = 31;                                     // `EPropSundries`
  if (row.isEquipment()) {
    row.category = EQUIP;
    // `isEquipment` admits 1 to 10, which matches the ten entries of the list. An `itemType` of 4
    // takes the entry at index 3, which is 5; 8 and 10 both give 10.
    row.type = EQUIP_TYPES[row.itemType - 1];
  } else if (row.itemType == GEM) {
    row.category = JEWEL;
  } else {
    row.category = PROP;
    row.type = SUNDRIES;
  }
}

static void readFields(config::Fields& field, ItemRow& row) {
  field("id", row.id);
  field("name", row.name);
  field("designName", row.designName);
  field("icon", row.icon);
  field("itemType", row.itemType);
  field("bagType", row.bagType);
  field("color", row.color);
  field("level", row.level);
  field("stage", row.stage);
  field("school", row.school);
  field("career", row.career);
  field("desc", row.desc);
  field("usageDesc", row.usageDesc);
  field("gainDesc", row.gainDesc);
  field("sellPrice", row.sellPrice);
  field("sellUnit", row.sellUnit);
  field("canSell", row.canSell);
  field("isSpecial", row.isSpecial);
  field("useType", row.useType);
  field("effect", row.effect);
  field("effectEx", row.effectEx);
  field("buffId", row.buffId);
  field("modelId", row.modelId);
  field("mountExp", row.mountExp);
  field("giftType", row.giftType);
  field("pieces", row.pieces);
  field("diamondType", row.diamondType);
  field("mixItemId", row.mixItemId);
  field("weaponType", row.weaponType);
  field("attrs", row.attrs);
  field("washAttrs", row.washAttrs);
  field("existTime", row.existTime);
  field("cdTime", row.cdTime);
  field("resolve", row.resolve);
  field("gifts", row.gifts);
  field("giftCost", row.giftCost);
  field("giftWorth", row.giftWorth);
  field("groups", row.groups);
  // Has to stand between the reading of `itemType` and the two fields below: any later and it
  // would overwrite what the row itself says.
  setDefaultCategory(row);
  field("category", row.category);
  field("type", row.type);
}

namespace srditemReader {
namespace {

/// Marked copies of the rows, made when they are first asked for.
struct BoundRows {
  // By the unbound id. A map does not move its elements when others are added, so pointers handed
  // out earlier stay valid.
  std::map<int, ItemRow> byId;
};

}  // namespace

const ItemRow* getItemConfig(std::int64_t itemId) {
  // A row of its own comes first; only an id without one is tried as a bound id.
  if (const ItemRow* row = all().find(itemId)) return row;
  // The check for a positive id also keeps the subtraction from overflowing.
  const ItemRow* unbound = itemId > 0 ? all().find(itemId - ItemRow::BOUND_OFFSET) : nullptr;
  if (!unbound) return nullptr;
  // The row is copied only at the first request. If 4001 has no row but 3001 has, the copy is kept
  // under 3001, its `id` stays 3001 and its `code()` gives 4001.
  ItemRow& bound = config::cached<BoundRows>().byId.try_emplace(unbound->id, *unbound).first->second;
  bound.bind = true;
  return &bound;
}

const config::Table<ItemRow>& all() { return config::table<ItemRow>(); }

}  // namespace srditemReader
