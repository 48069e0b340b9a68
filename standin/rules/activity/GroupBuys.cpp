// Activities that grow with the number of players who take part. The sample people join as time goes by.
#include <algorithm>

#include "engine/core/Clock.h"
#include "rules/Mails.h"
#include "rules/activity/Activities.h"
#include "schema/remote/cdlpublic.h"
#include "schema/remote/command.h"

using pv::Json;

namespace standin {
namespace {

// One sample person joins per 900 seconds, so four come in an hour and 96 in a day.
constexpr std::int64_t JOIN_INTERVAL = 900;  // seconds
constexpr double ANNOUNCE_INTERVAL = 60;

/// How many of the sample people have joined.
std::int64_t peopleIn(const Activity& activity) {
  // The clock is capped at the end of the activity, so the number stands still from then on and a
  // settlement made later sees the final crowd. The division drops the unfinished interval: 2000
  // seconds after the start two people have joined.
  return (std::min(pv::Clock::now(), activity.endDt) - activity.startDt) / JOIN_INTERVAL;
}

// Gives a copy with exactly as many entries as there are goods. A role that has bought nothing yet
// may have a shorter list or none, and the zeros filled in let the callers index by place without
// a check.
Json::List sized(const Json& list, std::size_t size) {
  Json::List made = list.list();
  made.resize(size, 0);
  return made;
}

// Rewards for first recharges

void updatePlayers(Role& role, const Activity& activity) {
  Json progress = progressOf(role, activity);
  // Progress is written only when the number has moved, so asking again within the same interval
  // changes nothing.
  if (progress["num"] != Json(peopleIn(activity)))
    setProgress(role, activity, progress.set("num", peopleIn(activity)));
}

// A tier is named by its number of players and an offer within it by the recharge it asks for.
// Both values come from the client, so a pair that matches no offer ends in a refusal instead of a
// result.
const Json& findOffer(const Activity& activity, const Json& players, const Json& cost) {
  for (const Json& tier : activity.viewData()["data"].list())
    for (const Json& offer : tier["rewards"].list())
      if (tier["num"] == players && offer["condt"] == cost) return offer;
  refuse("没有这项奖励", Refusal::BAD_ARGUMENTS);
}

// An offer needs enough people and enough recharged by this role. What was claimed is kept in
// "hadGet" as one entry per tier, and that entry has its own "hadGet" list of the recharge amounts
// already paid out.
void claimFirstRecharge(ActivityClaim& claim) {
  const Json players = claim.what["num"], cost = claim.what["cost"];
  const Json& offer = findOffer(claim.activity, players, cost);
  require(peopleIn(claim.activity) >= players.toInteger(), "参团的人还不够");
  require(claim.progress["cost"].toInteger() >= cost.toInteger(), "充值还不够");
  // This is a copy. Changes to it count only once it is put back into the progress on the last
  // line.
  Json::List tiers = claim.progress["hadGet"].list();
  auto tier = std::ranges::find(tiers, players, [](const Json& each) { return each["num"]; });
  // The first claim in a tier adds its entry. The iterator is taken from insert because growing
  // the list makes the old one invalid.
  if (tier == tiers.end()) tier = tiers.insert(tiers.end(), Json().set("num", players));
  Json claimed = (*tier)["hadGet"];
  // The same amount can occur in several tiers, so the search for an earlier claim stays inside
  // this tier.
  require(std::ranges::count(claimed.list(), cost) == 0, "已经领过了");
  giveRewards(claim.role, offer["reward"]);
  tier->set("hadGet", claimed.add(cost));
  claim.progress.set("hadGet", tiers);
}

// Goods whose price falls with each buyer

const Json::List& goodsOf(const Activity& activity) { return activity.viewData()["data"].list(); }

// The sample people favour the first goods: 60 of them count as 60 buyers at place 0, 30 at place
// 1 and 20 at place 2. Added to that are the purchases of the roles, so a role that bought three
// times counts as three.
std::int64_t buyersOf(World& world, const Activity& activity, std::size_t place) {
  std::int64_t buyers = peopleIn(activity) / static_cast<std::int64_t>(place + 1);
  for (Role* role : world.roles()) buyers += progressOf(*role, activity)["personDatas"].at(place).toInteger();
  return buyers;
}

// With a full price of 200, the steps "50,90" and "100,80" and 120 buyers, the price goes to 180
// and then to 160. The last step reached wins, not the cheapest, so the steps have to be listed
// with rising numbers of buyers.
std::int64_t priceOf(const Json& good, std::int64_t buyers) {
  const std::int64_t full = good["ori_pri"].toInteger();
  std::int64_t price = full;
  for (const Json& step : good["data"].list())  // "100,80": from 100 buyers on 80 percent
    for (const auto& entry : entriesOf(step))
      if (entry.size() > 1 && entry[0] <= buyers) price = full * entry[1] / 100;
  // The group price is a ceiling even before the first step is reached.
  return std::min(price, good["group_pri"].toInteger());
}

/// Notes how many have bought by now. Returns what the role has paid above the price of now.
std::int64_t updatePrices(Role& role, const Activity& activity, Json& progress) {
  // Works on the progress passed in and does not save it; that is left to the caller.
  const auto& goods = goodsOf(activity);
  Json::List sales, paid = sized(progress["paid"], goods.size());
  std::int64_t refund = 0;
  for (std::size_t place = 0; place < goods.size(); ++place) {
    const std::int64_t buyers = buyersOf(role.world(), activity, place),
                       price = priceOf(goods[place], buyers);
    sales.push_back(Json().set("cgbp_num", buyers));
    // What all purchases of the role would cost at the price of now. Two bought for 100 and 90
    // make 190 paid; at a price of 80 the due is 160 and 30 go back.
    const std::int64_t due = progress["personDatas"].at(place).toInteger() * price;
    refund += std::max<std::int64_t>(0, paid[place].toInteger() - due);
    // Lowering the paid sum to the due keeps the same difference from being returned again at the
    // next update. If the price has risen, the sum stays as it is and nothing is charged.
    paid[place] = std::min(paid[place].toInteger(), due);
  }
  progress.set("buyDatas", sales).set("paid", paid);
  return refund;
}

void updateSales(Role& role, const Activity& activity) {
  const Json before = progressOf(role, activity);
  // The second copy is the one that gets changed, so that the two can be compared at the end.
  Json now = before;
  if (const std::int64_t refund = updatePrices(role, activity, now); refund > 0) {
    give(role, {ingots(refund)});
    role.tip("团购降价了，退还" + std::to_string(refund) + "元宝");
    sendMail(role, {.sender = activity.name,
                    .title = "退还" + std::to_string(refund) + "元宝",
                    .text = "参团的人多了，价也低了。多付的差价已经放进你的钱袋。"});
  }
  // A change in the number of buyers has to be saved even when there was no refund.
  if (now != before) setProgress(role, activity, now);
}

void refundAtEnd(Role& role, const ActivityEnded& ended) {
  // The event comes for any activity that ends, so the others are passed over here.
  if (ended.activity.code != EActiveType::EActiveTypeCrossGroupBuy) return;
  Json progress = progressOf(role, ended.activity);
  // The last settlement goes by mail and in diamonds, while refunds during the activity are put
  // straight into the purse as ingots.
  mailRewards(role, ended.activity, {diamonds(updatePrices(role, ended.activity, progress))});
}

// The order matters: check the goods and the limit, work out the price, trade, and only then note
// the purchase in the progress.
void buy(ActivityClaim& claim) {
  const auto& goods = goodsOf(claim.activity);
  // A missing index becomes -1 and is refused by the next line, instead of being taken for the
  // first goods.
  const std::int64_t index = claim.what["index"].toInteger(-1);
  require(index >= 0 && index < std::ssize(goods), "没有这件商品", Refusal::BAD_ARGUMENTS);
  const auto place = static_cast<std::size_t>(index);
  Json::List counts = sized(claim.progress["personDatas"], goods.size());
  Json::List paid = sized(claim.progress["paid"], goods.size());
  const std::int64_t count = counts[place].toInteger();
  // The limit holds per role, since the count comes from its own progress.
  require(count < goods[place]["totalNum"].toInteger(), "购买次数已用完");
  // The buyer does not count towards the price paid now. If this purchase is the 100th and reaches
  // a step, the lower price shows at the next update, which also refunds the difference to this
  // buyer.
  const std::int64_t buyers = buyersOf(claim.role.world(), claim.activity, place);
  const std::int64_t price = priceOf(goods[place], buyers);
  tradeAndTell(claim.role,
               {.take = {ingots(price)},
                .give = toAwards(FixedGiftBagConfig::parseRewards(goods[place]["rewards"].toText()))});
  counts[place] = count + 1;
  // Summed over all purchases, because updatePrices compares the total with the count times the
  // current price.
  paid[place] = paid[place].toInteger() + price;
  Json::List sales = sized(claim.progress["buyDatas"], goods.size());
  // The purchase is not in the saved progress yet, so buyersOf has left it out and one is added
  // for display.
  sales[place] = Json().set("cgbp_num", buyers + 1);
  claim.progress.set("personDatas", counts).set("paid", paid).set("buyDatas", sales);
}

// News

void update(Role& role) {
  for (const Activity& activity : activitiesOf(role.server())) {
    if (!activity.isRunning()) continue;
    if (activity.code == EActiveType::EActiveTypeFirstChargeGroup) updatePlayers(role, activity);
    if (activity.code == EActiveType::EActiveTypeCrossGroupBuy) updateSales(role, activity);
  }
}

// Both kinds of activity change while players are idle, so those online get the news without
// asking. For the recharge group the number is just pushed; for the group buy this also pays out
// refunds.
void announce(GameServer& server) {
  for (Role* role : server.world.onlineRoles())
    for (const Activity& activity : activitiesOf(server)) {
      if (!activity.isRunning()) continue;
      if (activity.code == EActiveType::EActiveTypeFirstChargeGroup)
        role->push(Proto::Command::EPublicCommand::ECmdPublicFirstGroupChargePlayerNum,
                   Proto::Public::SInteger{.v = static_cast<int>(peopleIn(activity))});
      if (activity.code == EActiveType::EActiveTypeCrossGroupBuy) updateSales(*role, activity);
    }
}

}  // namespace

// Claims and questions are matched by template, while the entry, the timer and the end of an
// activity go by its type code. The timer keeps a reference to the server, which therefore has to
// outlive it.
ACTIVITY_RULES(GroupBuys) {
  onClaim(EActiveTemplate::EActiveTemplateFirstChargeGroup, claimFirstRecharge);
  onAsk(EActiveTemplate::EActiveTemplateFirstChargeGroup, updatePlayers);
  onClaim(EActiveTemplate::EActiveTemplateCrossGroupBuy, buy);
  onAsk(EActiveTemplate::EActiveTemplateCrossGroupBuy, updateSales);
  server.onEntry(Entry::other, update);
  server.listen(refundAtEnd);
  server.every(ANNOUNCE_INTERVAL, [&server] { announce(server); });
}

}  // namespace standin
