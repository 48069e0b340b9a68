#include "config/Growth.h"
#include "rules/activity/Activities.h"

namespace standin {

/// Nobody has raised anything in this world, so the next step is always the first.
static void giveMaterial(ActivityClaim& claim) {
  require(claim.progress["hrc_get"].toInteger() == 1, "还不能领取");
  const pv::Json& viewData = claim.activity.viewData();
  const GrowthRow* growth = growthReader::findByWelfare(viewData["type"].toInteger(1));
  const auto share = growth ? growthReader::getShare(*growth, 0, viewData["num"].toNumber(1)) : std::nullopt;
  require(share.has_value(), "没有可领取的材料");
  tradeAndTell(claim.role, {.give = toAwards({*share})});
  claim.progress.set("hrc_get", 0).set("hide", 1);
}

ACTIVITY_RULES(UpgradeWelfare) { onClaim(EActiveTemplate::EActiveTempLateUpgradeWelfare, giveMaterial); }

}  // namespace standin
