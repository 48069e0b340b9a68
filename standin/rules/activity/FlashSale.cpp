// The flash sale. All players share the stock of a slot, and the sample people buy it up while it lasts.
#include <algorithm>
#include <cstdio>

#include "engine/core/Clock.h"
#include "rules/activity/Activities.h"
#include "rules/scene/People.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"
#include "schema/remote/interactive.h"

using Proto::Game::IInteractiveProxy;
using Proto::Game::STimeLimitBuyInfo;
using Proto::Game::STimeLimitBuyInfos;

namespace standin {
namespace {

constexpr double SOLD_OUT_AFTER = 0.95;  // of a slot's time
constexpr std::size_t MOST_BUYERS = 20;  // named for each slot

/// The roles that have bought in each slot, by the time of its begin.
struct FlashSales {
  // Holds a role once for each purchase, so the length of a list is the number of pieces sold to
  // roles.
  std::map<std::int64_t, std::vector<std::int64_t>> buyers;
  SAVED(FlashSales, buyers);
};

struct Slot {
  std::int64_t start = 0, end = 0;
  pv::Json offer;

  std::int64_t amount() const { return offer["amount"].toInteger(); }
};

// Reads a date such as "2024-05-01 10:00:00". Parts that are missing keep the values with which
// the calendar starts.
std::int64_t timeOf(const std::string& date) {
  pv::Clock::Calendar time;
  std::sscanf(date.c_str(), "%d-%d-%d %d:%d:%d", &time.year, &time.month, &time.day, &time.hour, &time.min,
              &time.sec);
  return pv::Clock::seconds(time);
}

std::vector<Slot> slotsOf(const Activity& sale) {
  std::vector<Slot> slots;
  for (const pv::Json& offer : sale.viewData()["data"].list()) {
    const std::int64_t start = timeOf(offer["begin_dt"].toText());
    // A slot ends when the next one begins, and the last one with the sale. The offers must
    // therefore be listed in the order of their times.
    if (!slots.empty()) slots.back().end = start;
    slots.push_back({start, sale.endDt, offer});
  }
  return slots;
}

// Works out the stock anew from the saved buyers and the clock. What the sample people buy is not
// saved anywhere.
STimeLimitBuyInfo stockOf(World& world, const Slot& slot) {
  const auto& sales = world.state<FlashSales>().buyers;
  const auto buyers = sales.contains(slot.start) ? sales.at(slot.start) : std::vector<std::int64_t>();
  // The part of the slot that has passed: below 0 before it begins, and held at 1 after its end.
  // The divisor is at least 1 in case a slot has no length.
  const double time = static_cast<double>(std::min(pv::Clock::now(), slot.end) - slot.start) /
                      static_cast<double>(std::max<std::int64_t>(1, slot.end - slot.start));
  const std::int64_t free = slot.amount() - static_cast<std::int64_t>(buyers.size());
  // With 100 pieces and half of the time gone, the sample people want 0.5 / 0.95 * 100, cut to 52.
  const auto wanted =
      static_cast<std::int64_t>(std::max(0.0, time) / SOLD_OUT_AFTER * static_cast<double>(slot.amount()));
  // They get only what the roles have left. After 10 purchases by roles 90 are free, so 52 sold
  // leave 38; if they want more than is free, `leftNum` is 0 and not less.
  const std::int64_t sold = std::min(free, wanted);

  STimeLimitBuyInfo stock{.beginDt = slot.start, .leftNum = static_cast<int>(free - sold)};
  // Skips roles that are not found, and stops at the limit, which real buyers and sample people
  // share. The real ones are named first.
  const auto name = [&](const Role* buyer) {
    if (buyer && stock.buyPlayers.size() < MOST_BUYERS)
      stock.buyPlayers.push_back(
          {.serverId = static_cast<int>(buyer->actor.serverId), .name = buyer->name(), .num = 1});
  };
  for (const std::int64_t id : buyers) name(world.findRole(id));
  const auto people = samplePeople(world);
  for (std::int64_t place = 0; place < std::min<std::int64_t>(sold, MOST_BUYERS); ++place)
    name(people[static_cast<std::size_t>(slot.start / 3600 + place) % people.size()]);
  return stock;
}

STimeLimitBuyInfos stocksOf(World& world, const Activity& sale) {
  STimeLimitBuyInfos stocks;
  for (const Slot& slot : slotsOf(sale)) stocks.timeLimitBuyInfos.push_back(stockOf(world, slot));
  return stocks;
}

void push(const Role& role, const STimeLimitBuyInfos& stocks) {
  role.push(Proto::Command::EGateCommand::ECmdGateTimeLimitBuyPushInfo, stocks);
}
void pushStocks(Role& role, const Activity& sale) { push(role, stocksOf(role.world(), sale)); }

// Gives null where runningActivity() would refuse, because for the timer and for an entering role
// it is normal that no sale runs.
const Activity* runningSale(GameServer& server) {
  const auto& all = activitiesOf(server);
  const auto sale = std::ranges::find_if(all, [](const Activity& each) {
    return each.code == EActiveType::EActiveTypeTimeLimitBuy && each.isRunning();
  });
  return sale == all.end() ? nullptr : &*sale;
}

/// Tells all players what has been sold since `last`.
void announce(GameServer& server, STimeLimitBuyInfos& last) {
  const Activity* sale = runningSale(server);
  if (!sale) return;
  const STimeLimitBuyInfos stocks = stocksOf(server.world, *sale);
  // Stores the new stocks and compares the old ones in one step, so players hear of them only when
  // something has changed.
  if (std::exchange(last, stocks) == stocks) return;
  for (const Role* role : server.world.onlineRoles()) push(*role, stocks);
}

void buy(Role& role, const IInteractiveProxy::buyTimeLimitBuyItem& ask) {
  const Activity& sale = runningActivity(role.server(), EActiveType::EActiveTypeTimeLimitBuy);
  const auto slots = slotsOf(sale);
  require(ask.index >= 0 && ask.index < std::ssize(slots), "没有这一场秒杀", Refusal::BAD_ARGUMENTS);
  const Slot& slot = slots[static_cast<std::size_t>(ask.index)];
  const std::int64_t now = pv::Clock::now();
  // The end is not part of the slot, so the moment in which one gives way to the next belongs to
  // the later one alone.
  require(slot.start <= now && now < slot.end, "这一场不在开抢");
  // Must come before the trade, so that nobody pays for a piece that is gone.
  require(stockOf(role.world(), slot).leftNum > 0, "手慢了，已经抢光");
  tradeAndTell(
      role,
      {.take = {ingots(slot.offer["price"].toInteger())},
       .give = {item(static_cast<int>(slot.offer["code"].toInteger()), slot.offer["num"].toInteger())}});
  auto& sales = role.world().state<FlashSales>().buyers;
  // Noted after the trade, and under the same start that stockOf() looks up, so the next count of
  // the stock includes this purchase.
  sales[slot.start].push_back(role.id());
  // Forgets the slots of earlier sales, which would otherwise pile up in the saved state.
  std::erase_if(sales, [&](const auto& earlier) { return earlier.first < sale.startDt; });
  // Everyone sees the purchase at once and need not wait for the timer.
  for (Role* each : role.world().onlineRoles()) pushStocks(*each, sale);
}

}  // namespace

ACTIVITY_RULES(FlashSale) {
  server.on(buy);
  onAsk(EActiveTemplate::EActiveTemplateTimeLimitBuy, pushStocks);
  server.onEntry(Entry::other, [](Role& role) {
    if (const Activity* sale = runningSale(role.server())) pushStocks(role, *sale);
  });
  // `last` lives in the handler from one call to the next, for which it has to be mutable.
  server.every(30, [&server, last = STimeLimitBuyInfos()]() mutable { announce(server, last); });
}

}  // namespace standin
