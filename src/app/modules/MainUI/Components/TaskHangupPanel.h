#pragma once

#include "app/modules/MainUI/Components/StripPanel.h"

/// Shows the daily quest while it is being fought automatically.
class TaskHangupPanel : public StripPanel {
 private:
  void setUp() override;
  void entered() override;

  std::shared_ptr<PVUI::Label> dots_;
  std::shared_ptr<PVUI::RichText> name_, target_;
  pv::Timer dotsTimer_;
};
