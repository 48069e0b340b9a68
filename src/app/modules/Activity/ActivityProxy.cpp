/*
 * Turns the events of activity pages into remote calls. A method copies the event's fields into a
 * request of the matching server interface, with activity codes cast to plain numbers, and hands
 * it to `invoke`. Where the event has callbacks, they go along and receive the outcome. Nothing is
 * stored or checked here, so amounts and codes go out as the caller set them.
 */
#include "app/modules/Activity/ActivityProxy.h"

#include "app/modules/Player/PlayerCache.h"
#include "schema/remote/active.h"
#include "schema/remote/interactive.h"
#include "schema/remote/panicbuy.h"

using namespace EventType;
using namespace Proto::Game;

// Silent and without callbacks, so the caller learns nothing from this call itself.
void ActivityProxy::getActiveInfo(const ActivityMsgRes& request) {
  invoke(IPlayerProxy::getActiveInfo{.activeCode = static_cast<int>(request.activeCode)}, {.isSilent = true});
}

// `jsonStr` goes through unread; its content is a matter between the page and the server.
void ActivityProxy::getActiveReward(const ActivityClaim& claim) {
  invoke(IPlayerProxy::getActiveReward{.activeCode = static_cast<int>(claim.activeCode),
                                       .jsonStr = claim.jsonStr},
         {claim.onSuccess, claim.onFailed});
}

// The request has no fields, so the event serves only for its callbacks.
void ActivityProxy::luckyDiamondGo(const ActivityLuckyGo& draw) {
  invoke(IActiveProxy::luckyDiamondGo{}, {draw.onSuccess, draw.onFailed});
}

void ActivityProxy::rebateLottery(const RabateLottery& draw) {
  invoke(IActiveProxy::rebateDraw{}, {draw.onSuccess, draw.onFailed});
}

void ActivityProxy::luckyStarLotteryAward(const LuckystarLotteryAward& draw) {
  invoke(IPlayerProxy::drawLuckStar{.times = draw.times}, {draw.onSuccess, draw.onFailed});
}

void ActivityProxy::luckyStarExLotteryAward(const LuckystarexLotteryAward& draw) {
  invoke(IPlayerProxy::drawLuckStarEx{.times = draw.times}, {draw.onSuccess, draw.onFailed});
}

void ActivityProxy::drawGoldWashLotteryAward(const GoldwashLotteryAward& draw) {
  invoke(IPlayerProxy::drawGoldWash{.times = draw.times}, {draw.onSuccess, draw.onFailed});
}

// The activity code goes out as `activeType` here, but as `activeCode` in the batch call below.
void ActivityProxy::getTreasureIndex(const ActivityBeginFindTreasure& find) {
  invoke(IPlayerProxy::findTreasure{.activeType = static_cast<int>(find.activeCode)},
         {find.onSuccess, find.onFailed});
}

void ActivityProxy::batchFindTreasure(const ActivityBeginBatchFindTreasure& find) {
  invoke(IPlayerProxy::batchFindTreasure{.activeCode = static_cast<int>(find.activeCode), .num = find.num},
         {find.onSuccess, find.onFailed});
}

void ActivityProxy::getTreasureHuntData(const OpenGridTreasureHunt& opening) {
  invoke(IActivityProxy::flipChest{.row = opening.row, .col = opening.col, .type = opening.type},
         {opening.onSuccess, opening.onFailed});
}

// The event's `shopCode` is an activity code and becomes the request's `type`. That is how the
// server can tell the promotions apart when they sell the same item.
void ActivityProxy::buyPromotionItem(const ActivityBuyPromotionItem& purchase) {
  invoke(IPanicBuyProxy::buyNewPromotionAndShopItem{.type = static_cast<int>(purchase.shopCode),
                                                    .itemCode = purchase.itemCode,
                                                    .itemNum = purchase.amount},
         {purchase.onSuccess, purchase.onFailed});
}

// Adds the player's own entity and name from the cache, so the player data must be loaded before.
// No callbacks are passed.
void ActivityProxy::buyTimeLimitBuyItem(const BuyLimitTimeItem& purchase) {
  const PlayerCache& player = Cache::playerCache();
  invoke(IInteractiveProxy::buyTimeLimitBuyItem{
      .index = purchase.index, .entityId = player.getEntityId(), .name = player.getRoleName()});
}

void ActivityProxy::getSevenDayActiveData(const GetSevendayActiveInfo& request) {
  invoke(
      IActivityProxy::getSevenDayActiveData{
          .day = request.day, .type1 = request.type1, .type2 = request.type2, .type3 = request.type3},
      {.onSuccess = request.onSuccess,
       .onFailed = request.onFailed,
       .isSilent = !request.onFailed});  // a window loads several days by itself
}
