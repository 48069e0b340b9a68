#include "rules/Trade.h"
#include "rules/activity/Activities.h"
#include "schema/remote/active.h"

using pv::Json;

namespace standin {
namespace {

/// Draws one of the amounts of "10,5#20,3". The second number is its weight.
std::int64_t anyAmount(Dice& dice, const Json& wheel) {
  const auto slots = entriesOf(wheel);
  std::vector<std::int64_t> weights;
  for (const auto& slot : slots) weights.push_back(slot.at(1));
  return slots[pickByWeight(dice, weights)][0];
}

void draw(Role& role, const Proto::Game::IActiveProxy::rebateDraw&) {
  const Activity& activity = runningActivity(role.server(), EActiveType::EActiveTypeRebateTurntable);
  const Json& data = activity.viewData()["data"];
  Json progress = progressOf(role, activity);
  const std::int64_t made = progress["drawNum"].toInteger();
  std::int64_t unlocked = 0;
  for (const auto& entry : entriesOf(data["condt"]))  // the number of a draw, and the recharge that it needs
    if (progress["condt"].toInteger() >= entry.at(1)) unlocked = std::max(unlocked, entry[0]);
  require(made < unlocked, "没有抽奖次数了");
  const std::int64_t won = anyAmount(role.server().dice, data["rate"].at(static_cast<std::size_t>(made)));
  give(role, {ingots(won)});
  setProgress(role, activity, progress.set("drawNum", made + 1).set("num", won));
}

}  // namespace

ACTIVITY_RULES(RebateTurntable) { server.on(draw); }

}  // namespace standin
