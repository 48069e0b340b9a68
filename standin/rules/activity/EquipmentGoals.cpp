// The goals for a role's equipment. The gems in the pieces that it wears are counted; its other goals wait
// for what the game does not have.
#include "config/Items.h"
#include "rules/Equipment.h"
#include "rules/activity/Activities.h"

using pv::Json;

namespace standin {
namespace {

constexpr const char* GEMS = "5#";  // the kind of their goals

std::int64_t gemsOf(Role& role, std::int64_t grade) {
  std::int64_t count = 0;
  for (const auto& [part, piece] : wornBy(role))
    for (const std::uint32_t gem : piece.hole)
      if (gem != 0 && rowOf(gem).color >= grade) ++count;
  return count;
}

/// A goal is written as "kind#count#grade", and so is what the role has of it.
void countGems(Role& role, const Activity& activity) {
  if (activity.code != EActiveType::EActiveTypeTargetReward) return;
  const Json before = progressOf(role, activity);
  Json::List counts = before["exCondt"].list(), canGet = before["canGet"].list();
  std::erase_if(counts, [](const Json& count) { return count.toText().starts_with(GEMS); });
  for (const Json& tier : activity.viewData()["data"].list()) {
    const Json& goal = tier["condt"];
    if (!goal.toText().starts_with(GEMS)) continue;
    const auto numbers = entriesOf(goal);
    const std::int64_t needed = numbers.at(1).at(0), grade = numbers.at(2).at(0), gems = gemsOf(role, grade);
    counts.emplace_back(GEMS + std::to_string(gems) + "#" + std::to_string(grade));
    const auto isIn = [&](const Json::List& list) { return std::ranges::count(list, goal) > 0; };
    if (gems >= needed && !isIn(canGet) && !isIn(before["hadGet"].list())) canGet.push_back(goal);
  }
  const Json now = Json(before).set("exCondt", counts).set("canGet", canGet);
  if (now != before) setProgress(role, activity, now);
}

}  // namespace

ACTIVITY_RULES(EquipmentGoals) { onAsk(EActiveTemplate::EActiveTemplateRewardsStage, countGems); }

}  // namespace standin
