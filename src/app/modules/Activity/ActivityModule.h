#pragma once

#include "app/gamebase/mvc/View.h"

/// Shows the window of one type of activities.
class ActivityModule : public View {
 public:
  ActivityModule();

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
};
