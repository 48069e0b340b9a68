#include <algorithm>

#include "engine/core/Clock.h"
#include "rules/activity/Activities.h"
#include "schema/remote/gamedef.h"

using Proto::Public::EGameBehaviorDef;
using pv::Json;

namespace standin {
namespace {

constexpr int SECONDS_A_MINUTE = 60;

/// The time from which on the minutes online are still to be counted.
struct Online {
  std::int64_t since = pv::Clock::now();
};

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
  const bool isOnce = behavior == EGameBehaviorDef::EGameBehaviorOnline ||
                      behavior == EGameBehaviorDef::EGameBehaviorActivity || condt <= 0;
  Json hadGet = claim.progress["hadGet"];
  require(done >= condt && !(isOnce && hadGet[key].toBool()), "还不能领取");
  tradeAndTell(claim.role,
               {.give = {item(static_cast<int>((*goal)["code"].toInteger()), (*goal)["num"].toInteger())}});
  if (isOnce)
    claim.progress.set("hadGet", hadGet.set(key, true));
  else
    claim.progress.set(key, done - condt);
}

void countMinutes(Role& role, const Activity& activity) {
  std::int64_t& since = role.session<Online>().since;
  const std::int64_t minutes = (pv::Clock::now() - since) / SECONDS_A_MINUTE;
  if (minutes == 0) return;
  since += minutes * SECONDS_A_MINUTE;
  const std::string key = std::to_string(number(EGameBehaviorDef::EGameBehaviorOnline));
  Json progress = progressOf(role, activity);
  setProgress(role, activity, progress.set(key, progress[key].toInteger() + minutes));
}

}  // namespace

ACTIVITY_RULES(CollectWord) {
  onClaim(EActiveTemplate::EActiveTemplateCollectWord, takeWord);
  onAsk(EActiveTemplate::EActiveTemplateCollectWord, countMinutes);
  server.onEntry(Entry::other, [](Role& role) { role.session<Online>(); });
}

}  // namespace standin
