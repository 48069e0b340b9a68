/*
 * Works out what an update changed in the slot bag by comparing the touched slots before and after
 * it. The constructor copies their old content; show reads the same slots again and adds up the
 * difference for each primary key. Losses and gains then go out as rolling messages, as chat
 * messages for known items, or together as one event for the item display. For a silent update
 * code nothing is recorded, so show finds no changes and returns.
 */
#include "app/modules/Player/ItemChangeTips.h"

#include "app/common/GameDefConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/queries/PlayerQueries.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUtils/EventMsgCreator.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "config/UpdateCodes.h"

namespace {

struct Change {
  ItemData item;
  std::int64_t amount = 0;
};

const PackBackCache& slotBag() { return Cache::packCache().backPackCache; }

bool isSilent(int updateCode) {
  const std::string name = UpdateCodeConfig::getNameByCode(updateCode);
  return name == "EUpdateCodeBagMove" || name == "EUpdateCodeChangeCareerUpdateItem";
}

std::string plainText(const ItemData& item, std::int64_t count) {
  return langReader::getString(102058, item.getName(), count);  // name × count
}

std::string colouredText(const ItemData& item, std::int64_t count) {
  // %s × %s, in colour
  return langReader::getString(102057, GameDefConfig::getColor(item.getColor()), item.getName(), count);
}

std::string gainText(const std::string& what) { return langReader::getString(102036, what); }  // gained %s
std::string lossText(const std::string& what) { return langReader::getString(102037, what); }  // lost %s

}  // namespace

ItemChangeTips::ItemChangeTips(const Proto::Game::SSeqPlayerItemUpdate& push) : updateCode_(push.code) {
  if (isSilent(push.code)) return;
  for (const auto& update : push.playerItemUpdates) {
    if (update.fromPosType != slotBag().getPosType()) continue;
    const ItemData* item = slotBag().getItemByIndex(update.posIndex);
    // An empty slot is recorded too, so that whatever arrives there counts as a gain. If the
    // update names a slot twice, the first copy stays.
    before_.try_emplace(update.posIndex, item ? std::optional(item->clone()) : std::nullopt);
  }
}

void ItemChangeTips::show() const {
  std::map<std::string, Change> changes;  // by primary key
  // Gives the running sum for an item's key, starting at 0 when the key is new.
  const auto amountOf = [&changes](const ItemData& item) -> std::int64_t& {
    return changes.try_emplace(item.getPrimaryKey(), Change{item}).first->second.amount;
  };
  std::vector<ItemData> newItems;
  for (const auto& [slot, oldItem] : before_) {
    // The old amount is taken off and the new one added. A stack of 5 that moves from slot 2 to
    // slot 7 gives -5 and +5, thus 0, and is skipped below; a stack that shrinks from 30 to 24
    // gives -6.
    if (oldItem) amountOf(*oldItem) -= oldItem->getItemAmount();
    if (const ItemData* item = slotBag().getItemByIndex(slot)) {
      amountOf(*item) += item->getItemAmount();
      // Holds what now lies in the touched slots, including stacks that only moved or shrank, and
      // not just net gains.
      newItems.push_back(*item);
    }
  }
  if (changes.empty()) return;

  const auto& queries = featureQueries<PlayerQueries>();
  for (const ItemData& item : newItems) PackCache::judgeItemCode(item.getItemCode());
  queries.showEquipGetTip(newItems);

  std::vector<ItemData> showList;
  for (const auto& [key, change] : changes) {
    const auto& [item, amount] = change;
    if (amount == 0) continue;
    // The chat message gets the signed amount, so it is sent for losses as well, and also for
    // gains that show no rolling message below.
    if (item.isKnown())
      EventDispatcher::dispatchEvent(EventType::CHAT_RECEIVE_MESSAGE,
                                     {EventMsgCreator::createItemEventMsg(item, amount)});
    if (amount < 0) {
      MsgManager::showRollTipsMsg(lossText(plainText(item, -amount)));
    } else if (!item.isKnown()) {
      MsgManager::showGainGodsRollTipsMsg(gainText(plainText(item, amount)));
    } else if (ItemsUtil::isItemShow(updateCode_)) {
      // The copy carries the net gain instead of the size of the stack it came from.
      showList.emplace_back(item.clone()).setItemAmount(amount);
    } else if (!Cache::activityCache().ferrisWheelCode.contains(item.getItemCode())) {
      MsgManager::showGainGodsRollTipsMsg(gainText(colouredText(item, amount)));
    }
  }
  if (!showList.empty())
    EventDispatcher::dispatchEvent(EventType::ITEMSHOW_UPDATE_EVENT, {std::move(showList)});
}
