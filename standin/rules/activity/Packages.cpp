/*
 * Gives a package whenever a running total reaches another multiple of its target. Ingots spent
 * and minutes online both go through countAll, which finds the running activities and their
 * matching conditions, and count then adds to the total and saves the packages won. They wait in
 * "num" until takePackage pays them out one at a time.
 */
#include "rules/activity/Activities.h"

using Proto::Public::EActiveTemplate5ConditionType;
using pv::Json;

namespace standin {
namespace {

using enum EActiveTemplate5ConditionType;
constexpr auto TEMPLATE = EActiveTemplate::EActiveTemplateGetRewardReachTarget;
constexpr double A_MINUTE = 60;

/// Each claim pays one of the packages that wait.
void takePackage(ActivityClaim& claim) {
  const std::int64_t waiting = claim.progress["num"].toInteger();
  require(waiting > 0, "还没有可领取的礼包");
  giveRewards(claim.role, claim.activity.viewData()["rewards"]);
  claim.progress.set("num", waiting - 1).set("canTurn", waiting > 1 ? 1 : 0);
}

/// Every time the count passes a multiple of the condition, there is one more package.
void count(Role& role, const Activity& activity, const Json& condition, std::int64_t added) {
  Json progress = progressOf(role, activity);
  Json::List counts = progress["data"].list();
  std::int64_t packages = progress["num"].toInteger();
  for (Json& each : counts) {
    // Only totals already present in the progress grow; no entry is added for a type that is
    // missing.
    if (each["type"] != condition["type"]) continue;
    const std::int64_t before = each["num"].toInteger(), now = before + added;
    // With a step of 100, a total going from 80 to 330 passes 100, 200 and 300 and brings three
    // packages. The total is kept whole, so the 30 left over count towards the next one. A step of
    // 0 would divide by zero.
    if (const std::int64_t step = condition["condt"].toInteger(); step > 0)
      packages += now / step - before / step;
    each.set("num", now);
  }
  progress.set("data", std::move(counts)).set("num", packages).set("canTurn", packages > 0 ? 1 : 0);
  setProgress(role, activity, progress);
}

void countAll(Role& role, EActiveTemplate5ConditionType what, std::int64_t added) {
  for (const Activity& activity : activitiesOf(role.server())) {
    if (activity.activeTemplate() != TEMPLATE || !activity.isRunning()) continue;
    for (const Json& condition : activity.viewData()["data"].list())
      if (condition["type"] == Json(number(what))) count(role, activity, condition, added);
  }
}

}  // namespace

ACTIVITY_RULES(Packages) {
  onClaim(TEMPLATE, takePackage);
  server.listen([](Role& role, const IngotsSpent& spent) {
    countAll(role, EActiveTemplate5ConditionTypeConsume, spent.count);
  });
  // The timer belongs to the role and is set on entry, adding one minute at a time.
  server.onEntry(Entry::other, [](Role& role) {
    role.every(A_MINUTE, [](Role& self) { countAll(self, EActiveTemplate5ConditionTypeOnlineTime, 1); });
  });
}

}  // namespace standin
