/*
 * Declares one method for each kind of activity request. The methods return nothing: an outcome
 * reaches the page through the callbacks in its event, where the event has them.
 */
#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Activity/ActivityEvents.h"

/// The requests of all activity pages. The controller calls them with the pages' events.
class ActivityProxy : public Proxy {
 public:
  void getActiveInfo(const EventType::ActivityMsgRes& request);
  void getActiveReward(const ActivityClaim& claim);
  void luckyDiamondGo(const EventType::ActivityLuckyGo& draw);
  void rebateLottery(const EventType::RabateLottery& draw);
  void luckyStarLotteryAward(const EventType::LuckystarLotteryAward& draw);
  void luckyStarExLotteryAward(const EventType::LuckystarexLotteryAward& draw);
  void drawGoldWashLotteryAward(const EventType::GoldwashLotteryAward& draw);
  void getTreasureIndex(const EventType::ActivityBeginFindTreasure& find);
  void batchFindTreasure(const EventType::ActivityBeginBatchFindTreasure& find);
  void getTreasureHuntData(const EventType::OpenGridTreasureHunt& opening);
  // Serves the promotion pages and the limited-time offer alike; the code in the event tells them
  // apart.
  void buyPromotionItem(const EventType::ActivityBuyPromotionItem& purchase);
  void buyTimeLimitBuyItem(const EventType::BuyLimitTimeItem& purchase);
  // Whether the event has an `onFailed` also decides whether the call is silent.
  void getSevenDayActiveData(const EventType::GetSevendayActiveInfo& request);
};
