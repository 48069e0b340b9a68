/*
 * Decides whether an item's row belongs to a group, in two ways: the row's own list names the
 * group, or a rule derives it from category and type. `is` tries the list first and then
 * `followsFromKind`, whose rules may call `is` again for other groups. Names and enum values come
 * from the same include, so a position in `names` is the value of the group.
 */
#include "app/gamebase/item/ItemGroup.h"

#include <algorithm>

#include "app/gamedefine/server/SystemParamDef.h"
#include "config/Items.h"
#include "schema/remote/gamedef.h"

using Define::number;
using enum Proto::Public::ECategory;
using enum Proto::Public::EProp;

namespace ItemsUtil {
namespace {

constexpr std::string_view names[] = {
#define GROUP(name) #name,
#include "app/gamebase/item/ItemGroup.inc"
#undef GROUP
};

// Rules may build on other groups, as `packPropItem` does on `packEquipItem` and that on
// `componentEquip`. They must not form a circle, or the calls would never end.
bool followsFromKind(const ItemRow& row, ItemGroup group) {
  const auto inCategory = [&](auto... categories) { return ((row.category == number(categories)) || ...); };
  // The category is checked along with the type because `type` is numbered per category: equipment
  // compares it with `EEquip`, props with `EProp`.
  const auto isProp = [&](auto... types) {
    return inCategory(ECategoryProp) && ((row.type == number(types)) || ...);
  };
  const auto inGroup = [&](auto... groups) { return (is(row, groups) || ...); };

  using enum ItemGroup;
  switch (group) {
    case equipmentItem:
    case roleEquip:
      // Types above jewelry are left out here, while `packEquipItem` below takes the category
      // whatever the type.
      return inCategory(ECategoryEquip) && row.type <= number(Proto::Public::EEquip::EEquipJewelry);
    case mountItem:
      return inCategory(ECategoryMount);
    case mountEquipItem:
      return inCategory(ECategoryMountEquip);
    case petLightEquip:
      return inCategory(ECategoryPetLight);
    case fashionEquip:
      return inCategory(ECategoryFashionWeapon, ECategoryFashionWing, ECategoryFashionTrack,
                        ECategoryFashionHalo, ECategoryFashionLight, ECategoryFashionClothes);
    case componentEquip:
      return inGroup(mountEquipItem, petLightEquip, fashionEquip);
    case equipRune:
      return inCategory(ECategoryRune);
    case packEquipItem:
      return inCategory(ECategoryEquip) || inGroup(componentEquip);
    case packRunItem:
      return inGroup(equipRune);
    case packMagicWeaponItem:
      return inCategory(ECategoryMagicWare);
    case packPropItem:
      // The remainder: a row that fits none of the other three pack groups. A new pack group has
      // to be added here, or its items would count as props as well.
      return !inGroup(packEquipItem, packRunItem, packMagicWeaponItem);
    case title:
      return isProp(EPropTitle) || row.itemType == Define::ETIMETYPE::itTitle;
    case flower:
      return isProp(EPropFlower);
    case renameCard:
      return isProp(EPropPlayerRename);
    case strenStone:
      return isProp(EPropEquipStrengthenMaterial);
    case upgradeProp:
      return isProp(EPropMountUpgrade, EPropWeaponUpgrade, EPropWingUpgrade, EPropLightUpgrade,
                    EPropHaloUpgrade, EPropTrackUpgrade, EPropPetUpgrade, EPropPetLightUpgrade);
    case upgradeDrug:  // the universal medicine is the mount's attribute drug
      // A row listed under both `mountDrug` and `universalMedicine` fails this rule, but still
      // counts if its list names `upgradeDrug` itself.
      return inGroup(mountDrug, fashionUpgradeDrug, fashionPetUpgradeDrug) && !inGroup(universalMedicine);
    case playerSkillBook:
      return inGroup(hermeticSkillBook);
    default:
      // Groups without a rule depend on the row's list alone.
      return false;
  }
}

}  // namespace

bool is(const ItemRow& row, ItemGroup group) {
  return std::ranges::count(row.groups, names[number(group)]) > 0 || followsFromKind(row, group);
}

std::optional<ItemGroup> findGroup(std::string_view name) {
  const auto* const found = std::ranges::find(names, name);
  if (found == std::end(names)) return std::nullopt;
  // The distance from the start of `names` is the enum value, which holds as long as both are
  // generated from the same list.
  return static_cast<ItemGroup>(found - names);
}

}  // namespace ItemsUtil
