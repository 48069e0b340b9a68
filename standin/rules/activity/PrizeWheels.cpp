// The wheels of eight prizes. The first is a share of a pool that grows with every paid draw; on the lucky
// star's wheels the second is a star.
#include <algorithm>
#include <deque>

#include "app/gamedefine/server/RuleDef.h"
#include "rules/Properties.h"
#include "rules/Trade.h"
#include "rules/activity/Activities.h"
#include "rules/activity/Credit.h"
#include "rules/scene/People.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"
#include "schema/remote/player.h"

using namespace Proto::Game;
using Proto::Command::EGateCommand;
using Proto::Public::EReward;
using Proto::Public::SReward;
using pv::Json;

namespace standin {

using enum EActiveTemplate;

namespace {

constexpr EActiveTemplate WHEELS[] = {EActiveTempLateLuckyStar, EActiveTemplateLuckyStarEx,
                                      EActiveTemplateGoldWashing};
/// A share of it, times its chance, is worth half a draw, and no draw pays back more than it costs.
constexpr std::int64_t FIRST_POOL = 3000;
constexpr std::size_t MOST_DRAWS = 20;
constexpr int TEN = 10;
constexpr int POINTS_A_TURN = 10;                           // of gold washing
constexpr int SHARE_OF_POOL = 0, STAR = 1;                  // the other prizes are items
constexpr int NOT_REACHED = 0, CLAIMABLE = 1, CLAIMED = 2;  // of a stage

// The pools belong to the world, not to a role. Activities with the same template share one, and
// an amount outlasts the single activity.
struct PrizePools {
  std::map<int, std::int64_t> amounts;  // by template
  SAVED(PrizePools, amounts);
};

// One request of a role, with its one or ten rewards.
struct Draws {
  std::string name;
  std::vector<SReward> rewards;
  SAVED(Draws, name, rewards);
};
/// The last draws at each wheel, the latest first.
struct LastDraws {
  std::map<EActiveTemplate, std::deque<Draws>> byTemplate;
  SAVED(LastDraws, byTemplate);
};

// Fills in the first amount only where none is stored, and returns a reference so that draw can
// write the new amount back.
std::int64_t& poolOf(Role& role, const Activity& activity) {
  auto& amounts = role.world().state<PrizePools>().amounts;
  return amounts.try_emplace(static_cast<int>(activity.activeTemplate()), FIRST_POOL).first->second;
}

int anyPrize(Dice& dice) {
  // The weights add up to 100. The share of the pool at place 0 comes in 3 of 100 draws and place
  // 1, the star on two of the wheels, in 12.
  return static_cast<int>(pickByWeight(dice, {3, 12, 10, 16, 8, 18, 16, 17}));  // percent
}

// Turns a place on the wheel into a reward. The pool is passed by reference and shrinks with each
// share won, so a second share within the same ten draws is taken from what the first has left.
SReward rewardOf(const Activity& activity, int prize, std::int64_t& pool) {
  const Json& row = activity.viewData()["rewards"].at(static_cast<std::size_t>(prize));
  const auto isLike = [&](EActiveTemplate kind) { return activity.activeTemplate() == kind; };
  if (prize == SHARE_OF_POOL) {
    // The rate is in ten-thousandths: with 1000, a pool of 3000 pays 300.
    const std::int64_t share = pool * row["lk_ch_rate"].toInteger() / 10000;
    pool -= share;
    return {.type = static_cast<int>(isLike(EActiveTemplateLuckyStarEx) ? EReward::ERewardCredit
                                                                        : EReward::ERewardDiamond),
            .num = static_cast<int>(share)};
  }
  // Gold washing has no stars, so its second prize falls through to the items.
  if (prize == STAR && !isLike(EActiveTemplateGoldWashing))
    return {.type = static_cast<int>(EReward::ERewardStar), .num = 1};
  return {.type = static_cast<int>(EReward::ERewardItem),
          .code = static_cast<int>(row["code"].toInteger()),
          .num = static_cast<int>(std::max<std::int64_t>(row["num"].toInteger(), 1))};
}

/// Takes the price and gives the prizes, or refuses and changes nothing.
void settle(Role& role, bool isInCredit, std::int64_t price, const std::vector<SReward>& rewards) {
  // Prices and prizes are gathered first and exchanged in one go. Stars appear in neither sum;
  // draw counts them in the progress.
  Trade deal;
  if (price > 0 && !isInCredit) deal.take.push_back(ingots(price));
  // Price and winnings on the credit wheel become one change: a price of 100 and a share of 30
  // make -70.
  std::int64_t credit = isInCredit ? -price : 0;
  for (const SReward& reward : rewards) {
    if (reward.type == static_cast<int>(EReward::ERewardItem))
      deal.give.push_back(item(reward.code, reward.num));
    if (reward.type == static_cast<int>(EReward::ERewardDiamond)) deal.give.push_back(ingots(reward.num));
    if (reward.type == static_cast<int>(EReward::ERewardCredit)) credit += reward.num;
  }
  // The balance must cover the whole price, even if the winnings would make up for it. This stands
  // before the trade so that a refusal leaves the items ungiven.
  require(!isInCredit || creditOf(role) >= price, "信誉不足");
  trade(role, deal);
  if (credit != 0) changeCredit(role, credit);
}

/// Works out what the stages look like: "stage,stars needed,stars held,state" each.
void setStages(Json& progress) {
  const std::int64_t stars = progress["stars"].toInteger();
  Json::List stages;
  bool canGet = false;
  for (int stage = 1; stage <= STAR_STAGES; ++stage) {
    const bool isClaimed = std::ranges::count(progress["hadGet"].list(), Json(stage)) > 0;
    // The number of a stage is also the number of stars it needs. With three stars and the first
    // stage claimed, the texts begin "1,1,3,2", "2,2,3,1", "3,3,3,1" and "4,4,3,0".
    const int state = isClaimed ? CLAIMED : stars >= stage ? CLAIMABLE : NOT_REACHED;
    canGet |= state == CLAIMABLE;
    const std::string number = std::to_string(stage);
    stages.emplace_back(number + "," + number + "," + std::to_string(stars) + "," + std::to_string(state));
  }
  // Of the credit wheel the client works out "hrc_get" from the balance alone.
  const int dot = canGet ? 1 : 0;
  progress.set("rewards", std::move(stages)).set("hrc_get", dot).set("canTurn", dot);
}

void pushPool(Role& role, const Activity& activity) {
  // The cast fits because draw caps the pool at the largest 32-bit number.
  const auto pool = static_cast<int>(poolOf(role, activity));
  if (activity.activeTemplate() == EActiveTempLateLuckyStar)
    role.push(EGateCommand::ECmdGateGetLuckyStarDiamond, SLuckyStarDiamond{.value = pool});
  if (activity.activeTemplate() == EActiveTemplateLuckyStarEx)
    role.push(EGateCommand::ECmdGateGetLuckyStarExCredit, SLuckyStarExCredit{.value = pool});
  if (activity.activeTemplate() == EActiveTemplateGoldWashing)
    role.push(EGateCommand::ECmdGateGetGoldWashDiamond, SIntType{.value = pool});
}

// The record messages of the two star wheels have different types but the same fields, so one
// template fills both.
template <class Records>
Records recordsOf(const std::deque<Draws>& draws) {
  Records list;
  for (const Draws& each : draws) list.records.push_back({.rewards = each.rewards, .name = each.name});
  return list;
}

/// The last draws at a wheel. At the start the sample people fill the list, so that somebody has drawn before
/// the first player comes.
std::deque<Draws>& lastDraws(Role& role, const Activity& activity) {
  auto& draws = role.world().state<LastDraws>().byTemplate[activity.activeTemplate()];
  if (draws.empty())
    for (Role* person : samplePeople(role.world())) {
      // With eight prizes the six people get the places 1, 4, 7, 3, 6 and 2. Place 0 does not come
      // up, so the list shows no share of a pool that was not paid.
      const int prize = 1 + static_cast<int>(draws.size()) * 3 % (int{WHEEL_PRIZES} - 1);
      std::int64_t pool = 0;
      draws.push_back({person->name(), {rewardOf(activity, prize, pool)}});
      if (draws.size() == 6) break;
    }
  return draws;
}

// Gold washing has no such message, so nothing is sent for it.
void pushDraws(Role& role, const Activity& activity) {
  const auto& draws = lastDraws(role, activity);
  if (activity.activeTemplate() == EActiveTempLateLuckyStar)
    role.push(EGateCommand::ECmdGateLuckyStarPushRecord, recordsOf<SSeqLuckyStarRecord>(draws));
  if (activity.activeTemplate() == EActiveTemplateLuckyStarEx)
    role.push(EGateCommand::ECmdGateLuckyStarExPushRecord, recordsOf<SSeqLuckyStarExRecord>(draws));
}

void pushAll(Role& role, const Activity& activity) {
  pushPool(role, activity);
  pushDraws(role, activity);
}

// The client names just a kind of wheel, so the activity is looked up here and refused if none of
// that kind is running.
const Activity& wheelOf(Role& role, EActiveTemplate kind) {
  const auto& all = activitiesOf(role.server());
  const auto found = std::ranges::find_if(all, [&](const Activity& activity) {
    return activity.activeTemplate() == kind && activity.isRunning();
  });
  require(found != all.end(), "活动已结束");
  return *found;
}

// Pool, progress and prizes are worked out on copies until settle has accepted the deal. Saving
// any of them earlier would leave changes behind when the price can't be paid.
std::vector<int> draw(Role& role, EActiveTemplate kind, int times) {
  require(times == 1 || times == TEN, "只能抽一次或十次", Refusal::BAD_ARGUMENTS);
  const Activity& activity = wheelOf(role, kind);
  const Json& rules = activity.viewData();
  Json progress = progressOf(role, activity);

  const std::int64_t used = progress["lk_ft"].toInteger();
  // Free draws are used up first. With three free, one of them used, a request for ten has two
  // free and eight paid draws.
  const std::int64_t free = std::clamp<std::int64_t>(rules["lk_cft"].toInteger() - used, 0, times);
  const std::int64_t fullPrice = rules["lk_cost"].toInteger() * (times - free);
  // Ten draws cost a percentage of the full price, rounded up: eight paid draws at 7 make 56, and
  // 85 percent of that is 47.6, so 48. Without a percentage the full price holds.
  const std::int64_t price =
      times == TEN ? (fullPrice * rules["lk_count"].toInteger(100) + 99) / 100 : fullPrice;

  // A copy on purpose: rewardOf takes shares out of it before it is known whether the role can
  // pay.
  std::int64_t pool = poolOf(role, activity);
  std::vector<int> prizes;
  Draws draws{.name = role.name()};
  for (int i = 0; i < times; ++i) {
    prizes.push_back(anyPrize(role.server().dice));
    draws.rewards.push_back(rewardOf(activity, prizes.back(), pool));
  }
  settle(role, kind == EActiveTemplateLuckyStarEx, price, draws.rewards);

  // Half of the price paid flows into the pool after the shares have been taken out. Free draws
  // add nothing. The cap is there because the client gets the amount as an int.
  poolOf(role, activity) = std::min<std::int64_t>(pool + price / 2, INT32_MAX);
  if (kind == EActiveTemplateGoldWashing) {
    // Points are given for free draws as well, so ten draws bring 100. The flag stays on while
    // free draws remain.
    progress.set("credit", progress["credit"].toInteger() + times * POINTS_A_TURN)
        .set("canTurn", rules["lk_cft"].toInteger() > used + free ? 1 : 0);
  } else {
    progress.set("stars", progress["stars"].toInteger() + std::ranges::count(prizes, STAR));
    // Has to follow the new number of stars, since the states of the stages are derived from it.
    setStages(progress);
  }
  setProgress(role, activity, progress.set("lk_ft", used + free));
  // Fetched through lastDraws so that an empty list is filled with the sample people before this
  // draw goes to the front.
  auto& last = lastDraws(role, activity);
  last.push_front(std::move(draws));
  if (last.size() > MOST_DRAWS) last.pop_back();
  // The pool and the list are shared, so all who are online get the new state.
  for (Role* each : role.world().onlineRoles()) pushAll(*each, activity);
  return prizes;
}

// Used both for claims and for the mail at the end, so a stage paid during the activity is not
// paid again.
bool canClaim(const Json& progress, int stage) {
  return progress["stars"].toInteger() >= stage &&
         std::ranges::count(progress["hadGet"].list(), Json(stage)) == 0;
}

// The item depends on the career: for career 2 its code is read from "code2". Stages count from 1
// but the list from 0, so the stage must be at least 1.
Reward prizeOf(const Role& role, const Activity& activity, int stage) {
  const Json& prize = activity.viewData()["star_reward"].at(static_cast<std::size_t>(stage - 1));
  const Json& code = prize["code" + std::to_string(careerOf(role))];
  return {number(EReward::ERewardItem), static_cast<int>(code.toInteger()), prize["num"].toInteger()};
}

void claimStage(ActivityClaim& claim) {
  // The client counts stages from 0. A missing index gives -1, which becomes stage 0 and is
  // refused.
  const auto stage = static_cast<int>(claim.what["index"].toInteger(-1) + 1);
  require(stage >= 1 && stage <= STAR_STAGES, "没有这项奖励", Refusal::BAD_ARGUMENTS);
  Json hadGet = claim.progress["hadGet"];
  // canClaim would refuse this as well, but with the message that stars are lacking.
  require(std::ranges::count(hadGet.list(), Json(stage)) == 0, "已经领取过了");
  require(canClaim(claim.progress, stage), "幸运星还不够");
  give(claim.role, toAwards({prizeOf(claim.role, claim.activity, stage)}));
  claim.progress.set("hadGet", hadGet.add(stage));
  // The stage texts and the flags still show the stage as claimable until they are rebuilt.
  setStages(claim.progress);
}

// Prizes that were earned but not claimed are sent when a star wheel ends. Gold washing has no
// stages and is left out.
void mailStages(Role& role, const ActivityEnded& ended) {
  const EActiveTemplate kind = ended.activity.activeTemplate();
  if (kind != EActiveTempLateLuckyStar && kind != EActiveTemplateLuckyStarEx) return;
  const Json progress = progressOf(role, ended.activity);
  std::vector<Reward> prizes;
  for (int stage = 1; stage <= STAR_STAGES; ++stage)
    if (canClaim(progress, stage)) prizes.push_back(prizeOf(role, ended.activity, stage));
  mailRewards(role, ended.activity, prizes);
}

/// Sells an item of the shop for the points that the wheel gives.
void exchange(ActivityClaim& claim) {
  const std::int64_t index = claim.what["index"].toInteger(-1), count = claim.what["num"].toInteger();
  const Json& shop = claim.activity.viewData()["credit_reward"];
  require(index >= 0 && index < static_cast<std::int64_t>(shop.size()) && count > 0, "没有这件商品",
          Refusal::BAD_ARGUMENTS);
  const Json& goods = shop.at(static_cast<std::size_t>(index));
  const std::int64_t points = claim.progress["credit"].toInteger(), cost = goods["cost"].toInteger();
  // Dividing the points avoids an overflow that a huge count times the cost could cause. With 95
  // points and a cost of 10 at most nine can be bought, and goods that cost nothing skip the
  // division.
  require(cost == 0 || count <= points / cost, "积分不足");
  // The trade has nothing to take because the points live in the progress and are subtracted there
  // afterwards.
  tradeAndTell(claim.role,
               {.give = {item(static_cast<int>(goods["code"].toInteger()), goods["num"].toInteger(1))},
                .times = count});
  claim.progress.set("credit", points - cost * count);
}

/// A page opens with the pool and the draws that are known, before it has asked for them.
void enter(Role& role) {
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.isRunning() && std::ranges::count(WHEELS, activity.activeTemplate()) > 0)
      pushAll(role, activity);
}

}  // namespace

