// A dig draws a prize. It is paid when the client claims it, once its light has stopped there; what was not
// claimed is paid later.
#include <algorithm>

#include "app/gamedefine/server/RuleDef.h"
#include "rules/activity/Activities.h"
#include "schema/remote/player.h"

using Proto::Game::IPlayerProxy;
using pv::Json;

namespace standin {
namespace {

// Places of the numbers in the first entry of a prize's text, counted from 0.
enum Field : std::size_t { ITEM = 1, AMOUNT = 2, WEIGHT = 6 };

std::int64_t fieldOf(const Json& prize, Field field) {
  const auto entries = entriesOf(prize);
  // A field that is missing reads as 0, so a prize that is written too short has no weight.
  return entries.empty() || entries[0].size() <= field ? 0 : entries[0][field];
}

/// Draws a prize by the weights. The first is 0.
int anyPrize(Dice& dice, const Json::List& prizes) {
  std::vector<std::int64_t> weights;
  // Every prize gets a weight, even if it is 0, so that the place drawn is also the place in the
  // prize list.
  for (const Json& prize : prizes) weights.push_back(fieldOf(prize, WEIGHT));
  return static_cast<int>(pickByWeight(dice, weights));
}

// Uses up digs and notes what they drew in `found`, but gives nothing yet. claimFound() or
// payFound() does that later and empties the list.
std::vector<int> dig(Role& role, int code, std::int64_t times) {
  const Activity& activity = runningActivity(role.server(), static_cast<EActiveType>(code));
  // The client chooses the code, which may be that of a running activity of quite another kind.
  require(activity.activeTemplate() == EActiveTemplate::EActiveTemplateFindTreasure, "这里没有宝藏",
          Refusal::BAD_ARGUMENTS);
  Json progress = progressOf(role, activity);
  // `totalNum` counts all digs earned and `drawNum` all digs made: with 8 earned and 5 made, 3 are
  // left.
  const std::int64_t done = progress["drawNum"].toInteger(), left = progress["totalNum"].toInteger() - done;
  require(times > 0 && times <= std::min<std::int64_t>(left, MOST_DIGS), "寻宝次数不足");
  Json found = progress["found"];
  std::vector<int> drawn;
  for (std::int64_t i = 0; i < times; ++i) {
    drawn.push_back(anyPrize(role.server().dice, activity.viewData()["data"].list()));
    // Added to what still waits from earlier digs, so digging again before a claim loses nothing.
    found.add(drawn.back());
  }
  setProgress(role, activity,
              progress.set("drawNum", done + times).set("found", found).set("canTurn", left > times ? 1 : 0));
  return drawn;
}

// Works out the prizes from the places noted in `found`. Since only places are kept, changing the
// order of the prize list while some wait would change what they pay.
std::vector<Cost> foundIn(const Activity& activity, const Json& progress) {
  std::vector<Cost> prizes;
  for (const Json& number : progress["found"].list()) {
    const Json& prize = activity.viewData()["data"].at(static_cast<std::size_t>(number.toInteger()));
    prizes.push_back(item(static_cast<int>(fieldOf(prize, ITEM)), fieldOf(prize, AMOUNT)));
  }
  return prizes;
}

void claimFound(ActivityClaim& claim) {
  const auto prizes = foundIn(claim.activity, claim.progress);
  // Checked before anything is given, so with a full bag the finds stay in `found` for a later
  // claim.
  require(canTrade(claim.role, {.give = prizes}), "背包放不下了，宝物先替你留着");
  tradeAndTell(claim.role, {.give = prizes});
  claim.progress.set("found", Json::List());
}

/// The player has left the page, or the game, before the light stopped.
void payFound(Role& role, const Activity& activity) {
  Json progress = progressOf(role, activity);
  const auto prizes = foundIn(activity, progress);
  // Nobody has asked for this payment, so a full bag is no refusal here: the finds simply wait for
  // the next occasion.
  if (prizes.empty() || !canTrade(role, {.give = prizes})) return;
  tradeAndTell(role, {.give = prizes});
  setProgress(role, activity, progress.set("found", Json::List()));
}

void onLeft(Role& role, const RoleLeft&) {
  // It does not matter whether the activity still runs, since what was drawn before is still owed.
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.activeTemplate() == EActiveTemplate::EActiveTemplateFindTreasure) payFound(role, activity);
}

void earnDigs(Role& role, const IngotsSpent& spent) {
  for (const Activity& activity : activitiesOf(role.server())) {
    const std::int64_t cost = activity.viewData()["cost"].toInteger();
    // Goes by the code and not by the template, so a hunt with the same page but another code
    // earns no digs from spending.
    if (activity.code != EActiveType::EActiveTypeFindTreasureConsume || !activity.isRunning() || cost <= 0)
      continue;
    Json progress = progressOf(role, activity);
    const std::int64_t before = progress["inNum"].toInteger(), now = before + spent.count;
    // At 50 for a dig, going from 120 to 160 gives 3 - 2 = 1 dig, and the remaining 10 count
    // towards the next.
    const std::int64_t digs = progress["totalNum"].toInteger() + now / cost - before / cost;
    // Digs already made stay in `totalNum`, so having some there does not mean that one is left.
    const bool canDig = digs > progress["drawNum"].toInteger();
    setProgress(role, activity,
                progress.set("inNum", now).set("totalNum", digs).set("canTurn", canDig ? 1 : 0));
  }
}

IPlayerProxy::findTreasure::Results digOnce(Role& role, const IPlayerProxy::findTreasure& ask) {
  // dig() either refuses or returns as many places as were asked for, so there is a first one.
  return {.index = dig(role, ask.activeType, 1).front()};
}

IPlayerProxy::batchFindTreasure::Results digOften(Role& role, const IPlayerProxy::batchFindTreasure& ask) {
  return {.returnIndex = dig(role, ask.activeCode, ask.num)};
}

}  // namespace

ACTIVITY_RULES(FindTreasure) {
  server.on(digOnce);
  server.on(digOften);
  onClaim(EActiveTemplate::EActiveTemplateFindTreasure, claimFound);
  onAsk(EActiveTemplate::EActiveTemplateFindTreasure, payFound);
  server.listen(onLeft);
  server.listen(earnDigs);
}

}  // namespace standin
