#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Asks whether to save before the formation window closes. Every answer closes both.
class MethodRedouce : public Screen {
 public:
  MethodRedouce();

 private:
  void setUp(const std::any& values) override;
  void discard();
};
