#pragma once

#include "app/modules/ToolTip/ToolTipItem.h"

/// The item tooltip of a drug that raises a look, the pet or the mount. In a feeding panel its buttons feed
/// the drug; anywhere else they open the screen that has such a panel.
class ToolTipUpgradeDrug : public ToolTipItem {
 public:
  ToolTipUpgradeDrug() : ToolTipItem(_excuteUseFun) {}

 private:
  static void _excuteUseFun(const ItemSource& source, bool all);
};
