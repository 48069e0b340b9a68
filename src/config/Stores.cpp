/*
 * Reads shops with their goods and works out sale periods and undiscounted prices. A missing sale
 * day has year 0, which start and end turn into 0 seconds, and isOnSale takes that as no limit on
 * that side.
 */
#include "config/Stores.h"

#include <cmath>

#include "engine/core/Clock.h"

/// A list of year, month and day; 0 for none.
static void readValue(const config::Value& value, SaleDay& day) {
  if (!value.isList()) return;
  std::vector<int> numbers;
  value.to(numbers);
  if (numbers.size() != 3) value.fail("no day");
  day = {numbers[0], numbers[1], numbers[2]};
}

static void readFields(config::Fields& field, GoodsRow& row) {
  field("id", row.id);
  field("itemId", row.itemId);
  field("itemName", row.itemName);
  field("moneyType", row.moneyType);
  field("moneyCount", row.moneyCount, {0, 1'000'000'000});
  field("discountFlag", row.discountFlag);
  field("discountRate", row.discountRate);
  field("playerCount", row.playerCount);
  field("systemCount", row.systemCount);
  field("sortId", row.sortId);
  field("startTime", row.startTime);
  field("endTime", row.endTime);
}

static void readFields(config::Fields& field, StoreRow& row) {
  field("id", row.id);
  field("shopName", row.shopName);
  field("goods", row.goods);
}

std::int64_t SaleDay::start() const { return year == 0 ? 0 : pv::Clock::seconds({year, month, day}); }

std::int64_t SaleDay::end() const {
  return year == 0 ? 0 : pv::Clock::seconds({year, month, day, 23, 59, 59});
}

bool GoodsRow::isOnSale(std::int64_t now) const {
  // A missing first day needs no test, since 0 is not above a present time; a missing last day
  // does, as 0 > now would end the sale.
  return startTime.start() <= now && (endTime.end() == 0 || endTime.end() > now);
}

std::int64_t GoodsRow::fullPrice() const {
  constexpr double LEAST_RATE = 0.01;  // a rate that can't be meant counts as no discount
  constexpr double ROUNDING = 1e-6;    // 21 / 0.7 is a little more than 30
  if (discountFlag == 0 || discountRate < LEAST_RATE) return moneyCount;
  // Rounds up: 25 / 0.3 is 83.33 and gives 84. A price of 1'000'000'000 at rate 0.01 gives
  // 100'000'000'000, too much for an int, hence the 64 bits.
  return static_cast<std::int64_t>(std::ceil(moneyCount / discountRate - ROUNDING));
}

namespace stores {

const config::Table<StoreRow>& all() { return config::table<StoreRow>(); }

const GoodsRow* findGoods(int shopType, std::int64_t id) {
  const StoreRow* store = all().find(shopType);
  if (!store) return nullptr;
  // The pointer leads into the store's own list, so it is valid only as long as that table.
  const auto found = std::ranges::find(store->goods, id, &GoodsRow::id);
  return found == store->goods.end() ? nullptr : &*found;
}

}  // namespace stores
