#pragma once

#include "app/gamebase/mvc/View.h"

/// The VIP dungeon's entrance: a card for each boss, those not yet beaten first.
class VipCopyEntranceModule : public View {
 public:
  VipCopyEntranceModule();

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
};
