#pragma once

#include "app/gamebase/item/DetailPanel.h"
#include "app/gamebase/item/ItemDetails.h"

/// A piece of equipment with its own and its washed attributes and its gems. An owned piece can be worn or
/// taken off, washed and inlaid from here. `PVUI::equipBtnClick` opens it.
class EquipDetailPanel : public DetailPanel {
 public:
  EquipDetailPanel(const ItemRow& item, const PVUI::EquipRecord& record, PVUI::EquipMode mode)
      : DetailPanel(item), record_(record), mode_(mode) {}

 private:
  void setUp() override;
  void showSummary();
  void showButtons();
  // Each fills a section and returns its height.
  double showBaseAttributes();
  double showWashedAttributes();
  double showHoles();

  void wear();
  void takeOff();
  void toggleSuit();

  PVUI::EquipRecord record_;
  PVUI::EquipMode mode_;
};
