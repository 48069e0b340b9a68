/*
 * Reads what growth costs in material and works out a percentage of the cost at one stage.
 */
#include "config/Growth.h"

#include <cmath>

#include "config/Table.h"

static void readFields(config::Fields& field, GrowthRow& row) {
  field("id", row.id);
  field("welfareType", row.welfareType);
  field("itemCode", row.itemCode);
  field("amounts", row.amounts);
}

namespace growthReader {

const GrowthRow* findByWelfare(std::int64_t welfareType) {
  for (const GrowthRow& row : config::table<GrowthRow>())
    if (row.welfareType == welfareType) return &row;
  return nullptr;
}

// Stage 1 takes the first amount: if that is 30, then 25 percent is 7.5, which is rounded up to 8.
std::optional<Reward> getShare(const GrowthRow& row, int stage, double percent) {
  constexpr int item = 3;  // `ERewardItem`
  constexpr int pet = 7;
  if (stage == 0 && row.id == pet) stage = 1;
  if (stage < 1 || stage > std::ssize(row.amounts)) return {};
  // To divide last keeps 7 % of 100 from becoming 8.
  const double amount = std::ceil(row.amounts[static_cast<std::size_t>(stage - 1)] * percent / 100);
  // Written as a negation so that NaN is turned away too. It has to come before the cast, which is
  // undefined for a value that does not fit.
  if (!(amount >= 1 && amount <= INT32_MAX)) return {};
  return Reward{item, row.itemCode, static_cast<std::int64_t>(amount)};
}

}  // namespace growthReader
