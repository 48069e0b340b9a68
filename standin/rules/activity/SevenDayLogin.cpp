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

/// A claim names no day: it pays all days that wait, and so also the one that the player looks at.
void claimDays(ActivityClaim& claim) {
  const std::int64_t claimed = claim.progress["get_day"].toInteger();
  const std::int64_t reached = claim.progress["num"].toInteger();
  require(claimed < reached, "还不能领取");
  std::vector<Cost> awards;
  for (std::int64_t day = claimed; day < reached; ++day) {
    const pv::Json& bags = claim.activity.viewData()["rewards"].at(static_cast<std::size_t>(day));
    for (const Reward& bag : FixedGiftBagConfig::parseRewards(bags.toText())) {
      const auto items = FixedGiftBagConfig::getItems(bag.id, careerOf(claim.role));
      std::ranges::copy(toAwards(items.empty() ? std::vector{bag} : items), std::back_inserter(awards));
    }
  }
  tradeAndTell(claim.role, {.give = awards});
  claim.progress.set("get_day", reached);
  mark(claim.progress);
}

}  // namespace

ACTIVITY_RULES(SevenDayLogin) {
  onClaim(EActiveTemplate::EActiveTempLateContinueLogin, claimDays);
  server.onEntry(Entry::other, countLogin);
}

}  // namespace standin
