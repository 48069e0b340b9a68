#include "rules/Trade.h"
#include "rules/activity/Activities.h"
#include "schema/remote/active.h"

using pv::Json;

namespace standin {
namespace {

/// The pairs of "1,100#2,300".
std::vector<std::pair<int, int>> pairsOf(const std::string& text) {
  std::vector<std::pair<int, int>> pairs;
  std::istringstream pieces(text);
  for (std::string piece; std::getline(pieces, piece, '#');) {
    auto& [first, second] = pairs.emplace_back();
    std::sscanf(piece.c_str(), "%d,%d", &first, &second);
  }
  return pairs;
}

/// The second number of each pair is its weight.
int anyAmount(Dice& dice, const std::vector<std::pair<int, int>>& slots) {
  int weights = 0;
  for (const auto& [amount, weight] : slots) weights += weight;
  require(weights > 0, "转盘还没有准备好");
  int rest = dice.between(1, weights);
  for (const auto& [amount, weight] : slots)
    if ((rest -= weight) <= 0) return amount;
  return slots.back().first;
}

void draw(Role& role, const Proto::Game::IActiveProxy::rebateDraw&) {
  const Activity& activity = runningActivity(role.server(), EActiveType::EActiveTypeRebateTurntable);
  const Json& data = activity.viewData()["data"];
  Json progress = progressOf(role, activity);
  const std::int64_t made = progress["drawNum"].toInteger();
  int unlocked = 0;
  for (const auto& [draw, amount] : pairsOf(data["condt"].toText()))
    if (progress["condt"].toInteger() >= amount) unlocked = std::max(unlocked, draw);
  require(made < unlocked, "没有抽奖次数了");
  const int won =
      anyAmount(role.server().dice, pairsOf(data["rate"].at(static_cast<std::size_t>(made)).toText()));
  give(role, {ingots(won)});
  setProgress(role, activity, progress.set("drawNum", made + 1).set("num", won));
}

}  // namespace

ACTIVITY_RULES(RebateTurntable) { server.on(draw); }

}  // namespace standin
