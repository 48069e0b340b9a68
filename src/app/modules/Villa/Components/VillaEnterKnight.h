#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Offers the free knights who fit a building, and hands the choice to the window that settles them.
class VillaEnterKnight : public Screen {
 public:
  VillaEnterKnight();

 private:
  void setUp(const std::any& values) override;
  void choose(int knightId);

  int selectKnightId_ = 0;
};
