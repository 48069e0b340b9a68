#include "rules/Hangup.h"

#include "Rules.h"
#include "config/Hangup.h"
#include "config/Items.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/scene/People.h"
#include "schema/binary/common.h"
#include "schema/binary/hangup.h"

namespace standin {
namespace {

// In seconds
constexpr std::int64_t MINUTE = 60, SPEED_UP_TIME = 60 * MINUTE;
constexpr std::int64_t SHORTEST_ABSENCE = 5 * MINUTE;  // a shorter one is paid like time online
constexpr std::int64_t LONGEST_ABSENCE = 24 * 60 * MINUTE;

constexpr int MINUTES_FOR_A_DROP = 30;

struct Hangup {
  bool hasBegun = false;
  int dungeonId = 0, tier = 0;  // 0: no place, and so no drops
  bool isChosen = false;        // by the player
  int plotDungeons = 0;         // cleared
  int rate = 1;
  std::int64_t rateEnd = 0, paidUntil = 0;  // short times
  int minutesSinceDrop = 0;
  std::vector<CommAwardData> unclaimed;  // earned offline, or without room in the bags
  std::int64_t unclaimedSeconds = 0;
  SAVED(Hangup, hasBegun, dungeonId, tier, isChosen, plotDungeons, rate, rateEnd, paidUntil, minutesSinceDrop,
        unclaimed, unclaimedSeconds);

  int rateAt(std::int64_t time) const { return time < rateEnd ? rate : 1; }
  /// The minute in which a speed-up is bought counts, and the one in which it ends does not.
  int rateOfMinute(std::int64_t start) const { return rateAt(start + MINUTE - 1); }
};

/// What one minute of hang-up earns.
struct Rates {
  int experience = 0, coins = 0, studyPoints = 0;

