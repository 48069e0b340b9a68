#include <sstream>

#include "rules/activity/Activities.h"
#include "schema/remote/active.h"

using Proto::Game::IActiveProxy;

namespace standin {

/// One of the amounts of "10#20#30".
static std::int64_t drawAmount(Dice& dice, const std::string& amounts) {
  std::vector<std::int64_t> all;
  std::istringstream text(amounts);
  for (std::string amount; std::getline(text, amount, '#');) all.push_back(std::atoll(amount.c_str()));
  return dice.pick(all);
}

static void luckyDiamondGo(Role& role, const IActiveProxy::luckyDiamondGo&) {
  const Activity& activity = runningActivity(role.server(), EActiveType::EActiveTypeLuckyDiamond);
  const pv::Json& data = activity.viewData()["data"];
  const std::string condition = data["condt"].toText();  // "1,50": the second is the price in points
  const std::int64_t price = std::atoll(condition.substr(condition.find(',') + 1).c_str());
  pv::Json progress = progressOf(role, activity);
  const std::int64_t draws = progress["drawNum"].toInteger() + 1;
  require(price > 0 && draws * price <= progress["condt"].toInteger(), "活跃度不够");
  const std::int64_t amount = drawAmount(role.server().dice, data["rate"].at(0).toText());
  give(role, {boundIngots(amount)});
  setProgress(role, activity, progress.set("drawNum", draws).set("num", amount));
}

ACTIVITY_RULES(LuckyDiamond) { server.on(luckyDiamondGo); }

}  // namespace standin
