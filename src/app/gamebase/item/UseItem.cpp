/*
 * Sends a use request at once, or only after the player has agreed to its price, unless the item
 * has a window of its own.
 */
#include "app/gamebase/item/UseItem.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemGroup.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/managers/AlertManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

void useItem(const ItemRow& item, EventType::PackItemUse request) {
  if (ItemsUtil::is(item, ItemGroup::vipGift))
    return openView(UIMap::VIP_GIFT_VIEW, {}, std::to_string(request.uid.guid));
  // Whoever can't pay for one is told so by the server.
  const std::int64_t payable = item.giftCost > 0 ? Cache::playerCache().getPlayerYB() / item.giftCost : 0;
  // With 250 ingots and a cost of 100, `payable` is 2, so a request for 5 becomes one for 2.
  if (payable > 0) request.amount = std::min(request.amount, payable);
  // Copies the request, so its amount must be final by now.
  const auto send = [request] { EventDispatcher::dispatchEvent(EventType::PACK_ITEM_USE, request); };
  const std::int64_t price = item.giftCost * request.amount;
  if (price <= 0) return send();
  AlertManager::showDefault({.contentText = langReader::getString(105532, price),  // pay?
                             .onYes = toolTipRequests().owned(send)});
}
