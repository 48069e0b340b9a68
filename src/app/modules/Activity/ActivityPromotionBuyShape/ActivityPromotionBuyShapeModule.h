#pragma once

#include "app/gamebase/mvc/View.h"

/// The limited-time offer of looks in a window of its own.
class PromotionBuyShapeModule : public View {
 public:
  PromotionBuyShapeModule();

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
};
