#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The menu behind the settings button of the main interface.
class SystemSetupView : public Screen {
 public:
  SystemSetupView();

 private:
  void setUp(const std::any& values) override;
};
