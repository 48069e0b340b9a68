/*
 * Pays a role a percentage of the recharge that its progress has counted, then marks it as taken.
 */
#include "rules/activity/Activities.h"

namespace standin {

/// Pays back a share of today's recharge, once.
static void payRebate(ActivityClaim& claim) {
  const double recharged = claim.progress["num"].toNumber(),
               percent = claim.activity.viewData()["num"].toNumber();
  // The fraction is dropped: 99 at 10 percent pay 9, while 9 pay 0 and are refused.
  const auto rebate = static_cast<std::int64_t>(recharged * percent / 100);
  require(rebate > 0 && !claim.progress["hadGet"].toBool(), "现在没有可领的返利");
  tradeAndTell(claim.role, {.give = {ingots(rebate)}});
  claim.progress.set("hadGet", true);
}

ACTIVITY_RULES(DailyRebate) { onClaim(EActiveTemplate::EActiveTemplateDailyChargeRebate, payRebate); }

}  // namespace standin
