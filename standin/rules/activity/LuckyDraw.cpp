// All players and the people of the village buy numbered tickets of the same round. When none is left, one
// number wins the grand prize, and after a break the next round begins.
#include <algorithm>

#include "app/gamedefine/server/RuleDef.h"
#include "engine/core/Clock.h"
#include "rules/Mails.h"
#include "rules/activity/Activities.h"
#include "rules/scene/People.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"

using Proto::Game::SLuckyDrawInfo;

namespace standin {
namespace {

constexpr std::int64_t BREAK = 60;          // seconds between two rounds
constexpr std::int64_t TIME_TO_BUY = 3600;  // in which one of the people buys a ticket
constexpr std::size_t MOST_RECORDS = 20;

struct LuckyDrawRecord {
  std::string name;
  int ticket = 0;
  SAVED(LuckyDrawRecord, name, ticket);
};

// One round is shared by all roles of the world and is saved with it. No owners means that no
// round has begun, and a breakEnds other than 0 means that the number is drawn and the result is
// on show.
struct LuckyDrawRound {
  std::map<int, std::int64_t> owners;   // role by ticket
  std::int64_t breakEnds = 0;           // 0 while tickets are on sale
  std::int64_t nextBuyer = 0;           // when one of the people comes
  int luckyNumber = 0, lastNumber = 0;  // of this round and of the one before
  std::string winner, lastWinner;
  std::vector<LuckyDrawRecord> records;  // the newest first
  SAVED(LuckyDrawRound, owners, breakEnds, nextBuyer, luckyNumber, lastNumber, winner, lastWinner, records);
};

int ticketsOf(const Activity& activity) {
  return static_cast<int>(activity.viewData()["data"]["max_num"].toInteger());
}

// Worked out afresh from the owners on each call, numbered from 1. Erasing an owner is therefore
// all it takes to put a ticket back on sale.
std::vector<int> ticketsLeft(GameServer& server, const Activity& activity) {
  std::vector<int> left;
  for (int ticket = 1; ticket <= ticketsOf(activity); ++ticket)
    if (!server.world.state<LuckyDrawRound>().owners.contains(ticket)) left.push_back(ticket);
  return left;
}

// Needs at least one ticket left to pick from, which the callers have to make sure of. The buyer
// gets a random free number, not one of choice.
void drawTicket(Role& role, const Activity& activity) {
  auto& round = role.world().state<LuckyDrawRound>();
  const int ticket = role.server().dice.pick(ticketsLeft(role.server(), activity));
  round.owners[ticket] = role.id();
  round.records.insert(round.records.begin(), {role.name(), ticket});
  // Each call adds a single record, so dropping a single one is enough to hold the limit.
  if (round.records.size() > MOST_RECORDS) round.records.pop_back();
}

/// The people of the village are quick, and leave half of the tickets.
void startRound(GameServer& server, const Activity& activity) {
  auto& round = server.world.state<LuckyDrawRound>();
  // The new value is built from the old round before it replaces it. What is not named here falls
  // back to its default, which clears the owners, the break and the time of the next buyer.
  round = {.lastNumber = round.luckyNumber, .lastWinner = round.winner, .records = round.records};
  const auto people = samplePeople(server.world);
  // Of 101 tickets the people take 50.
  for (int i = 0; i < ticketsOf(activity) / 2; ++i) drawTicket(*server.dice.pick(people), activity);
}

// Declared ahead because the two depend on each other: letPeopleBuy ends a round, and the message
// after the break leads back to letPeopleBuy.
void endRound(GameServer& server, const Activity& activity);

/// Without them a round would last until its few players have bought all the rest.
void letPeopleBuy(GameServer& server, const Activity& activity) {
  auto& round = server.world.state<LuckyDrawRound>();
  const std::int64_t now = pv::Clock::now();
  // All tickets are gone during the break, so there is nothing to pick from.
  if (round.breakEnds != 0) return;
  // In a fresh round the time is 0, and the first of the people comes an hour from now.
  round.nextBuyer = round.nextBuyer == 0 ? now + TIME_TO_BUY : endWithin(round.nextBuyer, TIME_TO_BUY, now);
  const auto people = samplePeople(server.world);
  // Catches up on the time in which nobody looked. If the next buyer was due 9000 seconds ago,
  // three tickets are bought and the following one is due in 1800 seconds.
  for (; round.nextBuyer <= now; round.nextBuyer += TIME_TO_BUY) {
    drawTicket(*server.dice.pick(people), activity);
    // Stops at once when the last ticket is sold, since another drawTicket would have nothing to
    // pick.
    if (ticketsLeft(server, activity).empty()) return endRound(server, activity);
  }
}

// Rounds have no clock of their own and are brought up to date when somebody looks. Call this
// before reading the round, as it may start a new one or end the one that runs.
LuckyDrawRound& currentRound(GameServer& server, const Activity& activity) {
  auto& round = server.world.state<LuckyDrawRound>();
  round.breakEnds = endWithin(round.breakEnds, BREAK, pv::Clock::now());
  const bool isOver = round.breakEnds != 0 && round.breakEnds <= pv::Clock::now();
  if (round.owners.empty() || isOver) startRound(server, activity);
  letPeopleBuy(server, activity);
  return round;
}

void tell(Role& role, const Activity& activity) {
  // Has to come first, so that the tickets counted below belong to the round that is reported.
  const LuckyDrawRound& round = currentRound(role.server(), activity);
  SLuckyDrawInfo info{
      .luckyNum = round.luckyNumber,
      .leftNum = static_cast<int>(ticketsLeft(role.server(), activity).size()),
      .owerName = round.winner,
      .lastOwerName = round.lastWinner,
      .lastLuckyNum = round.lastNumber,
      .coldTime = round.breakEnds == 0 ? 0 : static_cast<int>(round.breakEnds - pv::Clock::now())};
  for (const auto& [ticket, owner] : round.owners)
    if (owner == role.id()) info.myNums.push_back(ticket);
  // The records hold no server, so each is shown with the server of the role that receives the
  // message.
  for (const auto& [name, ticket] : round.records)
    info.records.push_back({.serverId = static_cast<int>(role.actor.serverId), .name = name, .num = ticket});
  role.push(Proto::Command::EGateCommand::ECmdGateLuckyDrawInfo, info);
}

void tellAll(GameServer& server, const Activity& activity) {
  for (Role* role : server.world.onlineRoles()) tell(*role, activity);
}

void endRound(GameServer& server, const Activity& activity) {
  auto& round = server.world.state<LuckyDrawRound>();
  // Called when no ticket is left, so whichever number comes up has an owner.
  round.luckyNumber = server.dice.between(1, ticketsOf(activity));
  round.breakEnds = pv::Clock::now() + BREAK;
  // If the owner can't be found, no prize is sent and the winner's name stays empty.
  if (Role* winner = server.world.findRole(round.owners[round.luckyNumber])) {
    round.winner = winner->name();
    const pv::Json& prize = activity.viewData()["data"]["super_rewards"];
    sendMail(*winner, {.sender = activity.name,
                       .title = "恭喜中得大奖",
                       .text = "你的号牌被抽中了，大奖随信送到。",
                       .items = toAttachments(rewardsIn(*winner, prize))});
    winner->tip("你的号牌中了大奖，奖品已寄到信箱");
  }
  // When the break is over, telling the players goes through currentRound, which opens the next
  // round. The activity is looked up again by its code because it may have ended in the meantime.
  server.after(BREAK, [&server, code = activity.code] {
    for (const Activity& each : activitiesOf(server))
      if (each.code == code && each.isRunning()) tellAll(server, each);
  });
}

void buyTickets(ActivityClaim& claim) {
  const std::int64_t times = claim.what["num"].toInteger();
  require(times == 1 || times == 10, "只能抽一次或十次", Refusal::BAD_ARGUMENTS);
  GameServer& server = claim.role.server();
  // Brings the round up to date before the tickets are counted; people who were due may just have
  // bought the last ones.
  require(currentRound(server, claim.activity).breakEnds == 0, "本轮已经揭晓，请等下一轮");
  require(std::ssize(ticketsLeft(server, claim.activity)) >= times, "剩下的号牌不够了");
  const pv::Json& data = claim.activity.viewData()["data"];
  const std::vector<Cost> price = {ingots(data[times == 1 ? "per_cost" : "ten_cost"].toInteger())};
  // Checked ahead because the prizes are given before the price is taken.
  require(canTrade(claim.role, {.take = price}), "元宝不足");
  const pv::Json& rewards = data[times == 1 ? "per_rewards" : "ten_rewards"];
  givePrizes(claim.role, DRAW_PRIZES, rewardsFor(claim.role, rewards));
  take(claim.role, price);
  for (int i = 0; i < times; ++i) drawTicket(claim.role, claim.activity);
  // The buyer of the last ticket sets off the drawing within the same claim.
  if (ticketsLeft(server, claim.activity).empty()) endRound(server, claim.activity);
  // The tickets left and the records are common to all, so everyone online is told, not just the
  // buyer.
  tellAll(server, claim.activity);
}

/// Else nobody might win the grand prize.
void returnTickets(Role& role, const RoleDeleted&) {
  std::erase_if(role.world().state<LuckyDrawRound>().owners,
                [&](const auto& entry) { return entry.second == role.id(); });
}

}  // namespace

ACTIVITY_RULES(LuckyDraw) {
  onClaim(EActiveTemplate::EActiveTemplateLuckyDraw, buyTickets);
  onAsk(EActiveTemplate::EActiveTemplateLuckyDraw, tell);
  server.listen(returnTickets);
}

}  // namespace standin
