// The free meal, once a day. It is no page of the activity window, and so has no file among the samples.
#include "rules/Properties.h"
#include "rules/activity/Activities.h"
#include "schema/remote/entityupdate.h"

namespace standin {
namespace {

constexpr int STAMINA_OF_A_MEAL = 50;
constexpr std::int64_t NEVER_ENDS = 4102444800;  // in 2100

struct Stamina {
  int points = 0;
  SAVED(Stamina, points);
};

void pushStamina(Role& role, bool isNews) {
  pushBalance(role, Proto::Public::EEntityAttribute::EAttributeEquipCopyEnergy, role.state<Stamina>().points,
              isNews);
}

void eat(ActivityClaim& claim) {
  require(isNewDay(claim.progress["day"].toInteger()), "今天已经吃过了");
  claim.role.state<Stamina>().points += STAMINA_OF_A_MEAL;
  pushStamina(claim.role, /*isNews=*/true);
  const auto& actor = claim.role.actor;
  setProperties(claim.role, {{PropertyIndex::P_HP, actor.maxHp}, {PropertyIndex::P_MP, actor.maxMp}});
  claim.progress.set("hadGet", true).set("day", today());
}

/// The client shows the icon once it gets the activity again.
void offer(Role& role) {
  pushActivity(role, runningActivity(role.server(), EActiveType::EActiveTypeGiveStrength));
}

/// A new day brings a new meal. Returns false if today's has been eaten or offered.
bool renew(Role& role) {
  const Activity& meal = runningActivity(role.server(), EActiveType::EActiveTypeGiveStrength);
  pv::Json progress = progressOf(role, meal);
  if (progress["hadGet"] != pv::Json(true) || !isNewDay(progress["day"].toInteger())) return false;
  setProgress(role, meal, progress.set("hadGet", false));
  return true;
}

}  // namespace

ACTIVITY_RULES(BigMeal) {
  constexpr EActiveType code = EActiveType::EActiveTypeGiveStrength;
  activitiesOf(server).push_back({.id = number(code),
                                  .code = code,
                                  .name = "体力大餐",
                                  .endDt = NEVER_ENDS,
                                  .progress = pv::Json().set("hadGet", false)});
  onClaim(code, eat);
  server.onEntry(Entry::other, [](Role& role) {
    pushStamina(role, /*isNews=*/false);
    role.after(0, [](Role& self) {  // after the list of activities
      renew(self);
      offer(self);
    });
  });
  server.listen([](Role& role, const DayBegun&) {
    if (renew(role)) offer(role);
  });
}

}  // namespace standin
