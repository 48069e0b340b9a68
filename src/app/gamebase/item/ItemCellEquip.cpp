/*
 * Adds two hints for equipment to an item cell: an effect at the top strengthening level, and an
 * arrow if the operation of the current tab can be carried out on the item. A table pairs tab
 * names with tests, and a binding runs only the test whose tab matches `layerIndex_`. Several
 * tests count materials in the bag, so an arrow reflects the bag at the time of the binding and
 * needs another `setData` to follow later changes.
 */
#include "app/gamebase/item/ItemCellEquip.h"

#include <algorithm>

#include "app/gamebase/item/ItemCellParts.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/queries/EquipScreenQueries.h"
#include "app/gamedefine/server/Number.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "config/Consts.h"
#include "schema/remote/gamedef.h"

using Define::number;
using Proto::Public::EEquip;

namespace {

constexpr int holeCount = 6;
constexpr int topGemLevel = 15;
constexpr int enchantQuality = 5;  // orange

std::int64_t getBagAmount(int itemCode) { return Cache::packCache().getBagAmount(itemCode); }
const EquipScreenQueries& rules() { return featureQueries<EquipScreenQueries>(); }

bool canStrengthen(const ItemData& item) { return rules().isEquipItemCanStrengthen(item); }
bool canPromote(const ItemData& item) { return rules().isEquipItemCanPromotion(item); }
bool canCultivate(const ItemData& item) { return rules().getPendingCultivateFightingVal(item) > 0; }
bool canRune(const ItemData& item) { return rules().isEquipItemCanRune(item); }

bool canRefine(const ItemData& item) {
  if (item.getItemLevel() < rules().getFirstPurifyLevel() || item.getColor() < rules().getFirstPurifyColor())
    return false;
  // The cost is that of the item one quality higher, looked up by the type, stage and quality of
  // its row. If there is no such row, the item cannot be refined further.
  const ItemRow* next = ItemConfig::getInfoByCode(rules().getNextColorItem(item.getItemCode()));
  if (!next) return false;
  const auto material = rules().getEquipPurifyInfo(next->type, next->stage, next->quality());
  return material && getBagAmount(material->itemCode) >= material->amount;
}

bool canEmbed(const ItemData& item) {
  const auto strengthen = item.getExNumber("strengthen");
  // The strengthening level decides how many holes are open, with six as the limit. An item
  // without that value has none, so the loop does not run.
  const int holes = strengthen ? std::min(rules().getEmbedUnlockNum(*strengthen), holeCount) : 0;
  // One hole that can be improved is enough. The material number is (hole + 1) / 2 in integers:
  // holes 1 and 2 use 1, holes 3 and 4 use 2, holes 5 and 6 use 3.
  for (int hole = 1; hole <= holes; ++hole) {
    const pv::Json& gem = item.getItemExInfo()[formatText("e_e_h%d", hole)];
    // A missing or negative level counts as 0, so an empty hole is tested against the cost of a
    // level 1 gem.
    const int level = std::max(ItemData::toExNumber(gem["e_e_l"]).value_or(0), 0);
    // Two holes share a material.
    const int material = ConstConfig::getConstValueByName(formatText("EquipEmbedCode%d", (hole + 1) / 2));
    // A gem of level 4 needs the cost of level 5 in the bag. At level 15 the first test fails, so
    // no cost is asked for level 16.
    if (level < topGemLevel && getBagAmount(material) >= rules().getCostByLv(level + 1)) return true;
  }
  return false;
}

/// Whether the type belongs to a set of which every piece is worn in the quality for enchanting.
bool isInCompleteSet(int type) {
  using enum EEquip;
  static const std::vector<EEquip> sets[] = {
      {EEquipWeapon, EEquipJewelry, EEquipRing, EEquipGloves},
      {EEquipHelmet, EEquipShoulder, EEquipClothes, EEquipBelt, EEquipPants, EEquipShoes}};
  const std::vector<ItemData> worn = Cache::packCache().getWornItems();
  const auto isWorn = [&](EEquip kind) {
    return std::ranges::any_of(worn, [kind](const ItemData& piece) {
      return ItemsUtil::is(piece, ItemGroup::equipmentItem) && piece.getType() == number(kind) &&
             piece.getColor() >= enchantQuality;
    });
  };
  // For a ring, the weapon, jewelry, ring and gloves must all be worn with a quality of at least
  // 5. A type in neither set gives false. Only worn pieces count, so the item shown need not be
  // one of them.
  return std::ranges::any_of(sets, [&](const auto& set) {
    return std::ranges::count(set, type, number<EEquip>) > 0 && std::ranges::all_of(set, isWorn);
  });
}

bool canEnchant(const ItemData& item) {
  // An item never enchanted has no level and counts as 0. The scan of the worn pieces comes last
  // and is skipped if an earlier condition fails.
  return item.getColor() >= enchantQuality &&
         item.getExNumber("e_enc_l").value_or(0) < rules().getTopEnchantLevel() &&
         getBagAmount(rules().getCostItemCodeByType(item.getType())) >= 1 && isInCompleteSet(item.getType());
}

constexpr std::pair<std::string_view, bool (*)(const ItemData&)> tabs[] = {
    {"strengthen", canStrengthen}, {"promotion", canPromote}, {"cultivate", canCultivate},
    {"refine", canRefine},         {"embed", canEmbed},       {"rune", canRune},
    {"enchant", canEnchant}};

}  // namespace

bool ItemCellEquip::isLayerType(std::string_view name) const {
  return rules().getTabBarIndexByName(name) == layerIndex_;
}

bool ItemCellEquip::isUpLevelIconVisible() const { return upLevelIcon_ && upLevelIcon_->isVisible(); }

// Cells are reused, so the arrow and the effect of the previous item must go even if the next
// record is a marker or null, for which `_setUnnilData` does not run.
void ItemCellEquip::_reset() {
  ItemCell::_reset();
  ItemCellParts::hide(upLevelIcon_);
  rules().showStrengthTopEffect(*this, false);
}

void ItemCellEquip::_setUnnilData(const ItemData& item) {
  ItemCell::_setUnnilData(item);
  if (item.getExNumber("strengthen").value_or(0) >= rules().getTopStrenLevel())
    rules().showStrengthTopEffect(*this, true);

  const auto* const tab =
      std::ranges::find_if(tabs, [this](const auto& each) { return isLayerType(each.first); });
  // The test for the end of the table must come before the call through `tab`. A tab without an
  // entry shows no arrow.
  if (options_.isHideUpIcon || tab == std::end(tabs) || !tab->second(item)) return;
  if (!upLevelIcon_) {
    upLevelIcon_ = PVUI::newSprite({.x = 20, .y = 52, .src = ItemCellParts::picture("arrow_prom")});
    // Layer 1 lies above the marks of the base class, which use negative layers or 0.
    addChildToBgNode(upLevelIcon_, 1);
  }
  upLevelIcon_->setVisible(true);
}

std::shared_ptr<ItemCellEquip> newItemCellEquip(const ItemCellParams& params,
                                                ItemCellEquip::Options options) {
  return PVUI::newControl<ItemCellEquip>(params, options);
}
