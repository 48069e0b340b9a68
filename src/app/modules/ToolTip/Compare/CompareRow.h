// The parts that all comparisons are made of.
#pragma once

#include "app/modules/ToolTip/ToolTipComs.h"

/// Whole tooltips side by side, their tops aligned.
class CompareRow : public PVUI::Box {
 public:
  /// Each tooltip covers `overlap` of the one before.
  explicit CompareRow(double overlap) : Box(Row, {.margin = -overlap, .autoSize = true}) {}

  /// Appends a new tooltip of that kind. A worn piece gets a seal in its corner.
  std::shared_ptr<ToolTip> addTip(ToolTipType kind, const std::shared_ptr<ToolTipData>& data,
                                  bool isWorn = false);
};

/// What a tooltip of that kind would show for the input; null for nothing.
std::shared_ptr<ToolTipData> toToolTipDataOf(ToolTipType kind, const std::any& source);

/// The piece of a mount, a look or the pet light that is worn where this one would go. Nothing for other
/// items, and for the worn piece itself.
std::optional<ItemData> getCurEquip(const ItemData& piece);

/// The frame of a kind whose only content is a `CompareRow`: invisible, without padding.
ToolTipFrame invisibleFrame();
