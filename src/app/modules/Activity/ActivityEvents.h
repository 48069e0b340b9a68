// What other features and the pages ask of the activities, and what they tell the pages.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/gamedefine/client/EventType.h"
#include "app/modules/Activity/ActivityInfo.h"
#include "engine/core/Owner.h"
#include "schema/remote/activity.h"
#include "schema/remote/player.h"

namespace pv {
class Node;
}

/// The opening values of `ModuleType::ACTIVITY`.
struct ActivityOpening {
  std::string activityType = {};
  std::string index = {};  // the id of the activity to show first; default: one with a reward to claim
};
/// Opens the window of an activity at its page.
inline ActivityOpening openingOf(const ActivityInfo& activity) {
  return {activity.activityType, std::to_string(activity.id)};
}

/// A row of a page's list.
struct ActivityRow {
  std::function<std::shared_ptr<pv::Node>()> creator = {};
  ActivityPtr itemData = {};           // of the first row: the page's header is made from it
  std::optional<pv::Json> level = {};  // the condition of a reward; the list scrolls to the first to claim
};

/// Fills the list of the page for that activity.
struct EventType::ActivityUpdate {
  std::int64_t id = 0;
  std::vector<ActivityRow> itemData = {};
  // For toplists: the player's own place
  bool isReach = false;  // and has earned its reward
  std::string myRankText = {}, noReachText = {};
  std::string myValueText = {};  // what the list compares
};

// Requests of the pages. Most are answered with a new progress, whatever the callbacks.

using ActivityFailed = pv::OwnedCallback<int /*code*/, const std::string& /*what*/>;

/// Asks for the progress of the activities of that code.
struct EventType::ActivityMsgRes {
  EActiveType activeCode = {};
};

/// `jsonStr` says what is claimed, in the form that the kind of activity needs.
struct ActivityClaim {
  EActiveType activeCode = {};
  std::string jsonStr = {};
  pv::OwnedCallback<> onSuccess = {};
  ActivityFailed onFailed = {};
};
struct EventType::ActivityGetRewardRes : ActivityClaim {};
struct EventType::CollectWord : ActivityClaim {};
struct EventType::GiftExchange : ActivityClaim {};
struct EventType::DailyRechargeGetDiamond : ActivityClaim {};
struct EventType::ViplimitbuyGetreward : ActivityClaim {};
struct EventType::FirstchargeGroupGetreward : ActivityClaim {};
struct EventType::LuckystarGetAward : ActivityClaim {};
struct EventType::LuckystarexGetAward : ActivityClaim {};

/// `onSuccess` gets the prizes that were drawn, counted from 0.
template <class Operation>
struct ActivityDraw {
  int times = 1;
  pv::OwnedCallback<const typename Operation::Results&> onSuccess = {};
  ActivityFailed onFailed = {};
};
struct EventType::LuckystarLotteryAward : ActivityDraw<Proto::Game::IPlayerProxy::drawLuckStar> {};
struct EventType::LuckystarexLotteryAward : ActivityDraw<Proto::Game::IPlayerProxy::drawLuckStarEx> {};
struct EventType::GoldwashLotteryAward : ActivityDraw<Proto::Game::IPlayerProxy::drawGoldWash> {};

struct EventType::ActivityLuckyGo {
  pv::OwnedCallback<> onSuccess = {};
  ActivityFailed onFailed = {};
};
struct EventType::RabateLottery {
  pv::OwnedCallback<> onSuccess = {};
  ActivityFailed onFailed = {};
};
struct EventType::ActivityBeginFindTreasure {
  EActiveType activeCode = {};
  pv::OwnedCallback<const Proto::Game::IPlayerProxy::findTreasure::Results&> onSuccess = {};
  ActivityFailed onFailed = {};
};
struct EventType::ActivityBeginBatchFindTreasure {
  EActiveType activeCode = {};
  int num = 1;
  pv::OwnedCallback<const Proto::Game::IPlayerProxy::batchFindTreasure::Results&> onSuccess = {};
  ActivityFailed onFailed = {};
};
struct EventType::OpenGridTreasureHunt {
  int row = 0, col = 0;
  ActivityInfo::TreasureHunt::UseUnit type = {};
  pv::OwnedCallback<const Proto::Game::IActivityProxy::flipChest::Results&> onSuccess = {};
  ActivityFailed onFailed = {};
};
struct EventType::ActivityBuyPromotionItem {
  EActiveType shopCode = {};
  int itemCode = 0, amount = 1;
  pv::OwnedCallback<> onSuccess = {};
  ActivityFailed onFailed = {};
};
struct EventType::BuyLimitTimeItem {
  int index = 0;  // the slot of the flash sale, from 0
};
struct EventType::GetSevendayActiveInfo {
  int day = 1;
  int type1 = 0, type2 = 0, type3 = 0;  // the codes of that day's activities
  pv::OwnedCallback<const Proto::Game::IActivityProxy::getSevenDayActiveData::Results&> onSuccess = {};
  ActivityFailed onFailed = {};
};

// News for the pages. The cache is up to date when they come.

struct EventType::ActivityKaiFuSevenDayWanrningMain {
  Proto::Public::SActiveMsg tempValue = {};
  bool push = false;
};
/// A card of the seven-day login was tapped.
struct EventType::ActivitySevenUpdateSelectEvent {
  int day = 1;
};
struct EventType::ActivityWheelResultEvent {
  std::vector<int> prizes = {};
};
struct EventType::ActivityFlowerRankUpdateEvent {
  EActiveType code = {};
};

/// The callback gets each record of that code that the server sends.
struct EventType::ActivitySpecialAddEvent {
  EActiveType code = {};
  std::function<void(const Proto::Public::SActiveToClient&)> callback = {};
};
