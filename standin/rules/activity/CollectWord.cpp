/*
 * Counts the minutes a role is online and the coins it gains, and pays a goal when the role claims
 * it. The timer and the listener registered below feed count(), which adds to a total in the
 * progress of each running activity of this template. takeWord() later reads that total. The two
 * meet only through the key, the number of the behavior written as text, which is also the `type`
 * of a goal, so both must form it in the same way.
 */
#include <algorithm>

#include "rules/activity/Activities.h"
#include "schema/remote/gamedef.h"

using Proto::Public::EGameBehaviorDef;
using pv::Json;

namespace standin {
namespace {

constexpr auto TEMPLATE = EActiveTemplate::EActiveTemplateCollectWord;
constexpr double A_MINUTE = 60;

/// Some goals count once; the others begin anew with what is left over.
void takeWord(ActivityClaim& claim) {
  const auto& goals = claim.activity.viewData()["data"].list();
  const Json& type = claim.what["type"];
  const auto goal = std::ranges::find(goals, type, [](const Json& each) { return each["type"]; });
  const auto behavior = static_cast<EGameBehaviorDef>(type.toInteger());
  require(goal != goals.end() && behavior != EGameBehaviorDef::EGameBehaviorEquipCopy, "没有这项奖励",
          Refusal::BAD_ARGUMENTS);
  const std::string key = std::to_string(type.toInteger());
  const std::int64_t done = claim.progress[key].toInteger(), condt = (*goal)["condt"].toInteger();
  // A goal without a positive `condt` must count as done once: nothing would be subtracted for it
  // below, so it could be claimed again and again.
  const bool isOnce = behavior == EGameBehaviorDef::EGameBehaviorOnline ||
                      behavior == EGameBehaviorDef::EGameBehaviorActivity || condt <= 0;
  Json hadGet = claim.progress["hadGet"];
  require(done >= condt && !(isOnce && hadGet[key].toBool()), "还不能领取");
  tradeAndTell(claim.role,
               {.give = {item(static_cast<int>((*goal)["code"].toInteger()), (*goal)["num"].toInteger())}});
  // A one-time goal is marked in `hadGet` and keeps its total. Another loses only what it asked
  // for: with 130 counted and a `condt` of 100, 30 stay for the next round.
  if (isOnce)
    claim.progress.set("hadGet", hadGet.set(key, true));
  else
    claim.progress.set(key, done - condt);
}

void count(Role& role, EGameBehaviorDef behavior, std::int64_t added) {
  const std::string key = std::to_string(number(behavior));
  for (const Activity& activity : activitiesOf(role.server())) {
    // Each running activity of the template keeps its own total, so one gain can count in several.
    if (activity.activeTemplate() != TEMPLATE || !activity.isRunning()) continue;
    Json progress = progressOf(role, activity);
    setProgress(role, activity, progress.set(key, progress[key].toInteger() + added));
  }
}

}  // namespace

ACTIVITY_RULES(CollectWord) {
  onClaim(TEMPLATE, takeWord);
  server.onEntry(Entry::other, [](Role& role) {
    role.every(A_MINUTE, [](Role& self) { count(self, EGameBehaviorDef::EGameBehaviorOnline, 1); });
  });
  server.listen([](Role& role, const CoinsGained& gain) {
    // Coins that come to a role while it is offline do not count.
    if (role.isOnline()) count(role, EGameBehaviorDef::EGameBehaviorGenMoney, gain.count);
  });
}

}  // namespace standin
