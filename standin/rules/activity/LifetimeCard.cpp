/*
 * Pays the daily reward of a card that has been opened. A claim clears the flags and stores the
 * day; renew sets them again once that day is over, whether it is reached by a question, on entry
 * or when a new day begins.
 */
#include "rules/activity/Activities.h"

namespace standin {
namespace {

constexpr auto CARD = EActiveTemplate::EActiveTemplateLifetimeCards;

void claimToday(ActivityClaim& claim) {
  require(claim.progress["isOpen"].toInteger() == 1, "至尊卡还没有激活");
  require(claim.progress["canGet"].toInteger() == 1, "今天已经领过了");
  giveRewards(claim.role, claim.activity.viewData()["rewards"]);
  claim.progress.set("canGet", 0).set("hrc_get", 0).set("day", today());
}

/// An open card pays again on each day after the last claim.
void renew(Role& role, const Activity& activity) {
  pv::Json progress = progressOf(role, activity);
  // Day 0 means that no claim waits for renewal, so a card already renewed is left alone.
  if (progress["day"].toInteger() == 0 || !isNewDay(progress["day"].toInteger())) return;
  setProgress(role, activity, progress.set("canGet", 1).set("hrc_get", 1).set("day", 0));
}

void renewAll(Role& role) {
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.activeTemplate() == CARD && activity.isRunning()) renew(role, activity);
}

}  // namespace

ACTIVITY_RULES(LifetimeCard) {
  onClaim(CARD, claimToday);
  onAsk(CARD, renew);
  server.onEntry(Entry::other, renewAll);
  server.listen([](Role& role, const DayBegun&) { renewAll(role); });
}

}  // namespace standin
