#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Asks before a manual is spent on learning a formation. It opens with the formation's id.
class MethodOnceEnough : public Screen {
 public:
  MethodOnceEnough();

 private:
  void setUp(const std::any& values) override;
};
