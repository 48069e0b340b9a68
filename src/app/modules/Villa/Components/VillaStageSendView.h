#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Chooses who practises on one place of the stage. It opens with the number of that place.
class VillaStageSendView : public Screen {
 public:
  VillaStageSendView();

 private:
  void setUp(const std::any& values) override;
  void post();

  int pos_ = 0;
  int selectKnightId_ = 0;
};
