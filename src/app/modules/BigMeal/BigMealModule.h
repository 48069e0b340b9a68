#pragma once

#include "app/gamebase/mvc/View.h"

/// Shows the window of the meal.
class BigMealModuler : public View {
 public:
  BigMealModuler();

 private:
  pv::Node::Ptr _initRealView(const std::any&) override;
};
