// The grocery's two shops, for coins and for ingots. Their goods change every few hours, or for a fee.
#include "config/Items.h"
#include "rules/estate/Estate.h"

namespace standin {
namespace {

constexpr int COIN_SHOP = 1, INGOT_SHOP = 2;
constexpr std::uint32_t GOODS_STAY = 4 * 3600;  // seconds
constexpr std::size_t SHELF_SIZE = 6;

struct Shelf {
  std::uint16_t refreshes = 0;  // paid for since the goods last changed by themselves
  std::uint32_t changesAt = 0;  // short time
  std::vector<int> items;       // 0 where one was sold
  SAVED(Shelf, refreshes, changesAt, items);
};
struct Shelves {
  std::map<int, Shelf> byShop;
  SAVED(Shelves, byShop);
};

// Reads every number but COIN_SHOP as the ingot shop, so callers go through shelfOf first, which
// refuses unknown shops.
const BuildingRow::Shop& shopRow(int shop) {
  const BuildingRow& grocery = *villaconfig::findBuilding(number(EVILLAHOUSETYPE::grocery));
  return shop == COIN_SHOP ? grocery.copper : grocery.gold;
}

// Draws from a list that shrinks with each pick, so no item lies on the shelf twice. A shop with
// four kinds of goods fills four places, and one with ten fills six.
void restock(Role& role, int shop, Shelf& shelf) {
  std::vector<int> all;
  for (const auto& [itemId, goods] : shopRow(shop).items) all.push_back(itemId);
  shelf.items.clear();
  while (!all.empty() && shelf.items.size() < SHELF_SIZE) {
    shelf.items.push_back(role.server().dice.pick(all));
    std::erase(all, shelf.items.back());
  }
}

Shelf& shelfOf(Role& role, int shop, int slot) {
  // Both checks come before the map is touched, since byShop[shop] would make a shelf for an
  // unknown number.
  buildingOf(role, EVILLAHOUSETYPE::grocery, slot);
  require(shop == COIN_SHOP || shop == INGOT_SHOP, "没有这家铺子");
  Shelf& shelf = role.state<Shelves>().byShop[shop];
  shelf.changesAt = endWithin(shelf.changesAt, GOODS_STAY);
  if (shelf.changesAt <= shortTime()) {
    // The next change falls on a multiple of GOODS_STAY: at 30000 it is (30000 / 14400 + 1) *
    // 14400 = 43200. The assignment also clears the paid refreshes and the items, so restock has
    // to follow.
    shelf = {.changesAt = (shortTime() / GOODS_STAY + 1) * GOODS_STAY};
    restock(role, shop, shelf);
  }
  return shelf;
}

ServerRepGroceryItemsInfo describe(const Shelf& shelf, std::uint8_t shop) {
  ServerRepGroceryItemsInfo info{.count = shelf.refreshes, .refreshTime = shelf.changesAt, .type = shop};
  for (const int id : shelf.items) info.groceryItemsArray.push_back({static_cast<std::uint32_t>(id)});
  return info;
}

ServerRepGroceryItemsInfo tellGoods(Role& role, const ClientReqGroceryItemsInfo& ask) {
  return describe(shelfOf(role, ask.type, ask.slot), ask.type);
}

ServerRepGroceryItemsInfo refresh(Role& role, const ClientReqRefreshGrocery& ask) {
  Shelf& shelf = shelfOf(role, ask.type, ask.slot);
  const Cost* price = shopRow(ask.type).refreshPrice(shelf.refreshes);
  require(price, "刷新次数已达上限");
  if (!canTrade(role, {.take = {*price}})) role.send(describe(shelf, ask.type));  // the window waits for it
  take(role, {*price});
  // Counted after the payment, so that the next price is looked up with the new number. changesAt
  // stays as it was: paid goods go at the time already set.
  ++shelf.refreshes;
  restock(role, ask.type, shelf);
  return describe(shelf, ask.type);
}

/// Sells goods. Their place on the shelf stays empty.
ServerRepGroceryItemsInfo buy(Role& role, const ClientReqShopping& ask) {
  Shelf& shelf = shelfOf(role, ask.type, ask.slot);
  const int itemId = static_cast<int>(ask.itemId);
  const auto goods = shopRow(ask.type).items.find(itemId);
  // Id 0 would match a place where goods were sold, so the count alone is not enough; the shop
  // must have a row for the item too.
  if (goods == shopRow(ask.type).items.end() || std::ranges::count(shelf.items, itemId) == 0) {
    role.send(describe(shelf, ask.type));
    refuse("这件商品已经卖完了");
  }
  const auto& [price, pieces] = goods->second;
  trade(role,
        {.take = {ask.type == COIN_SHOP ? coins(price) : ingots(price)}, .give = {item(itemId, pieces)}});
  // Done after the trade, and with 0 instead of erasing, so the other goods keep their places.
  std::ranges::replace(shelf.items, itemId, 0);
  role.tip("买到了" + rowOf(itemId).name + "×" + std::to_string(pieces));
  return describe(shelf, ask.type);
}

}  // namespace

void addGroceryRules(GameServer& server) {
  server.on(tellGoods);
  server.on(refresh);
  server.on(buy);
}

}  // namespace standin
