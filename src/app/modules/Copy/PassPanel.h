#pragma once

#include "app/gamebase/item/ItemCellData.h"
#include "app/gamebase/mvc/Component.h"

/// The base of the screens that end a run: on a dark mask, the player's figure beside a plate with the
/// banner "passed". A subclass puts its lines on the plate.
class PassPanel : public Component {
 public:
  static constexpr pv::Size PLATE{498, 243};
  static constexpr double REWARDS_WIDTH = 301;

  /// A row of item cells, at most `width` wide, that scrolls if it is longer. Its anchor is the lower left
  /// corner.
  static pv::Node::Ptr newRewardList(const std::vector<CellItem>& items, double width = REWARDS_WIDTH);

 protected:
  explicit PassPanel(pv::Size plateSize = PLATE) : plateSize_(plateSize) {}

  /// Called once, when `ui` holds the nodes "plate" and "hint".
  virtual void fill() = 0;
  virtual void onMaskTapped() = 0;

 private:
  void setUp() final;

  pv::Size plateSize_;
};
