#pragma once

#include "app/gamebase/item/DetailPanel.h"
#include "app/gamebase/item/ItemDetails.h"

/// An item that is no equipment. By its kind an owned one can be used, learned or composed from here.
/// `PVUI::itemUseView` opens it.
class ItemDetailPanel : public DetailPanel {
 public:
  ItemDetailPanel(const ItemRow& item, const PVUI::ItemRecord& record) : DetailPanel(item), record_(record) {}

 private:
  void setUp() override;
  void showSummary();
  // Each fills a section and returns its height.
  double showTexts();
  double showPrice();
  double showUseButton();
  double showGemButton();

  std::int64_t findStack() const;
  void use();

  PVUI::ItemRecord record_;
};
