#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The volumes that the client starts with, and two switches. Each change is written to disk at once, under a
/// key that belongs to no role.
class MusicSetupView : public Screen {
 public:
  MusicSetupView();

 private:
  void setUp(const std::any& values) override;
  void setUpVolume(const char* slider, const char* key, void (*apply)(double));
  void setUpSwitch(const char* button, const char* key, void (*onChange)());
};
