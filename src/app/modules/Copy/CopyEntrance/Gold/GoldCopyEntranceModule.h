#pragma once

#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/mvc/View.h"

/// The gold dungeon's entrance: the challenges left, their purchase, and a card for each dungeon.
class GoldCopyEntranceModule : public View {
 public:
  GoldCopyEntranceModule();

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
  void showCount();
  void askToBuy();

  Layout ui_;
};
