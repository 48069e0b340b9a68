#pragma once

#include "app/gamebase/pvui/basic/Label.h"
#include "app/modules/Activity/Kit/PrizeWheel.h"

/// The picture of some diamonds: 1 is a single one, 6 the largest pile.
std::string diamondPile(int size);

/// A wheel with six piles of diamonds, each larger than the one before.
class DiamondWheel : public PrizeWheel {
 public:
  static constexpr int SLOTS = 6;

  DiamondWheel();
  void build() override;

  void setAmount(int slot, const std::string& text) { amounts_.at(slot - 1)->setText(text); }
  /// Copies of that pile, as many as its number, fly to the head icon. `onArrival` is called for each.
  void flyPile(int slot, const pv::OwnedCallback<>& onArrival = {}) const;

 private:
  std::vector<std::shared_ptr<PVUI::Label>> amounts_;
};
