#pragma once

#include <optional>

#include "app/gamebase/queries/FeatureQueries.h"

/// The expedition: a row of tollgates, each of which pays a currency.
struct ExpeditionQueries {
  static constexpr int TOLLGATES_PER_CHAPTER = 7;

  struct Tollgate {
    std::string name = {};  // the chapter, a blank, and the place
    int rewardUnit = 0;     // the currency, from 0
    int reward = 0;
    std::string currencyName = {}, currencyDesc = {};
  };

  Query<std::optional<Tollgate>(int id)> getExpeditionTollgateInfo;
  Query<bool()> getCanOperation;

  static ExpeditionQueries sample();
};
