// Makes items from codes, costs, rewards and bag records, and tells which groups an item is in.
#pragma once

#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/item/ItemGroup.h"

struct Cost;
struct Reward;
namespace Protos {
inline namespace UserTypeDefine {
struct CommAwardData;
struct CommEquipData;
}  // namespace UserTypeDefine
}  // namespace Protos

namespace ItemsUtil {

/// `createItemData({.itemCode = 21001, .itemAmount = 3})`; nothing for an unknown code.
std::optional<ItemData> createItemData(Proto::Public::SPlayerItem record);

// Money and experience become the item that stands for them. Kinds without one, such as a skill, give
// nothing.
std::optional<ItemData> toItemData(const Reward& reward);
std::optional<ItemData> toItemData(const Cost& cost);
std::optional<ItemData> toItemData(const Protos::CommAwardData& award);
/// A stack of a bag message; its guid becomes the uid.
ItemData toItemData(const Protos::CommEquipData& stack);

/// False for an item without a row.
bool is(const ItemData& item, ItemGroup group);
/// Whether its time has run out.
bool isTimeOutItem(const ItemData& item);
/// Whether gains for this reason are shown as cells, instead of a floating tip.
bool isItemShow(int updateCode);

}  // namespace ItemsUtil
