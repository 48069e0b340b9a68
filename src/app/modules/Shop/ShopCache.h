#pragma once

#include <vector>

#include "app/managers/Cache.h"
#include "config/Stores.h"
#include "schema/binary/store.h"

/// What the shops have on sale, and how much of it may still be bought.
class ShopCache {
 public:
  /// Goods that are on sale now.
  struct Offer : GoodsRow {
    int shopid = 0;                             // the goods' id
    std::int64_t startTime1 = 0, endTime1 = 0;  // seconds since 1970; 0: always on sale
  };
  /// Pieces that may still be bought: below 0 without a limit.
  struct LimitNum {
    static constexpr std::int64_t NONE = -1;
    std::int64_t person = NONE;  // by this player
    std::int64_t system = NONE;  // by all players together
  };
  using Purchases = std::vector<Protos::CommStoreLimitData>;

  static const config::Table<StoreRow>& getAllTypeShop() { return stores::all(); }
  /// The goods that are on sale now, in the shop's order.
  static std::vector<Offer> getShopListByType(int type);
  /// Null for goods that the shop does not have.
  static const GoodsRow* getGoodsInfoByTypeAndId(int type, int id) { return stores::findGoods(type, id); }
  LimitNum getLimitNum(int shopType, int shopId) const;

  void setPersonLimitList(Purchases list) { personLimitList_ = std::move(list); }
  void setSystemLimitList(Purchases list) { systemLimitList_ = std::move(list); }

 private:
  Purchases personLimitList_, systemLimitList_;
};

namespace Cache {
inline ShopCache& shopCache() { return ofRole<ShopCache>(); }
}  // namespace Cache
