// The road of prizes: spent ingots are steps, and each cell that was passed can be claimed once.
#include <algorithm>

#include "rules/activity/Activities.h"

using pv::Json;

namespace standin {
namespace {

constexpr auto TEMPLATE = EActiveTemplate::EACtiveTemplateGridTreasure;
// No role gets past this cell, whatever it spends.
constexpr std::int64_t END = 31;
constexpr int ITEM = 1, REBATE = 2;  // types of cells

/// The steps of a day count anew.
Json todaysProgress(Role& role, const Activity& activity) {
  Json progress = progressOf(role, activity);
  // Only the steps of the day go back to 0. The position in `data` and the ingots counted in
  // `spent` stay.
  if (isNewDay(progress["day"].toInteger())) progress.set("day", today()).set("num", 0);
  return progress;
}

void renewSteps(Role& role, const Activity& activity) {
  const Json progress = todaysProgress(role, activity);
  // Stores the progress only if a new day has changed it.
  if (progress != progressOf(role, activity)) setProgress(role, activity, progress);
}

/// For a page that is open at midnight.
void renewAll(Role& role, const DayBegun&) {
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.activeTemplate() == TEMPLATE && activity.isRunning()) renewSteps(role, activity);
}

void walk(Role& role, const Activity& activity, std::int64_t spent) {
  const std::int64_t cost = activity.viewData()["cost"].toInteger();
  if (cost <= 0) return;
  // Must start from today's progress, or the steps of yesterday would use up the limit of today.
  Json progress = todaysProgress(role, activity);
  const std::int64_t before = progress["spent"].toInteger(), now = before + spent;
  const std::int64_t walked = progress["num"].toInteger(), position = progress["data"].toInteger();
  // The least of three: steps earned, steps left today and cells left. At 100 a step, going from
  // 250 to 650 earns 4; with 3 of 5 walked today 2 are left, and from cell 30 only 1 is taken. The
  // others are not kept, since `spent` moves on all the same.
  const std::int64_t steps =
      std::min({now / cost - before / cost, activity.viewData()["num"].toInteger() - walked, END - position});
  // `spent` measures the steps and keeps growing, while `cost` is what the next rebate is counted
  // from and goes back to 0 when one is taken.
  progress.set("spent", now).set("cost", progress["cost"].toInteger() + spent);
  setProgress(role, activity, progress.set("num", walked + steps).set("data", position + steps));
}

void onSpent(Role& role, const IngotsSpent& spent) {
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.activeTemplate() == TEMPLATE && activity.isRunning() &&
        activity.viewData()["type"] == Json(1))
      walk(role, activity, spent.count);
}

/// Takes what waits in the cells that were passed. A rebate returns a part of what was spent since the last
/// one. Of several that wait, each counts what its part of the way has cost.
std::vector<Reward> emptyCells(const Activity& activity, Json& progress) {
  const auto& cells = activity.viewData()["data"].list();
  // Cells are numbered from 1, as the position is, hence the `number - 1` wherever the list is
  // read.
  const auto reached = std::min(progress["data"].toInteger(), std::ssize(cells));
  Json hadGet = progress["hadGet"];
  const auto isTaken = [&](std::int64_t number) {
    return std::ranges::count(hadGet.list(), Json(number)) > 0;
  };
  const auto typeOf = [&](std::int64_t number) {
    return cells[static_cast<std::size_t>(number - 1)]["type"];
  };
  std::int64_t spent = progress["cost"].toInteger(), lastRebate = 0, lastWaiting = 0;
  // Finds the last rebate already taken and the last one that waits. The way between them is what
  // the ingots in `cost` are spread over.
  for (std::int64_t number = 1; number <= reached; ++number)
    if (typeOf(number) == Json(REBATE)) (isTaken(number) ? lastRebate : lastWaiting) = number;

  std::vector<Reward> rewards;
  for (std::int64_t number = 1; number <= reached; ++number) {
    const Json& cell = cells[static_cast<std::size_t>(number - 1)];
    if (isTaken(number)) continue;
    if (cell["type"] == Json(ITEM)) {
      std::ranges::copy(FixedGiftBagConfig::parseRewards(cell["rewards"].toText()),
                        std::back_inserter(rewards));
    } else if (cell["type"] == Json(REBATE)) {
      // With 900 spent and rebates waiting at cells 5 and 20, the first counts 900 * 5 / 20 = 225.
      // The second counts the remaining 675 * 15 / 15, so rounding loses nothing of the sum.
      const std::int64_t part = spent * (number - lastRebate) / (lastWaiting - lastRebate);
      rewards.push_back(diamonds(part * cell["rebate"].toInteger() / 100));
      spent -= part;
      lastRebate = number;
      // The local `spent` still holds what the later rebates have to share, so `cost` can be
      // cleared at the first.
      progress.set("cost", 0);
    } else {
      // Cells of other types hold nothing and are not marked as taken.
      continue;
    }
    hadGet.add(number);
  }
  progress.set("hadGet", hadGet);
  return rewards;
}

void claimCells(ActivityClaim& claim) {
  const std::vector<Reward> rewards = emptyCells(claim.activity, claim.progress);
  // Also refuses when all the cells that were reached have been emptied before.
  require(!rewards.empty(), "还没有可领取的奖励");
  tradeAndTell(claim.role, {.give = toAwards(rewards)});
}

void mailCells(Role& role, const ActivityEnded& ended) {
  if (ended.activity.activeTemplate() != TEMPLATE) return;
  Json progress = progressOf(role, ended.activity);
  // The marks that emptyCells() sets are not stored here, as the progress begins anew after this
  // notice.
  mailRewards(role, ended.activity, emptyCells(ended.activity, progress));
}

}  // namespace

ACTIVITY_RULES(GridGame) {
  onClaim(TEMPLATE, claimCells);
  onAsk(TEMPLATE, renewSteps);
  server.listen(renewAll);
  server.listen(onSpent);
  server.listen(mailCells);
}

}  // namespace standin
