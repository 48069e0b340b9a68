// The games of the fair, and what it returns of the ingots that a role spends.
#include <algorithm>
#include <cmath>

#include "app/gamedefine/server/RuleDef.h"
#include "engine/core/Clock.h"
#include "rules/Mails.h"
#include "rules/activity/Activities.h"

using pv::Json;

namespace standin {
namespace {

constexpr double RARE_PERCENT = 4;

// Turns ingots into bound ingots, `times` as many as they cost: a cost of 100 at 1.5 gives 150.
// The progress counts the touches made so far.
void touchGold(ActivityClaim& claim) {
  const Json& viewData = claim.activity.viewData();
  const std::int64_t touches = claim.progress["num"].toInteger() + 1, most = viewData["num"].toInteger();
  // `touches` includes this one, so with a limit of 5 the fifth is still allowed and the sixth is
  // refused.
  require(touches <= most, "点金的次数用完了");
  const std::int64_t cost = viewData["cost"].toInteger();
  const auto won = static_cast<std::int64_t>(static_cast<double>(cost) * viewData["times"].toNumber());
  tradeAndTell(claim.role, {.take = {ingots(cost)}, .give = {boundIngots(won)}});
  claim.progress.set("num", touches);
}

/// An egg holds one of the common prizes, and now and then a rare one, if there are both.
Cost openEgg(Dice& dice, const Json::List& prizes) {
  std::vector<Cost> common, rare;
  for (const Json& prize : prizes)
    (prize["rare"] == Json(1) ? rare : common)
        .push_back(item(static_cast<int>(prize["code"].toInteger()), prize["num"].toInteger()));
  // Without rare prizes the roll has no effect, and without common ones the line below takes a
  // rare one whatever was rolled.
  const bool isRare = dice.percent(RARE_PERCENT) && !rare.empty();
  return dice.pick(isRare || common.empty() ? rare : common);
}

void smashEggs(ActivityClaim& claim) {
  const std::int64_t eggs = claim.progress["num"].toInteger(), num = claim.what["num"].toInteger();
  // The number comes from the client, so it is held to the eggs that the role has and to the most
  // for one request.
  require(num > 0 && num <= std::min<std::int64_t>(eggs, MOST_EGGS), "金蛋不够了");
  // Adds up equal prizes, so that an item drawn from several eggs is given as one entry with the
  // whole count.
  std::map<int, std::int64_t> won;
  for (std::int64_t egg = 0; egg < num; ++egg) {
    const Cost prize = openEgg(claim.role.server().dice, claim.activity.viewData()["rewards"].list());
    won[prize.id] += prize.count;
  }
  std::vector<Cost> prizes;
  for (const auto& [itemId, count] : won) prizes.push_back(item(itemId, count));
  givePrizes(claim.role, EGG_PRIZES, prizes);
  claim.progress.set("num", eggs - num).set("canTurn", eggs > num ? 1 : 0);
}

/// Every so many ingots spent earn an egg.
void earnEggs(Role& role, const Activity& activity, std::int64_t spent) {
  const std::int64_t perEgg = activity.viewData()["perEgg"].toInteger();
  // Also keeps the divisions below from dividing by zero.
  if (perEgg <= 0) return;
  Json progress = progressOf(role, activity);
  const std::int64_t before = progress["consume"].toInteger(), now = before + spent;
  // `consume` is a running total, so what is left over counts towards the next egg. With 100 for
  // an egg, going from 250 to 330 gives 3 - 2 = 1 egg.
  const std::int64_t eggs = progress["num"].toInteger() + now / perEgg - before / perEgg;
  setProgress(role, activity, progress.set("consume", now).set("num", eggs).set("canTurn", eggs > 0 ? 1 : 0));
}

const Json::List& bagsOf(const Activity& activity) { return activity.viewData()["data"].list(); }

/// What the bags return and has not come back yet. Older saves count the bags that they have paid.
std::int64_t sharesIn(const Activity& activity, const Json& progress) {
  // Starts below zero by what was already returned, then adds the share of each bag, rounded up.
  // Amounts of 105 at 10 percent and 50 at 20 percent make 11 + 10 = 21; if 11 were returned
  // before, 10 are due.
  std::int64_t due = -progress["returned"].toInteger();
  for (auto bag = static_cast<std::size_t>(progress["paidDays"].toInteger()); bag < bagsOf(activity).size();
       ++bag)
    due += static_cast<std::int64_t>(std::ceil(progress["condt_arry"].at(bag).toNumber() *
                                               bagsOf(activity)[bag]["rate"].toNumber() / 100));
  // Without this floor, a save that has returned more than its unpaid bags hold would give a
  // negative payment.
  return std::max<std::int64_t>(due, 0);
}

/// A day's share comes back on the next day. That begins for the player as all his days do, though the bags
/// change at midnight in Beijing.
void payBags(Role& role, const Activity& activity) {
  const Json progress = progressOf(role, activity);
  const std::int64_t due = sharesIn(activity, progress);
  // `day` is the day of the last spending, set by fillBag(), so nothing comes back on the day on
  // which it was spent.
  if (due == 0 || !isNewDay(progress["day"].toInteger())) return;
  give(role, {ingots(due)});
  role.tip("先前花的元宝，福袋返还" + std::to_string(due));
  sendMail(role, {.sender = activity.name,
                  .title = "返还" + std::to_string(due) + "元宝",
                  .text = "先前花掉的元宝，福袋照比例还给你，已经放进你的钱袋。"});
  // Raising `returned` by the same amount brings sharesIn() down to 0, so the many callers of this
  // method cannot pay a share twice.
  setProgress(role, activity, Json(progress).set("returned", progress["returned"].toInteger() + due));
}

/// Whatever the clock says, there is a bag for what is spent.
void fillBag(Role& role, const Activity& activity, std::int64_t spent) {
  if (bagsOf(activity).empty()) return;
  // Earlier days must be paid first. Below, `day` becomes today, and a role that spends every day
  // would otherwise push its payment back each time.
  payBags(role, activity);
  const std::int64_t day = Define::luckyBagDay(activity.startDt, pv::Clock::now());
  // Days outside the bags go to the nearest one: with 7 bags, day 0 fills the first and day 9 the
  // last.
  const auto bag =
      static_cast<std::size_t>(std::clamp<std::int64_t>(day, 1, std::ssize(bagsOf(activity)))) - 1;
  // Read only after payBags(), which may have changed `returned`; an older copy would overwrite
  // that.
  Json progress = progressOf(role, activity);
  Json::List amounts = progress["condt_arry"].list();
  // Days on which nothing was spent get a 0, so that the index stays that of the bag.
  if (amounts.size() <= bag) amounts.resize(bag + 1, 0);
  amounts[bag] = amounts[bag].toInteger() + spent;
  setProgress(role, activity, progress.set("condt_arry", std::move(amounts)).set("day", today()));
}

// No next day is awaited here, so what was spent on the last day is mailed too. This relies on
// being told before the progress begins anew.
void payLastBags(Role& role, const ActivityEnded& ended) {
  if (ended.activity.activeTemplate() != EActiveTemplate::EActiveTemplateConsumePackage) return;
  const Json progress = progressOf(role, ended.activity);
  mailRewards(role, ended.activity, {diamonds(sharesIn(ended.activity, progress))});
}

void payAllBags(Role& role) {
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.activeTemplate() == EActiveTemplate::EActiveTemplateConsumePackage && activity.isRunning())
      payBags(role, activity);
}

void spendSample(Role& role, const DemoRoleCreated&) {
  // Looks at the `consume` of all activities, running or not, so a role that has already spent in
  // one of them gets no sample.
  const auto hasSpent = [&](const Activity& activity) {
    return progressOf(role, activity)["consume"].toInteger() > 0;
  };
  // Only the news of spending is sent, and no ingots are taken here. Every listener to it counts
  // the 800, the other activities included.
  if (std::ranges::none_of(activitiesOf(role.server()), hasSpent)) role.notify(IngotsSpent{.count = 800});
}

void countSpending(Role& role, const IngotsSpent& spent) {
  for (const Activity& activity : activitiesOf(role.server())) {
    if (!activity.isRunning()) continue;
    if (activity.activeTemplate() == EActiveTemplate::EActiveTemplateSmashEgg)
      earnEggs(role, activity, spent.count);
    if (activity.activeTemplate() == EActiveTemplate::EActiveTemplateConsumePackage)
      fillBag(role, activity, spent.count);
  }
}

}  // namespace

ACTIVITY_RULES(Fair) {
  onClaim(EActiveTemplate::EActiveTemplateGoldHand, touchGold);
  onClaim(EActiveTemplate::EActiveTemplateSmashEgg, smashEggs);
  onAsk(EActiveTemplate::EActiveTemplateConsumePackage, payBags);
  // Entry pays a role that was away when the day changed, the listener below one for which a day
  // begins.
  server.onEntry(Entry::other, payAllBags);
  server.listen([](Role& role, const DayBegun&) { payAllBags(role); });
  server.listen(payLastBags);
  server.listen(countSpending);
  server.listen(spendSample);
}

}  // namespace standin
