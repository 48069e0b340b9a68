#include <algorithm>

#include "rules/activity/Activities.h"

namespace standin {
namespace {

/// Marks whether a day waits to be claimed.
void mark(pv::Json& progress) {
  progress.set("hrc_get", progress["get_day"].toInteger() < progress["num"].toInteger() ? 1 : 0);
}

/// Counts each day on which the role enters.
void countLogin(Role& role) {
  for (const Activity& activity : activitiesOf(role.server())) {
    if (activity.activeTemplate() != EActiveTemplate::EActiveTempLateContinueLogin || !activity.isRunning())
      continue;
    pv::Json progress = progressOf(role, activity);
    if (progress["day"] == pv::Json(today())) continue;
    const std::int64_t logins = progress["num"].toInteger() + (progress["day"].isNull() ? 0 : 1);
    progress.set("num", std::min(logins, std::ssize(activity.viewData()["rewards"].list())))
        .set("day", today());
    mark(progress);
    setProgress(role, activity, progress);
  }
}

/// Gives the contents of the next day's gift bags.
void claimDay(ActivityClaim& claim) {
  const std::int64_t day = claim.progress["get_day"].toInteger();
  require(day < claim.progress["num"].toInteger(), "还不能领取");
  const int career = static_cast<int>(getProperty(claim.role, PropertyIndex::P_JOB));
  const pv::Json& bags = claim.activity.viewData()["rewards"].at(static_cast<std::size_t>(day));
  std::vector<Cost> awards;
  for (const Reward& bag : FixedGiftBagConfig::parseRewards(bags.toText())) {
    const auto items = FixedGiftBagConfig::getItems(bag.id, career);
    std::ranges::copy(toAwards(items.empty() ? std::vector{bag} : items), std::back_inserter(awards));
  }
  give(claim.role, awards);
  claim.progress.set("get_day", day + 1);
  mark(claim.progress);
}

}  // namespace

ACTIVITY_RULES(SevenDayLogin) {
  onClaim(EActiveTemplate::EActiveTempLateContinueLogin, claimDay);
  server.onEntry(Entry::other, countLogin);
}

}  // namespace standin
