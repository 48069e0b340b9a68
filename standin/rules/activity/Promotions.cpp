/*
 * Sells the goods of running promotions within two limits: a stock that all players share, counted
 * in the world's state, and a limit per role, counted in its progress. The activity's file gives
 * the goods, and offerOf() combines a record with both counts. The same calculation serves the
 * pushed offers and the check in buy(), so a role is held to the figures it would be shown. A
 * purchase raises both counts and then pushes new offers to the roles online.
 */
#include "config/Items.h"
#include "rules/ItemUse.h"
#include "rules/activity/Activities.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/panicbuy.h"

using Proto::Command::EPublicCommand;
using Proto::Game::IPanicBuyProxy;
using Proto::Game::SNewPromotionBuyItemsMsg;
using Proto::Game::SPanicBuyItemMsg;
using pv::Json;

namespace standin {
namespace {

/// The pieces that all players have bought, by item.
struct Shelf {
  std::map<int, int> sold;
  std::int64_t end = 0;  // of the activity in which they were sold
  SAVED(Shelf, sold, end);
};
struct PromotionShelves {
  // Keyed by activity id, so that the same item in two promotions has two separate counts.
  std::map<std::int64_t, Shelf> byActivity;
  SAVED(PromotionShelves, byActivity);
};

// Gives a reference into the world's state, which buy() raises in place. Both lookups insert what
// is missing, so an item that nobody has bought reads as 0.
int& soldOf(World& world, const Activity& activity, int item) {
  return renewedFor(activity, world.state<PromotionShelves>().byActivity[activity.id]).sold[item];
}

// Empty for other activities, and pushOffers() then sends nothing. pushAll() relies on this, as it
// passes in each running activity.
std::optional<EPublicCommand> commandOf(const Activity& activity) {
  switch (activity.code) {
    case EActiveType::EActiveTypePromotionBuyLimitTimeNew:
      return EPublicCommand::ECmdPublicPromotionBuyLimitTimeNew;
    case EActiveType::EActiveTypePromotionBuyShopNew:
      return EPublicCommand::ECmdPublicPromotionBuyShopNew;
    case EActiveType::EActiveTypePromotionBuyShopNewShape:
      return EPublicCommand::ECmdPublicPromotionBuyShopNewShape;
    default:
      return {};
  }
}

std::string keyOf(int itemCode) { return std::to_string(itemCode); }

/// What the role may still buy. `goods` is a record of the file.
SPanicBuyItemMsg offerOf(Role& role, const Activity& activity, const Json& goods) {
  const auto number = [&](const char* key) { return static_cast<int>(goods[key].toInteger()); };
  const int item = number("item"), stock = number("stock");
  // The file may name a smaller stock than was already sold: with stock 10 and 12 sold, this is 0
  // and not -2. The clamp below needs that, since its upper bound must not be under its lower one.
  const int left = std::max(stock - soldOf(role.world(), activity, item), 0);
  const auto bought = static_cast<int>(progressOf(role, activity)["bought"][keyOf(item)].toInteger());
  // With a limit of 5 and 2 bought, 3 may still be bought, or 1 if only 1 is left.
  const int limit = std::clamp(number("limit") - bought, 0, left);
  return {.itemCode = item,
          .price = number("price"),
          .discount = number("discount"),
          .buyLimit = limit,
          .leftAmount = left,
          .canBuy = limit > 0,
          .nowPrice = number("nowPrice"),
          .totalNum = stock};
}

/// Leaves out what is of no use to the role yet, or no longer.
void pushOffers(Role& role, const Activity& activity) {
  const auto command = commandOf(activity);
  if (!command) return;
  SNewPromotionBuyItemsMsg message{.activeId = activity.id, .endSec = activity.endDt};
  for (const Json& goods : activity.viewData()["goods"].list())
    if (obstacleTo(role, rowOf(goods["item"].toInteger())).empty())
      message.Items.push_back(offerOf(role, activity, goods));
  role.push(*command, message);
}

void buy(Role& role, const IPanicBuyProxy::buyNewPromotionAndShopItem& ask) {
  const Activity& activity = runningActivity(role.server(), static_cast<EActiveType>(ask.type));
  const auto& shelf = activity.viewData()["goods"].list();
  const auto goods =
      std::ranges::find(shelf, Json(ask.itemCode), [](const Json& each) { return each["item"]; });
  require(goods != shelf.end(), "没有这件商品", Refusal::BAD_ARGUMENTS);
  const SPanicBuyItemMsg offer = offerOf(role, activity, *goods);
  // The lower bound keeps out zero and negative numbers. The upper one covers the stock as well as
  // the role's own limit.
  require(ask.itemNum >= 1 && ask.itemNum <= offer.buyLimit, "超过了限购的数量");
  requireUse(role, rowOf(offer.itemCode));
  tradeAndTell(role,
               {.take = {ingots(offer.nowPrice)}, .give = {item(offer.itemCode)}, .times = ask.itemNum});

  // Both counts are raised only after the trade, so a trade that ends in an exception leaves them
  // as they were.
  soldOf(role.world(), activity, offer.itemCode) += ask.itemNum;
  Json progress = progressOf(role, activity);
  // This is a copy, so it has to be set into the progress again below. With 2 bought before and 3
  // now, the item's entry becomes 5.
  Json bought = progress["bought"];
  const std::string key = keyOf(offer.itemCode);
  bought.set(key, bought[key].toInteger() + ask.itemNum);
  setProgress(role, activity, progress.set("bought", bought));
  // The stock is shared, so what is left has changed for the others too.
  for (Role* other : role.server().world.onlineRoles()) pushOffers(*other, activity);
}

/// Sends the offers. This comes before the activities themselves, so that a page has its offer when it is
/// opened.
void pushAll(Role& role) {
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.isRunning()) pushOffers(role, activity);
}

}  // namespace

ACTIVITY_RULES(Promotions) {
  onAsk(EActiveTemplate::EActiveTemplatePromotionBuy, pushOffers);
  onAsk(EActiveTemplate::EActiveTempLatePromotionShopBuyShape, pushOffers);
  server.on(buy);
  server.onEntry(Entry::other, pushAll);
}

}  // namespace standin
