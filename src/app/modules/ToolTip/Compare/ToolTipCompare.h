#pragma once

#include "app/modules/ToolTip/Compare/CompareRow.h"

/// The older form of `ToolTipCompareWithCur`: two item tooltips inside one invisible panel. The cell's own
/// buttons are not shown.
class ToolTipCompare : public ToolTipFor<ItemSource> {
 public:
  ToolTipCompare() : ToolTipFor(invisibleFrame()) {}

  /// `ITEM`, until a piece of fashion equipment has been compared.
  ToolTipType getCompareItemTipType() const { return compareItemTipType_; }

 private:
  void fill(const ItemSource& source, ToolTipProvider& tip) override;

  ToolTipType compareItemTipType_ = ToolTipType::ITEM;
};
