#pragma once

#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/mvc/Screen.h"
#include "config/Attrs.h"

/// The washed attributes of one piece, each with a lock. Washing draws the unlocked ones anew, refining
/// raises the locked ones. It opens with a `PVUI::EquipRecord`.
class EquipWashLayer : public Screen {
 public:
  EquipWashLayer();

  /// After an answer: shows each attribute that was worked on before and after.
  void updateView(const std::any& values) override;

 private:
  struct Row {
    Layout ui;
    AttrValue current;
    bool isLocked = false;
    bool wasWorkedOn = true;  // by the last operation
  };

  void setUp(const std::any& values) override;
  void setUpNotes();
  void addRows();
  void toggleLock(std::size_t index);
  void showCosts();

  bool canRefine(const Row& row) const;
  int washCost() const;
  int refineCost() const;

  void refine();
  void askToWash();
  void wash();

  PVUI::EquipRecord equip_;
  std::vector<Row> rows_;
  bool asksBeforeWashing_ = true;
};
