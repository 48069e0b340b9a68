/*
 * Works out which goods a shop offers now and how many may still be bought. Offers come from the
 * configured shops and the server's time; the remaining numbers come from the configured limits
 * less the purchases in the two lists that the server sends.
 */
#include "app/modules/Shop/ShopCache.h"

#include "app/modules/Public/Cache/ServerTimeCache.h"

namespace {

/// Below 0 only without a limit, even if more was bought than a new limit allows.
std::int64_t left(std::int64_t limit, const ShopCache::Purchases& purchases, int shopId) {
  // A configured limit of 0 means unlimited. With a limit of 5 and purchases of 2 and 4 the rest
  // is -1, which is raised to 0 because a negative number would read as unlimited.
  if (limit == 0) return ShopCache::LimitNum::NONE;
  for (const auto& bought : purchases)
    if (std::cmp_equal(bought.shopId, shopId)) limit -= bought.count;
  return std::max<std::int64_t>(limit, 0);
}

}  // namespace

std::vector<ShopCache::Offer> ShopCache::getShopListByType(int type) {
  std::vector<Offer> offers;
  const StoreRow* store = stores::all().find(type);
  if (!store) return offers;
  const std::int64_t now = Cache::serverTimeCache().getServerTime();
  for (const GoodsRow& goods : store->goods)
    if (goods.isOnSale(now))
      offers.push_back({goods, goods.id, goods.startTime.start(), goods.endTime.end()});
  // Stable, so goods with the same sortId keep their order from the configuration.
  std::ranges::stable_sort(offers, {}, &Offer::sortId);
  return offers;
}

ShopCache::LimitNum ShopCache::getLimitNum(int shopType, int shopId) const {
  const GoodsRow* goods = getGoodsInfoByTypeAndId(shopType, shopId);
  if (!goods) return {};
  return {left(goods->playerCount, personLimitList_, shopId),
          left(goods->systemCount, systemLimitList_, shopId)};
}
