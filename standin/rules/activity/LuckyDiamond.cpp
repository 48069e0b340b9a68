/*
 * Answers a request to draw with a random amount of bound ingots. The points gathered are not
 * reduced; instead the draws made are counted, and all of them together must be covered by the
 * points.
 */
#include "rules/activity/Activities.h"
#include "schema/remote/active.h"

using Proto::Game::IActiveProxy;

namespace standin {

static constexpr std::int64_t USUAL_PRICE = 50;  // in points

static void luckyDiamondGo(Role& role, const IActiveProxy::luckyDiamondGo&) {
  const Activity& activity = runningActivity(role.server(), EActiveType::EActiveTypeLuckyDiamond);
  const pv::Json& data = activity.viewData()["data"];
  const auto condition = entriesOf(data["condt"]);  // "1,50": the second is the price
  const bool isPriced = !condition.empty() && condition[0].size() > 1;
  const std::int64_t price = isPriced ? condition[0][1] : USUAL_PRICE;
  pv::Json progress = progressOf(role, activity);
  const std::int64_t draws = progress["drawNum"].toInteger() + 1;
  // At a price of 50 the third draw needs 150 points in total. A price of zero or less refuses the
  // draw.
  require(price > 0 && draws * price <= progress["condt"].toInteger(), "活跃度不够");
  const std::int64_t amount = role.server().dice.pick(entriesOf(data["rate"].at(0))).at(0);
  give(role, {boundIngots(amount)});
  setProgress(role, activity, progress.set("drawNum", draws).set("num", amount));
}

ACTIVITY_RULES(LuckyDiamond) { server.on(luckyDiamondGo); }

}  // namespace standin
