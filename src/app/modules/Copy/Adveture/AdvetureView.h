#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The floors at which the adventure can be entered.
class AdvetureView : public Screen {
 public:
  AdvetureView();

 private:
  void setUp(const std::any& values) override;
};
