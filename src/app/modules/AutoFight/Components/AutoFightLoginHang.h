#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Shows what the role has earned while the player was offline, and claims it.
class AutoFightLoginHang : public Screen {
 public:
  AutoFightLoginHang();

 private:
  void setUp(const std::any&) override;
  void _onRealViewDestroy() override;
};
