#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Level and experience of the five weapon masteries, as they are when it opens.
class WeaponMastery : public Screen {
 public:
  WeaponMastery();

 private:
  void setUp(const std::any&) override;
};
