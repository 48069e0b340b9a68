#include "rules/activity/Activities.h"

namespace standin {

/// Pays back a share of today's recharge, once.
static void payRebate(ActivityClaim& claim) {
  const std::int64_t recharged = claim.progress["num"].toInteger(),
                     percent = claim.activity.viewData()["num"].toInteger();
  const std::int64_t rebate = recharged * percent / 100;
  require(rebate > 0 && !claim.progress["hadGet"].toBool(), "现在没有可领的返利");
  give(claim.role, {ingots(rebate)});
  claim.progress.set("hadGet", true);
}

ACTIVITY_RULES(DailyRebate) { onClaim(EActiveTemplate::EActiveTemplateDailyChargeRebate, payRebate); }

}  // namespace standin
