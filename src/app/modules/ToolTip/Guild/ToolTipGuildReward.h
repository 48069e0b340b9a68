#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

/// A ranking of a siege.
struct SiegeRanking {
  struct Column {
    std::string title = {};  // stands before the value in each row
    double width = 0;
  };
  using Row = std::vector<std::string>;  // a value for each column

  std::vector<Column> titles = {};
  std::vector<Row> rows = {};
};

/// A scrolling list of the ranking's rows.
class ToolTipGuildReward : public ToolTipFor<SiegeRanking> {
  void fill(const SiegeRanking& ranking, ToolTipProvider& tip) override;
};
