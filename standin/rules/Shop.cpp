// Purchases in the shops, with their sale times and limits.
#include "Rules.h"
#include "config/Items.h"
#include "config/Stores.h"
#include "engine/core/Clock.h"
#include "rules/ItemUse.h"
#include "rules/Quests.h"
#include "rules/Trade.h"
#include "schema/binary/store.h"

namespace standin {
namespace {

/// Pieces bought so far, by goods: those of one role, or of the whole world.
struct Purchases {
  // The key is the id of the goods, not of the item, so two offers of the same item are counted
  // apart.
  std::map<int, std::int64_t> countByGoods;
  SAVED(Purchases, countByGoods);

  std::vector<CommStoreLimitData> toList() const {
    std::vector<CommStoreLimitData> list;
    for (const auto& [id, count] : countByGoods)
      list.push_back({static_cast<std::uint32_t>(id), static_cast<std::uint32_t>(count)});
    return list;
  }
};

void sendOwnPurchases(Role& role) { role.send(ServerrepPlayLimitList{role.state<Purchases>().toList()}); }

void sendAllPurchases(Role& role) {
  role.send(ServerrepSystemLimitList{role.world().state<Purchases>().toList()});
}

// All checks come before the trade, and the counts rise only after it, so a purchase that is
// refused on the way uses up no limit.
ServerRepBuyItem buy(Role& role, const ClientReqBuyItem& ask) {
  const GoodsRow* goods = stores::findGoods(ask.storeType, ask.shopId);
  require(goods, "没有这件商品");
  // The client hears of the changed shop before the refusal, as nothing after the refusal would
  // reach it.
  if (!goods->isOnSale(pv::Clock::now())) {
    role.send(ServerrepShopChange{});
    refuse("这件商品已经下架了");
  }
  requireUse(role, rowOf(goods->itemId));
  // The first purchase creates a count of 0. Both references stay valid below, because a std::map
  // does not move its entries.
  std::int64_t& own = role.state<Purchases>().countByGoods[goods->id];
  std::int64_t& all = role.world().state<Purchases>().countByGoods[goods->id];
  // A limit of 0 means none. With a limit of 5 and 3 pieces bought, 2 more pass and 3 more are
  // refused.
  require(goods->playerCount == 0 || own + ask.count <= goods->playerCount, "超过了每人限购的数量");
  require(goods->systemCount == 0 || all + ask.count <= goods->systemCount, "剩下的不够了");
  // Price and piece are stated for a single purchase, and the number asked for goes into times.
  trade(role, {.take = {{goods->moneyType, 0, goods->moneyCount}},
               .give = {item(goods->itemId)},
               .times = ask.count});
  role.tip("买到了" + goods->itemName + "×" + std::to_string(ask.count));
  own += ask.count;
  all += ask.count;
  countForQuests(role, Define::EQuestTargetType::qtBuy, goods->itemId, static_cast<int>(ask.count));
  sendOwnPurchases(role);
  // Only goods with a limit for the whole world change what others can still buy, so only then do
  // all players online get the new counts.
  if (goods->systemCount != 0)
    for (Role* player : role.world().onlineRoles()) sendAllPurchases(*player);
  return {};
}

}  // namespace

void addShopRules(GameServer& server) {
  server.on(buy);
  server.onEntry(Entry::other, sendOwnPurchases);
  server.onEntry(Entry::other, sendAllPurchases);
  server.listen([](Role& role, const DayBegun&) { role.send(ServerrepShopChange{}); });  // of the sale days
}

}  // namespace standin
