#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Lists the knights who are not recruited yet, a grade at a time, so that the player can recruit one without
/// leaving the formation window.
class MethodRecruit : public Screen {
 public:
  MethodRecruit();

  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any& values) override;
  void showGrade(int grade);
  bool meetsConditions() const;

  struct Choice {
    int id = 0;                 // 0: nobody
    std::int64_t friendly = 0;  // when it was chosen
  };

  int grade_ = 1;
  Choice chosen_;
};
