/*
 * Hands out the role's bag caches, picks one of the two by position type, and raises the notice
 * for an upgrade drug, which opens the player module when it is clicked.
 */
#include "app/modules/Player/Pack/PackCache.h"

#include <algorithm>

#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/InfoTipType.h"
#include "app/managers/Cache.h"
#include "app/modules/InfoTip/InfoTipEvents.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/gamedef.h"

namespace {

// A type number counts only within the prop category, so both category and type must match.
bool isUpgradeDrug(const ItemRow& row) {
  using enum Proto::Public::EProp;
  constexpr Proto::Public::EProp DRUGS[] = {EPropMountUpgrade, EPropWeaponUpgrade,  EPropWingUpgrade,
                                            EPropLightUpgrade, EPropHaloUpgrade,    EPropTrackUpgrade,
                                            EPropPetUpgrade,   EPropPetLightUpgrade};
  return row.category == Define::number(Proto::Public::ECategory::ECategoryProp) &&
         std::ranges::any_of(DRUGS, [&](auto drug) { return row.type == Define::number(drug); });
}

}  // namespace

PackCache& Cache::packCache() { return ofRole<PackCache>(); }

PackBaseCache* PackCache::getPackCacheByPosType(int posType) {
  if (posType == PackPos::BAG) return &backPackCache;
  if (posType == PackPos::ROLE) return &rolePackCache;
  return nullptr;
}

// Unknown codes and other kinds of items return without a notice. The key joins a fixed prefix and
// the item's name, so drugs with different names get different keys.
void PackCache::judgeItemCode(int itemCode) {
  const ItemRow* row = ItemConfig::getInfoByCode(itemCode);
  if (!row || !isUpgradeDrug(*row)) return;
  const auto openBag = [] { openModule(ModuleType::PLAYER); };
  EventDispatcher::dispatchEvent(
      EventType::TIP_INFO_ADD,
      {.key = InfoTipType::UPGRADE_BAG + row->name, .name = row->name, .onClick = openBag});
}
