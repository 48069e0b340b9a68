// The one way to give and take items, money and experience: all or nothing, with the pushes for the client.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Role.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "config/Cost.h"
#include "config/GiftBags.h"

namespace standin {

// Costs and awards as the tables have them.
inline Cost item(int id, std::int64_t count = 1) { return {number(Define::EAwardType::qatItem), id, count}; }
inline Cost coins(std::int64_t count) { return {number(Define::EAwardType::qatMoney), 0, count}; }
inline Cost ingots(std::int64_t count) { return {number(Define::EAwardType::qatYuanbao), 0, count}; }
inline Cost boundIngots(std::int64_t count) { return {number(Define::EMoneyType::mtBindYuanbao), 0, count}; }
inline Cost experience(std::int64_t count) { return {number(Define::EAwardType::qatExp), 0, count}; }
inline Cost honour(std::int64_t count) { return {number(Define::EAwardType::qatHonor), 0, count}; }
inline Cost studyPoints(std::int64_t count) { return {number(Define::EAwardType::qatLiLian), 0, count}; }
/// Gift bags and activities number their kinds differently.
std::vector<Cost> toAwards(const std::vector<Reward>& rewards);

struct Trade {
  std::vector<Cost> take;
  std::vector<Protos::CommConsumeData> takeStacks;  // from stacks that the player has chosen
  std::vector<Cost> give;
  std::int64_t times = 1;  // multiplies all of these; it may come unchecked from the client
  Define::EBagType from = Define::EBagType::ipBag, to = Define::EBagType::ipBag;
};

/// Takes, then gives. If something is missing, a count is negative or the bag has no room, it refuses and
/// changes nothing.
void trade(Role& role, const Trade& deal);
/// Trades, and tells what the role has won or bought.
void tradeAndTell(Role& role, const Trade& deal);
/// Names in tips what the role has got, since the messages of the bag come without one.
void tellGains(Role& role, const std::vector<Cost>& awards, std::int64_t times = 1);
inline void take(Role& role, const std::vector<Cost>& costs) { trade(role, {.take = costs}); }
inline void give(Role& role, const std::vector<Cost>& awards) { trade(role, {.give = awards}); }
/// Whether `trade` would succeed, for rules that answer with a code of their own.
bool canTrade(Role& role, const Trade& deal);
/// False if that bag has no room for the award.
bool tryToGive(Role& role, const Cost& award, Define::EBagType to = Define::EBagType::ipBag);
/// Puts an award into the main bag, or else into the temporary one. False if both are full.
inline bool tryToStore(Role& role, const Cost& award) {
  return tryToGive(role, award) || tryToGive(role, award, Define::EBagType::ipTemp);
}

/// Lets a feature hand out a further kind of award, such as titles or skills. `grant` is called after the
/// rest of the trade and must not refuse.
void addAwardKind(GameServer& server, Define::EAwardType kind, std::function<void(Role&, const Cost&)> grant);

// Notified once the whole trade is done.
struct ItemGained {
  int itemId = 0;
  std::int64_t count = 0;
};
struct ItemLost {
  int itemId = 0;
  std::int64_t count = 0;
};
struct IngotsSpent {
  std::int64_t count = 0;
};
struct CoinsGained {
  std::int64_t count = 0;
};

}  // namespace standin
