/*
 * Keeps what the server has told about the hang-up and turns configuration rows into lists and
 * prices for the windows. Changes to the temporary bag reach `timeItems_` first and are announced
 * afterwards, so a window that reads the bag on the refresh finds the new stacks. The table
 * lookups are static and leave the stored state alone.
 */
#include "app/modules/AutoFight/AutoFightCache.h"

#include "app/common/Lang.h"
#include "app/common/StringUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/Cache.h"
#include "app/modules/AutoFight/AutoFightEvents.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Hangup.h"
#include "config/Items.h"

using EventDispatcher::dispatchEvent;

namespace {

void announceTimeBag() {
  refreshView(UIMap::WARE_HOUSE);
  dispatchEvent(EventType::SHOW_TIMEBAG);
}

/// Items without a type count as well.
bool countsAsEquipment(int itemId) {
  const ItemRow* row = srditemReader::getItemConfig(itemId);
  return !row || row->itemType <= Define::number(Define::ETIMETYPE::itProtect);
}

}  // namespace

AutoFightCache& Cache::autoFightCache() { return ofRole<AutoFightCache>(); }

void AutoFightCache::clearTestOrder() {
  prevUseSkillId = 0;
  nextCustomAttackSkillInfo = nullptr;
}

void AutoFightCache::setHangupType(HangupType type) {
  // The exchange stores the new type before the event goes out, so a listener that asks the getter
  // already sees it. Setting the same type again is silent.
  if (std::exchange(hangupType_, type) != type)
    dispatchEvent(EventType::AUTO_FIGHT_HANGUP_TYPE_CHANGED, {type});
}

// The tables

std::vector<Cost> AutoFightCache::getHangMapInfoByUid(int dropId) {
  const DropRow* drops = scriptdrops::find(dropId);
  if (!drops) return {};
  std::vector<Cost> preview;
  bool hasEquipment = false;
  for (const Cost& award : drops->awards) {
    // Id 0 marks a currency and must not reach the lookup, where an id without a row counts as
    // equipment.
    const bool isEquipment = award.id != 0 && countsAsEquipment(award.id);
    // Only equipment after the first piece is dropped: sword, potion, helmet gives sword, potion.
    // The flag is raised after this test, or the first piece would go too.
    if (!isEquipment || !hasEquipment) preview.push_back(award);
    hasEquipment |= isEquipment;
  }
  return preview;
}

AutoFightCache::SpeedUpCost AutoFightCache::getItemIconAndCout(int option) {
  const HangupConfig::SpeedUp* speedUp = hangupconfig().findSpeedUp(option);
  if (!speedUp) return {};
  const Cost items = speedUp->itemCost();
  // Stacks are not added up: with a price of 5, two stacks of 3 still lead to the price in ingots.
  for (const BagRecord& stack : Cache::packCache().rolePackCache.getAllIdItemList(items.id))
    if (stack.count >= items.count) return {items.count, ResDefine::getItemPath(items.id)};
  return {speedUp->ingotCost().count};
}

std::vector<AutoFightCache::TierRow> AutoFightCache::getTierByMaxLayer(int fubenId) {
  std::vector<TierRow> rows;
  // The index is read before the row is added, so the first tier gets 0 + 1 = 1.
  for (const HangupConfig::Tier& tier : hangupconfig().tiersOf(fubenId))
    rows.push_back(
        {.scriptdropId = tier.scriptdropId,
         .text = formatText(Lang::ClientTexts("hang_tier_text"), tier.firstFloor(), tier.lastFloor()),
         .floorIdx = static_cast<int>(rows.size()) + 1});
  return rows;
}

// The temporary bag

void AutoFightCache::initTimeBag(const std::vector<Stack>& page, int startIdx) {
  if (startIdx == 0) timeItems_.clear();
  for (const Stack& stack : page) timeItems_.put(stack);
  announceTimeBag();
}

void AutoFightCache::addTimeBagItem(const Stack& stack) {
  timeItems_.put(stack);
  announceTimeBag();
}

void AutoFightCache::deleteTimeBag(std::int64_t guid, int result, int moveType) {
  if (timeItems_.remove(guid, result, moveType)) announceTimeBag();
}

void AutoFightCache::setTimeBagItemNumChange(std::int64_t guid, std::uint16_t count) {
  timeItems_.setCount(guid, count);
  announceTimeBag();
}
