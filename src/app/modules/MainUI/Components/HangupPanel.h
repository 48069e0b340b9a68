#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/MainUI/MainUI.h"

/// Shows the layout of a hang-up screen over the main interface. Only its close button acts.
class HangupPanel : public Component {
 public:
  explicit HangupPanel(MainUI::HangupScreen screen);

 private:
  void setUp() override;
};
