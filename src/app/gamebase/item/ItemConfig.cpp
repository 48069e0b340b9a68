/*
 * Looks up item rows and money items, and splits codes that carry a look into the real code and
 * its digits.
 */
#include "app/gamebase/item/ItemConfig.h"

#include "app/gamebase/item/ItemGroup.h"
#include "app/gamedefine/client/ResDefine.h"
#include "config/Consts.h"

const ItemRow* ItemConfig::getInfoByCode(int code) {
  // A row under the full code wins, so the digits are read as a look just where that lookup fails.
  if (const ItemRow* row = srditemReader::getItemConfig(code)) return row;
  const auto look = ItemInfoUtil::getMountRealItemCode(code);
  return look ? srditemReader::getItemConfig(look->realCode) : nullptr;
}

std::optional<int> ItemConfig::getMoneyItemCode(int rewardType) {
  const auto& codes = consts().moneyItems;
  const auto found = codes.find(rewardType);
  return found == codes.end() ? std::nullopt : std::optional(found->second);
}

namespace ItemInfoUtil {

std::string getIconURL(const ItemRow& itemInfo) { return ResDefine::getItemPath(itemInfo.icon); }

// 12345678 gives level 23, colour 4 and star 7; taking away 2300000, 40000 and 70 leaves the real
// code 10005608. It checks no table, so the caller must decide whether the digits mean a look.
CodedLook readLook(int code) {
  CodedLook look{.level = code / 100'000 % 100, .color = code / 10'000 % 10, .star = code / 10 % 10};
  look.realCode = code - look.level * 100'000 - look.color * 10'000 - look.star * 10;
  return look;
}

std::optional<CodedLook> getMountRealItemCode(int code) {
  if (srditemReader::getItemConfig(code)) return std::nullopt;
  const CodedLook look = readLook(code);
  const ItemRow* real = srditemReader::getItemConfig(look.realCode);
  return real && ItemsUtil::is(*real, ItemGroup::componentEquip) ? std::optional(look) : std::nullopt;
}

}  // namespace ItemInfoUtil