// Draws come in as calls of their own and return the places won, so that the wheel can stop there.
// Stage prizes and the shop use the common claims, and asking about a wheel sends its pool and
// last draws again.
ACTIVITY_RULES(PrizeWheels) {
  server.on([](Role& role, const IPlayerProxy::drawLuckStar& ask) {
    return IPlayerProxy::drawLuckStar::Results{draw(role, EActiveTempLateLuckyStar, ask.times)};
  });
  server.on([](Role& role, const IPlayerProxy::drawLuckStarEx& ask) {
    return IPlayerProxy::drawLuckStarEx::Results{draw(role, EActiveTemplateLuckyStarEx, ask.times)};
  });
  server.on([](Role& role, const IPlayerProxy::drawGoldWash& ask) {
    return IPlayerProxy::drawGoldWash::Results{draw(role, EActiveTemplateGoldWashing, ask.times)};
  });
  for (const EActiveTemplate kind : WHEELS) onAsk(kind, pushAll);
  server.onEntry(Entry::other, enter);
  onClaim(EActiveTempLateLuckyStar, claimStage);
  onClaim(EActiveTemplateLuckyStarEx, claimStage);
  onClaim(EActiveTemplateGoldWashing, exchange);
  server.listen(mailStages);
}

}  // namespace standin