  void add(const std::vector<int>& gain, int times) {
    experience += gain.at(0) * times;
    coins += gain.at(1) * times;
    studyPoints += gain.at(2) * times;
  }
};

/// What the role earns a minute. Every boss floor and plot dungeon that it has cleared adds to that.
Rates ratesOf(Role& role) {
  const HangupConfig& config = hangupconfig();
  Rates rates;
  rates.add(config.firstPassBossFloor, role.state<Hangup>().plotDungeons);
  for (const auto& [dungeonId, tiers] : config.outlineHangupInfo) {
    const int bosses = maxPassFloor(role, dungeonId) / FLOORS_OF_A_RUN;
    if (bosses == 0) continue;
    rates.add(config.firstPassBossFloor, 1);
    rates.add(config.nextPassBossFloor, bosses - 1);
  }
  return rates;
}

const HangupConfig::Tier* findTier(std::int64_t dungeonId, int tier) {
  const auto& tiers = hangupconfig().tiersOf(static_cast<int>(dungeonId));
  return tier >= 1 && tier <= std::ssize(tiers) ? &tiers[static_cast<std::size_t>(tier - 1)] : nullptr;
}

void pushInfo(Role& role) {
  const Hangup& hangup = role.state<Hangup>();
  const Rates rates = ratesOf(role);
  const int rate = hangup.rateAt(shortTime());
  role.send(ServerSendHungUpInfo{.endtime = static_cast<std::uint32_t>(rate > 1 ? hangup.rateEnd : 0),
                                 .expValue = static_cast<std::uint32_t>(rates.experience),
                                 .lilianValue = static_cast<std::uint32_t>(rates.studyPoints),
                                 .moneyValue = static_cast<std::uint32_t>(rates.coins),
                                 .rate = static_cast<std::uint16_t>(rate),
                                 .fubenId = static_cast<std::uint32_t>(hangup.dungeonId),
                                 .floorIdx = static_cast<std::uint8_t>(hangup.tier)});
}

// Earning

bool isPiece(const Cost& award) {
  return award.type == number(EAwardType::qatItem) && rowOf(award.id).isEquipment();
}

/// Sums up what is alike. A piece of equipment stays an award of its own, since each needs a free cell.
void add(std::vector<CommAwardData>& awards, const Cost& award) {
  auto sum = std::ranges::find_if(awards, [&](const CommAwardData& each) {
    return !isPiece(award) && each.type == award.type && std::cmp_equal(each.id, award.id);
  });
  if (sum == awards.end())
    sum = awards.insert(
        sum, {.type = static_cast<std::uint8_t>(award.type), .id = static_cast<std::uint32_t>(award.id)});
  sum->count += static_cast<int>(award.count);
}

/// What is left of a speed-up stays as long after the clock was set back.
void followClock(Hangup& hangup) {
  const std::int64_t ahead = hangup.paidUntil - shortTime();
  if (ahead <= 0) return;
  hangup.paidUntil -= ahead;
  hangup.rateEnd -= ahead;
}

/// A piece of equipment comes once in an absence: nobody needs a dozen of one robe.
Cost pickDrop(Role& role, const DropRow& drops, const std::vector<CommAwardData>& awards) {
  std::vector<Cost> choice = drops.awards;
  std::erase_if(choice, [&](const Cost& drop) {
    return isPiece(drop) &&
           std::ranges::count(awards, static_cast<std::uint32_t>(drop.id), &CommAwardData::id) > 0;
  });
  return role.server().dice.pick(choice);
}

/// Adds what the whole minutes since the last payment have earned, but for no more than `most` seconds.
/// Returns the seconds that it has counted.
std::int64_t earn(Role& role, std::vector<CommAwardData>& awards, std::int64_t most) {
  Hangup& hangup = role.state<Hangup>();
  followClock(hangup);
  const std::int64_t now = shortTime(), start = hangup.paidUntil;
  hangup.paidUntil = now - (now - start) % MINUTE;
  if (!hangup.hasBegun) return 0;

  const HangupConfig::Tier* tier = findTier(hangup.dungeonId, hangup.tier);
  const Rates rates = ratesOf(role);
  const DropRow* drops = tier ? scriptdrops::find(tier->scriptdropId) : nullptr;
  const std::int64_t seconds = std::min(hangup.paidUntil - start, most);
  for (std::int64_t time = start; time < start + seconds; time += MINUTE) {
    add(awards, experience(rates.experience * hangup.rateOfMinute(time)));
    add(awards, coins(rates.coins));
    add(awards, {number(EAwardType::qatLiLian), 0, rates.studyPoints});
    hangup.minutesSinceDrop = (hangup.minutesSinceDrop + 1) % MINUTES_FOR_A_DROP;
    if (hangup.minutesSinceDrop == 0 && drops) add(awards, pickDrop(role, *drops, awards));
  }
  return seconds;
}

Cost costOf(const CommAwardData& award) { return {award.type, static_cast<int>(award.id), award.count}; }

/// Online, items go to the temporary bag, or else into the main one. Of those that fit into neither, a day's
/// drops wait for the next entry.
void payMinutes(Role& role) {
  Hangup& hangup = role.state<Hangup>();
  std::vector<CommAwardData> awards;
  earn(role, awards, LONGEST_ABSENCE);
  for (const CommAwardData& award : awards)
    if (!tryToGive(role, costOf(award), EBagType::ipTemp) && !tryToGive(role, costOf(award)) &&
        std::ssize(hangup.unclaimed) < LONGEST_ABSENCE / MINUTE / MINUTES_FOR_A_DROP)
      add(hangup.unclaimed, costOf(award));
  if (hangup.rate > 1 && shortTime() >= hangup.rateEnd) {
    hangup.rate = 1;
    pushInfo(role);
  }
}

/// A reward that was not claimed is offered again, and grows until it is worth a day.
void offerReward(Role& role) {
  Hangup& hangup = role.state<Hangup>();
  const std::int64_t now = shortTime();
  if (now - hangup.paidUntil >= SHORTEST_ABSENCE)
    hangup.unclaimedSeconds += earn(role, hangup.unclaimed, LONGEST_ABSENCE - hangup.unclaimedSeconds);
  if (hangup.unclaimed.empty()) return;
  // Half a minute is added, so that a client whose clock is a second behind shows the same minutes.
  const std::int64_t leftAt = now - hangup.unclaimedSeconds - MINUTE / 2;
  role.send(ServerSendHangupReward{.hangupAwardList = hangup.unclaimed,
                                   .offlineTime = static_cast<std::uint32_t>(leftAt)});
}

/// What fits into neither bag waits for the next entry.
void claimReward(Role& role) {
  Hangup& hangup = role.state<Hangup>();
  require(!hangup.unclaimed.empty(), "没有可以领取的收益");
  hangup.unclaimedSeconds = 0;
  for (const CommAwardData& award : std::exchange(hangup.unclaimed, {}))
    if (!tryToStore(role, costOf(award))) hangup.unclaimed.push_back(award);
  role.tip(hangup.unclaimed.empty() ? "离线收益已领取" : "背包已满，余下的物品下次登录时再领");
}

// Requests

ServerRetSetOutlineHungUp choosePlace(Role& role, const ClientSetOutlineHungUp& ask) {
  const auto dungeonId = static_cast<int>(ask.fubenId);
  const HangupConfig::Tier* tier = findTier(dungeonId, ask.floorIdx);
  require(tier, ServerRetSetOutlineHungUp{}, "还没有选择挂机地点");
  require(maxPassFloor(role, dungeonId) >= tier->firstFloor(), ServerRetSetOutlineHungUp{},
          "先打到这几层，才能在此挂机");
  payMinutes(role);
  setHangupPlace(role, dungeonId, ask.floorIdx);
  role.state<Hangup>().isChosen = true;
  offerReward(role);
  return {.result = 1};
}

/// The same multiple is extended, and a higher one replaces the running one.
void buySpeedUp(Role& role, const ClientHungUpSpeedUp& ask) {
  Hangup& hangup = role.state<Hangup>();
  const std::int64_t now = shortTime();
  const HangupConfig::SpeedUp* option = hangupconfig().findSpeedUp(ask.id);
  const bool paysItems = ask.costType == number(EAwardType::qatItem);
  require(option && (paysItems || ask.costType == number(EAwardType::qatYuanbao)), "没有这种加速");
  require(hangup.hasBegun, "先点“离线”，选一处挂机地点");
  require(role.actor.level >= option->level, std::to_string(option->level) + "级才能加速到这一档");
  require(option->rate >= hangup.rateAt(now), "已有更高的加速");
  take(role, {paysItems ? option->itemCost() : option->ingotCost()});
  payMinutes(role);
  hangup.rateEnd = (hangup.rateAt(now) == option->rate ? hangup.rateEnd : now) + SPEED_UP_TIME;
  hangup.rate = option->rate;
  pushInfo(role);
}

// Hooks

/// The world level is that of the strongest of the sample people.
void pushWorldLevel(Role& role) {
  int level = 1;
  for (const Role* person : samplePeople(role.world())) level = std::max<int>(level, person->actor.level);
  role.send(ServerSendWorldLevel{.worldLevel = static_cast<std::uint16_t>(level)});
}

void enter(Role& role) {
  const Hangup& hangup = role.state<Hangup>();
  // The demo role has cleared its dungeons without having been there.
  if (!hangup.hasBegun && ratesOf(role).experience > 0) setHangupPlace(role, hangup.dungeonId, hangup.tier);
  followClock(role.state<Hangup>());
  pushWorldLevel(role);
  pushInfo(role);
  offerReward(role);
  role.every(MINUTE, payMinutes);
}

/// Raises the rates after a first clear. Whoever has chosen no other place, or idles on the floors where he
/// has got to, goes on with him: somebody who never looks would find the same old things for ever.
void raiseRates(Role& role, const FirstCleared& clear) {
  Hangup& hangup = role.state<Hangup>();
  if (clear.floor == 0) ++hangup.plotDungeons;
  const int tier = std::max(clear.floor / FLOORS_OF_A_RUN, 1);
  const bool isAtLast = hangup.dungeonId == clear.dungeonId && hangup.tier == tier - 1;
  const bool goesOn = clear.floor > 0 && (!hangup.isChosen || tier == 1 || isAtLast);
  if ((hangup.tier == 0 || goesOn) && findTier(clear.dungeonId, tier))
    setHangupPlace(role, clear.dungeonId, tier);
  else
    setHangupPlace(role, hangup.dungeonId, hangup.tier);
}

void fillTemporaryBag(Role& role, const DemoRoleCreated&) {
  if (role.state<Hangup>().hasBegun || !bagOf(role, EBagType::ipTemp).stacks.empty()) return;
  // A belt, bat wings, a gem, iron and incense.
  trade(role, {.give = {item(21005), item(30310004, 6), item(25120, 2), item(28151, 4), item(28251, 2)},
               .to = EBagType::ipTemp});
}

}  // namespace

void setHangupPlace(Role& role, int dungeonId, int tier) {
  Hangup& hangup = role.state<Hangup>();
  if (!std::exchange(hangup.hasBegun, true)) hangup.paidUntil = shortTime();
  hangup.dungeonId = dungeonId;
  hangup.tier = tier;
  pushInfo(role);
}

void addHangupRules(GameServer& server) {
  server.on(choosePlace);
  server.on(buySpeedUp);
  server.on([](Role& role, const ClientGetHangupReward&) { claimReward(role); });
  server.on([](Role& role, const ClientobtainHangupReward&) { claimReward(role); });
  server.on([](Role& role, const ClientGetHangUpInfo&) { pushInfo(role); });
  server.on([](Role& role, const ClientGetSpeedUpInfo&) { pushInfo(role); });
  server.on([](Role& role, const ClientGetLoadData&) { pushInfo(role); });
  server.onEntry(Entry::other, enter);
  server.listen([](Role& role, const RoleLeft&) { payMinutes(role); });  // the absence begins now
  server.listen(raiseRates);
  server.listen(fillTemporaryBag);
}

}  // namespace standin
