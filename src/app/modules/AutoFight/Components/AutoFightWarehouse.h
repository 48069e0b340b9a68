#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Shows the temporary bag, and collects all of it into the main bag.
class AutoFightWarehouse : public Screen {
 public:
  AutoFightWarehouse();

  void updateView(const std::any&) override;

 private:
  void setUp(const std::any&) override;
};
