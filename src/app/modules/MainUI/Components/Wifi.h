#pragma once

#include "app/gamebase/pvui/basic/Label.h"
#include "app/modules/MainUI/MultiModeContainer.h"

/// A network icon with the server's clock beside it.
class Wifi : public MultiModeContainer {
 private:
  void setUp() override;
  void onEnterMode(MainUIModes) override {}
  void showTime();

  std::shared_ptr<PVUI::Label> clock_;
};
