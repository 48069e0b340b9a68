#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Tells that the manual of a formation is no longer in the bag.
class MethodOnceNotEnough : public Screen {
 public:
  MethodOnceNotEnough();

 private:
  void setUp(const std::any& values) override;
};
