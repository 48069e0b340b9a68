#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Shows the rates of the hang-up and the running speed-up, and sells the four speed-ups.
class AutoFightBreakHang : public Screen {
 public:
  AutoFightBreakHang();

  /// Shows the rates again and restarts the count-down.
  void updateView(const std::any&) override;

 private:
  void setUp(const std::any&) override;
  /// The world's level, and how far the player is behind it.
  void showLevels();
  void showOption(int option);

  pv::Timer countDown_;
};
