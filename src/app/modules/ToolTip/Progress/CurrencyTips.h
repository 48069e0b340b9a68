// The currencies of the expedition.
#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

struct CurrencyTip {
  int latestPassedId = 0;   // the last tollgate passed; 0: none
  int lastestRewardId = 0;  // the last one whose reward was collected
};

/// Sums the rewards that wait to be collected, or all rewards so far if none waits.
class ToolTipCurrency : public ToolTipFor<CurrencyTip> {
  void fill(const CurrencyTip& progress, ToolTipProvider& tip) override;
};

struct CurrencyDescTip {
  int id = 0;  // of a tollgate
};

/// Name, use and source of the currency that a tollgate pays. An unknown tollgate shows nothing.
class ToolTipCurrencyDesc : public ToolTipFor<CurrencyDescTip> {
  void fill(const CurrencyDescTip& input, ToolTipProvider& tip) override;
};
