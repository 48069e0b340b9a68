// What the shops sell.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "config/Table.h"

/// A day on which a sale begins or ends, or none.
struct SaleDay {
  int year = 0, month = 0, day = 0;

  /// Its first second by local time, in seconds since 1970; 0 for none.
  std::int64_t start() const;
  /// Its last second; 0 for none.
  std::int64_t end() const;
};

struct GoodsRow {
  int id = 0;  // unique in all shops
  int itemId = 0;
  std::string itemName;
  int moneyType = 0;        // `EMoneyType`
  int moneyCount = 0;       // the price, after any discount
  int discountFlag = 0;     // 0: no discount
  double discountRate = 0;  // the price as a fraction of the full one
  int playerCount = 0;      // how many each player may buy; 0: no limit
  int systemCount = 0;      // how many all players together may buy; 0: no limit
  int sortId = 0;
  SaleDay startTime, endTime;  // the first and the last day

  bool isOnSale(std::int64_t now) const;
  /// The price before the discount.
  std::int64_t fullPrice() const;
};

struct StoreRow {
  static constexpr const char* FILE = "tables/stores.json";
  int id = 0;  // shop type, from 1
  std::string shopName;
  std::vector<GoodsRow> goods;
};

namespace stores {

const config::Table<StoreRow>& all();
/// Null for goods that this shop does not have.
const GoodsRow* findGoods(int shopType, std::int64_t id);

}  // namespace stores
