#pragma once

#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Player/Equip/GemGrid.h"

/// The holes of one piece above the gems of the bag. It sets, replaces, removes and upgrades gems, and opens
/// with a `PVUI::EquipRecord`. Holes count from 1.
class EquipInlayLayer : public Screen {
 public:
  EquipInlayLayer();

  /// Reads the holes and the gems again, and clears the selection.
  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any& values) override;
  Layout slot(int pos) const;
  /// Null for an empty hole.
  const ItemRow* gemIn(int pos) const;
  void showSlot(int pos);

  void selectSlot(int pos);
  /// Marks a slot and offers to remove its gem; without one it offers to inlay.
  void markSlot(std::optional<int> pos);
  /// Says what the selected gem gives to a piece.
  void tellGain(const ItemRow* gem);
  void clearSelection();

  void inlay();
  void removeOne();
  void addGemClick(int pos);

  PVUI::EquipRecord equip_;
  std::vector<int> holes_;
  GemGrid bagGems_;
  std::optional<int> selectedSlot_;
};
