/*
 * Translates bag pushes into events for screens. An initial load is announced per position, and a
 * single change is announced for the role or the bag. A bag change that altered an amount is then
 * classified by item, so that screens following one kind of material hear of it. Pushes with
 * certain reason codes also hand over their whole list of updates.
 */
#include "app/modules/Player/Cache/PackUpdater.h"

#include "app/gamebase/item/ItemsUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/server/Number.h"
#include "schema/remote/gamedef.h"

namespace PackUpdater {
namespace {

using namespace EventType;
using Define::number;
using EventDispatcher::dispatchEvent;
using Proto::Game::SPlayerItemUpdate;
using enum Proto::Public::EPlayerItemPosType;
using enum Proto::Public::EProp;

constexpr int CODE_LUCKY_DRAW = 1699;
constexpr int CODE_EGG_SMASHING = 1704;

/// Null for an item whose amount nobody follows.
const Event<PackItemAmount>* amountEventOf(const ItemData& item) {
  // Item groups are tried first and the first match wins, so an item in one of these groups never
  // reaches the category and type tests below.
  for (const auto& [group, event] :
       {std::pair{ItemGroup::strenStone, &PACK_ITEM_AMOUNt_EQUIP_STRENGTH_THONE},
        {ItemGroup::promotionMaterial, &PACK_ITEM_AMOUNt_EQUIP_PROMOTION_MATERIAL},
        {ItemGroup::equipRune, &PACK_ITEM_AMOUNt_EQUIP_RUNE},
        {ItemGroup::embedMaterial, &PACK_ITEM_AMOUNt_EQUIP_EMBED_MATERIAL},
        {ItemGroup::weddingRingUpgradeItem, &PACK_ITEM_AMOUNT_UPGRADE_WEDDINGRING}})
    if (ItemsUtil::is(item, group)) return event;
  // The types below are prop types, so they are compared only once the item is known to be a prop.
  if (item.getCategory() != number(Proto::Public::ECategory::ECategoryProp)) return nullptr;
  for (const auto& [type, event] : {std::pair{EPropPlayerRename, &PACK_ITEM_AMOUNT_RLAYER_RENAME},
                                    {EPropOfflineHookDrug, &PACK_ITEM_AMOUNT_OFFLINE_HANGUP_CLOCK},
                                    {EPropIllustrate, &PACK_ITEM_AMOUNT_PICTURE_DEED},
                                    {EPropWeddingFireWork, &PACK_ITEM_AMOUNT_WEDDING_FIRE},
                                    {EPropTitle, &PACK_ITEM_AMOUNT_TITLE_ITEM}})
    if (item.getType() == number(type)) return event;
  return nullptr;
}

void handlePackBackItemAmountChange(const SPlayerItemUpdate& update) {
  const auto* event = amountEventOf(ItemData(update.playerItem));
  // The title event alone takes the update along; the others only signal that an amount changed.
  // An item without an event is passed over.
  if (event == &PACK_ITEM_AMOUNT_TITLE_ITEM)
    dispatchEvent(*event, {update});
  else if (event)
    dispatchEvent(*event);
}

}  // namespace

// Positions other than these two raise nothing.
void handleBagInited(int posType) {
  if (posType == number(EPlayerItemPosTypeBag)) dispatchEvent(PACK_INITED_BACK);
  if (posType == number(EPlayerItemPosTypeRole)) dispatchEvent(PACK_INITED_ROLE);
}

void handleBagUpdate(const SPlayerItemUpdate& update) {
  if (update.fromPosType == number(EPlayerItemPosTypeRole)) dispatchEvent(PACK_UPDATE_ROLE, {update});
  // A change of the role's equipment ends here; what follows concerns the bag alone.
  if (update.fromPosType != number(EPlayerItemPosTypeBag)) return;
  dispatchEvent(PACK_UPDATE_BACK, {update});
  // The general bag event goes first. An update with an amount change of 0 stops at it.
  if (update.updateAmount != 0) handlePackBackItemAmountChange(update);
}

void handleUpdateCode(const Proto::Game::SSeqPlayerItemUpdate& push) {
  // Both codes share one event, which carries the code so that the receiver can tell them apart.
  if (push.code == CODE_LUCKY_DRAW || push.code == CODE_EGG_SMASHING)
    dispatchEvent(ACTIVITY_REWARD_PUSH, {push.code, push.playerItemUpdates});
}

}  // namespace PackUpdater
