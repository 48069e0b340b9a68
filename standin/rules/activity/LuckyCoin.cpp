/*
 * Rolls a number digit by digit and pays it out once in coins. The type in the claim chooses
 * between rolling and paying, and afterwards the flags for the client are worked out anew from the
 * progress. The length of "num" tells the phase: it holds the digits and, once they are complete,
 * a multiplier behind them.
 */
#include "app/gamedefine/server/RuleDef.h"
#include "rules/activity/Activities.h"

namespace standin {
namespace {

constexpr int MOST_TIMES = 9;

void updateDots(pv::Json& progress) {
  const std::size_t revealed = progress["num"].size();
  const bool canRoll =
      revealed < COIN_DIGITS && progress["condt"].toInteger() > std::ssize(progress["num"].list());
  const bool canClaim = revealed > COIN_DIGITS && progress["hGRed"].toInteger() == 0;
  progress.set("canTurn", canRoll ? 1 : 0).set("hrc_get", canClaim ? 1 : 0);
}

void rollDigit(ActivityClaim& claim) {
  pv::Json numbers = claim.progress["num"];
  require(numbers.size() < COIN_DIGITS, "数字已经摇齐了");
  // Each number rolled so far has used up one of the chances counted in "condt".
  require(claim.progress["condt"].toInteger() > std::ssize(numbers.list()), "没有摇奖次数了");
  auto& dice = claim.role.server().dice;
  numbers.add(dice.between(0, 9));
  // The multiplier from 1 to 9 comes along with the last digit and needs no chance of its own.
  if (numbers.size() == COIN_DIGITS) numbers.add(dice.between(1, MOST_TIMES));
  claim.progress.set("num", numbers);
}

void payNumber(ActivityClaim& claim) {
  const pv::Json::List& numbers = claim.progress["num"].list();
  require(numbers.size() > COIN_DIGITS, "数字还没有摇齐");
  require(claim.progress["hGRed"].toInteger() == 0, "奖励已经领过了");
  std::int64_t prize = 0;
  // With three digits 3, 0 and 7 the number is 307, and a multiplier of 4 makes the prize 1228.
  // Leading zeros are simply lost.
  for (std::size_t i = 0; i < COIN_DIGITS; ++i) prize = 10 * prize + numbers[i].toInteger();
  prize *= numbers[COIN_DIGITS].toInteger();
  give(claim.role, {coins(prize)});
  claim.role.tip("获得" + std::to_string(prize) + "银币");
  claim.progress.set("hGRed", 1);
}

void play(ActivityClaim& claim) {
  if (claim.what["type"] == pv::Json(0))
    rollDigit(claim);
  else
    payNumber(claim);
  updateDots(claim.progress);
}

}  // namespace

ACTIVITY_RULES(LuckyCoin) { onClaim(EActiveTemplate::EActiveTemplateLuckyCoin, play); }

}  // namespace standin
