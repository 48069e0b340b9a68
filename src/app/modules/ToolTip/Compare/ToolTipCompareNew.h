#pragma once

#include <optional>
#include <vector>

#include "app/managers/ToolTipTypes.h"

class CompareRow;

/// One tooltip of a comparison.
struct CompareElement {
  std::any source = {};  // an item cell, its data or an item; with `tipType`, that kind's input
  std::optional<ToolTipType> tipType = {};  // default: the item's own kind
  bool isCur = false;                       // marked as the player's own
};

/// Several tooltips in a row, from a `std::vector<CompareElement>`. If the last element is an item, its
/// tooltip has the buttons and decides whether a touch closes the row. Other items show no buttons.
class ToolTipCompareNew : public ToolTip {
 public:
  void build() override;
  std::shared_ptr<ToolTipData> toToolTipData(const std::any& source) override;
  void setData(const std::shared_ptr<ToolTipData>& data) override;
  bool onTouchFromTopTipManager(pv::Point onScreen) override;

 private:
  std::shared_ptr<CompareRow> row_;
  std::shared_ptr<ToolTip> buttonTip_;
};
