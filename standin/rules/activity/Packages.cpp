#include "rules/activity/Activities.h"

namespace standin {

/// Each claim pays one of the packages that wait.
static void takePackage(ActivityClaim& claim) {
  const std::int64_t waiting = claim.progress["num"].toInteger();
  require(waiting > 0, "还没有可领取的礼包");
  giveRewards(claim.role, claim.activity.viewData()["rewards"]);
  claim.progress.set("num", waiting - 1).set("canTurn", waiting > 1 ? 1 : 0);
}

ACTIVITY_RULES(Packages) { onClaim(EActiveTemplate::EActiveTemplateGetRewardReachTarget, takePackage); }

}  // namespace standin
