#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Name, description and effect of one face, beside the tap that asked for it.
class ChangeFaceTips : public Screen {
 public:
  struct Opening {
    int id = 0;
    pv::Point pos = {};  // on the screen
  };

  ChangeFaceTips();

 private:
  void setUp(const std::any& values) override;
  void _showComplete() override;

  bool isKnown_ = false;
};
