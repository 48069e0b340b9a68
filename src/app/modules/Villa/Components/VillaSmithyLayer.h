#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Lists what the smithy can make, and makes the chosen item of materials and decomposition value.
class VillaSmithyLayer : public Screen {
 public:
  VillaSmithyLayer();

  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any& values) override;
  void clearNeeds();
  void select(int itemId);
  void merge() const;

  int MergeItemID_ = 0;
  bool isNumSatisfy_ = false;   // enough decomposition value
  bool isItemSatisfy_ = false;  // enough of all materials
};
