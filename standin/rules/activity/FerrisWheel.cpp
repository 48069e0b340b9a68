/*
 * Turns a wheel of prizes that a role pays for with turns, earned by spending ingots. earnTurns()
 * adds turns to the progress, and turn() uses them up, draws the prizes, gives them and pushes
 * their codes to the client. The progress also carries the count of turns since the last rare
 * prize from one claim to the next, under `hadGet`, which is a number here and no mark of
 * something taken.
 */
#include <algorithm>

#include "app/gamedefine/server/RuleDef.h"
#include "config/Items.h"
#include "rules/activity/Activities.h"
#include "schema/remote/cdlpublic.h"
#include "schema/remote/command.h"

using pv::Json;

namespace standin {
namespace {

constexpr double RARE_PERCENT = 3;

struct Prize {
  int code = 0;
  std::int64_t num = 0, max = 0;
};

/// The prizes in the order of the cabins: those for the role's career first. The first is the rare one.
std::vector<Prize> prizesOf(Role& role, const Json& rewards) {
  std::vector<Prize> own, common;
  for (const Json& reward : rewards.list()) {
    // Where the code is not a number, the one parsed from its text is used instead.
    const auto code = static_cast<int>(reward["code"].toInteger(std::atoi(reward["code"].toText().c_str())));
    const Prize prize{code, reward["num"].toInteger(), reward["max"].toInteger()};
    const int madeFor = rowOf(code).career;
    // Prizes made for another career are dropped, so roles of different careers can have different
    // wheels.
    if (madeFor == 0)
      common.push_back(prize);
    else if (madeFor == careerOf(role))
      own.push_back(prize);
  }
  std::ranges::copy(common, std::back_inserter(own));
  // Prizes beyond the last cabin are cut off and cannot be drawn.
  own.resize(std::min(own.size(), WHEEL_CABINS));
  return own;
}

void turn(ActivityClaim& claim) {
  const std::vector<Prize> prizes = prizesOf(claim.role, claim.activity.viewData()["rewards"]);
  const std::int64_t left = claim.progress["num"].toInteger(), times = claim.what["num"].toInteger();
  require(!prizes.empty() && times > 0 && times <= left, "转动次数不足");

  Dice& dice = claim.role.server().dice;
  std::int64_t sinceRare = claim.progress["hadGet"].toInteger();
  std::vector<Cost> awards;
  Proto::Public::SSeqInt codes;
  for (std::int64_t i = 0; i < times; ++i) {
    // With a `max` of 10, the tenth turn since the last rare prize is sure to bring it. Where
    // `max` is 0, nothing is counted and only luck decides.
    const bool isSure = prizes.front().max > 0 && ++sinceRare >= prizes.front().max;
    // A wheel with a single prize must take this way, as there is no other cabin to draw from.
    const bool isRare = isSure || prizes.size() == 1 || dice.percent(RARE_PERCENT);
    const Prize& prize =
        isRare ? prizes.front()
               : prizes[static_cast<std::size_t>(dice.between(1, static_cast<int>(prizes.size()) - 1))];
    if (isRare) sinceRare = 0;
    awards.push_back(item(prize.code, prize.num));
    // One code for each turn, in the order of the draws, even if prizes repeat.
    codes.intSeq.push_back(prize.code);
  }
  give(claim.role, awards);
  claim.role.push(Proto::Command::EPublicCommand::ECmdPublicFerrisWheel, codes);
  claim.progress.set("num", left - times).set("hadGet", sinceRare).set("canTurn", left > times ? 1 : 0);
}

/// Spending earns turns, unless this wheel counts what is recharged.
void earnTurns(Role& role, const IngotsSpent& spent) {
  for (const Activity& activity : activitiesOf(role.server())) {
    const std::int64_t cost = activity.viewData()["consume"].toInteger();
    // A wheel without a positive `consume` earns nothing here, which also keeps the division below
    // from dividing by zero.
    if (activity.activeTemplate() != EActiveTemplate::EActiveTemplateFerrisWheel || !activity.isRunning() ||
        cost <= 0)
      continue;
    Json progress = progressOf(role, activity);
    const std::int64_t before = progress["consume"].toInteger(), now = before + spent.count;
    // The rest carries over: at 200 for a turn, going from 350 to 450 gives 2 - 1 = 1 turn.
    const std::int64_t turns = progress["num"].toInteger() + now / cost - before / cost;
    setProgress(role, activity,
                progress.set("consume", now).set("num", turns).set("canTurn", turns > 0 ? 1 : 0));
  }
}

}  // namespace

ACTIVITY_RULES(FerrisWheel) {
  onClaim(EActiveTemplate::EActiveTemplateFerrisWheel, turn);
  server.listen(earnTurns);
}

}  // namespace standin
