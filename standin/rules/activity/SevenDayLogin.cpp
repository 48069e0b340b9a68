#include <algorithm>

#include "rules/activity/Activities.h"

namespace standin {
namespace {

std::int64_t daysOf(const Activity& activity) { return std::ssize(activity.viewData()["rewards"].list()); }

/// Marks whether a day waits to be claimed, and whether all were.
void mark(const Activity& activity, pv::Json& progress) {
  const std::int64_t claimed = progress["get_day"].toInteger();
  progress.set("hrc_get", claimed < progress["num"].toInteger() ? 1 : 0);
  if (claimed >= daysOf(activity)) progress.set("hide", 1);
}

/// Counts each day on which the role is in the game.
void countLogin(Role& role) {
  for (const Activity& activity : activitiesOf(role.server())) {
    if (activity.activeTemplate() != EActiveTemplate::EActiveTempLateContinueLogin || !activity.isRunning())
      continue;
    pv::Json progress = progressOf(role, activity);
    if (!isNewDay(progress["day"].toInteger())) continue;
    const std::int64_t logins = progress["num"].toInteger() + (progress["day"].isNull() ? 0 : 1);
    progress.set("num", std::min(logins, daysOf(activity))).set("day", today());
    mark(activity, progress);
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
  mark(claim.activity, claim.progress);
}

}  // namespace

ACTIVITY_RULES(SevenDayLogin) {
  onClaim(EActiveTemplate::EActiveTempLateContinueLogin, claimDays);
  server.onEntry(Entry::other, countLogin);
  server.listen([](Role& role, const DayBegun&) { countLogin(role); });
}

}  // namespace standin
