// The test window: pages of controls and tools, for developers.
#pragma once

#include "app/gamebase/mvc/View.h"

class TestModule : public View {
 public:
  TestModule();

 protected:
  pv::Node::Ptr _initRealView(const std::any& values) override;

 private:
  void onClose();
};
