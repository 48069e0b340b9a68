// The welfare of the seven days. Each reward can be claimed as often as its "totalNum" says.
#include <algorithm>

#include "rules/activity/Activities.h"

using pv::Json;

namespace standin {
namespace {

void claimWelfare(ActivityClaim& claim) {
  const Json& condt = claim.what["condt"];
  const Json before = claim.progress;
  claimByCondition(claim);

  Json::List claims = before["condt_arry"].list();
  auto own = std::ranges::find(claims, condt, [](const Json& each) { return each["exCondt"]; });
  if (own == claims.end()) own = claims.insert(own, Json().set("exCondt", condt));
  const std::int64_t count = (*own)["totalNum"].toInteger() + 1;
  own->set("totalNum", count);
  const auto& tiers = claim.activity.viewData()["data"].list();
  const auto tier = std::ranges::find(tiers, condt, [](const Json& each) { return each["condt"]; });
  if (count < (*tier)["totalNum"].toInteger()) claim.progress = before;
  claim.progress.set("condt_arry", std::move(claims));
}

}  // namespace

ACTIVITY_RULES(SevenDayWelfare) { onClaim(EActiveType::EActiveTypeAccumulateForSevenDay, claimWelfare); }

}  // namespace standin
