// What a file of rules includes; docs/standin.md shows how to write one.
#pragma once

#include <numeric>

#include "GameServer.h"
#include "rules/Bag.h"
#include "rules/Properties.h"
#include "rules/Trade.h"

namespace standin {

using namespace Define;
using namespace Protos;

/// What is counted anew each day. `State` keeps the day in its field `day`.
template <class State>
State& renewedDaily(State& state) {
  if (isNewDay(state.day)) state = {.day = today()};
  return state;
}

/// The place of one of the weights, from 0. The larger a weight, the likelier its place.
inline std::size_t pickByWeight(Dice& dice, const std::vector<std::int64_t>& weights) {
  const std::int64_t all = std::accumulate(weights.begin(), weights.end(), std::int64_t{0});
  std::int64_t rest = dice.between(1, static_cast<int>(all));
  std::size_t place = 0;
  while (rest > weights[place]) rest -= weights[place++];
  return place;
}

}  // namespace standin
