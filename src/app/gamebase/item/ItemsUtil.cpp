/*
 * Turns the various records of costs, rewards and bag messages into `ItemData`, and answers
 * questions about an item's groups and age. The conversions form a chain: an award becomes a cost,
 * a cost becomes a reward through `rewardKinds`, and the reward becomes an item. A kind that finds
 * no match on the way gives nothing.
 */
#include "app/gamebase/item/ItemsUtil.h"

#include <algorithm>

#include "app/gamebase/item/ItemConfig.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "config/Consts.h"
#include "config/Cost.h"
#include "config/GiftBags.h"
#include "schema/binary/comm.h"
#include "schema/remote/gamedef.h"

using Define::EAwardType;
using Define::number;
using Proto::Public::EReward;

namespace ItemsUtil {
namespace {

/// Costs and rewards number their kinds differently.
constexpr std::pair<int, EReward> rewardKinds[] = {
    {number(EAwardType::qatItem), EReward::ERewardItem},
    {number(EAwardType::qatFish), EReward::ERewardItem},
    {number(EAwardType::qatMoney), EReward::ERewardGold},
    {number(Define::EMoneyType::mtBindYuanbao), EReward::ERewardDiamondBind},
    {number(EAwardType::qatYuanbao), EReward::ERewardDiamond},
    {number(EAwardType::qatExp), EReward::ERewardExperience},
    {number(EAwardType::qatRenown), EReward::ERewardReputation},
    {number(EAwardType::qatHonor), EReward::ERewardHonour},
};

}  // namespace

std::optional<ItemData> createItemData(Proto::Public::SPlayerItem record) {
  ItemData item(std::move(record));
  // Only this function checks that the code has a row; the conversions below can return an item
  // without one.
  return item.isKnown() ? std::optional(std::move(item)) : std::nullopt;
}

std::optional<ItemData> toItemData(const Reward& reward) {
  // Money kinds are matched first and ignore `reward.id`, since the kind alone determines the item
  // code.
  if (const auto code = ItemConfig::getMoneyItemCode(reward.type)) return ItemData(*code, reward.amount);
  if (reward.type == number(EReward::ERewardItem)) return ItemData(reward.id, reward.amount);
  return std::nullopt;
}

std::optional<ItemData> toItemData(const Cost& cost) {
  // A cost of kind `qatMoney` with count 500 becomes a reward of `ERewardGold` with amount 500,
  // and then 500 of the item that stands for gold. A kind missing from the table ends in nothing.
  for (const auto& [awardType, rewardType] : rewardKinds)
    if (awardType == cost.type) return toItemData(Reward{number(rewardType), cost.id, cost.count});
  return std::nullopt;
}

std::optional<ItemData> toItemData(const Protos::CommAwardData& award) {
  return toItemData(Cost{award.type, static_cast<int>(award.id), award.count});
}

ItemData toItemData(const Protos::CommEquipData& stack) {
  const auto& base = stack.baseData;
  return ItemData(Proto::Public::SPlayerItem{.uid = std::to_string(base.guid),
                                             .itemCode = static_cast<int>(base.wItemId),
                                             .itemAmount = base.count});
}

// `isKnown` must come first, as it guards the access to the item's row.
bool is(const ItemData& item, ItemGroup group) { return item.isKnown() && is(item.getItemInfo(), group); }

bool isTimeOutItem(const ItemData& item) {
  // An item that is only named, as in a list of rewards, has no date and never expires.
  const bool ages = item.getExistTime() > 0 && item.getData().createDt != 0;
  // Membership in the group is enough by itself. Otherwise the item needs both a lifetime and a
  // creation date, and no time left.
  return is(item, ItemGroup::timeOutItem) || (ages && item.getItemLeftEffectTime() == 0);
}

bool isItemShow(int updateCode) { return std::ranges::count(consts().itemShowCodes, updateCode) > 0; }

}  // namespace ItemsUtil
