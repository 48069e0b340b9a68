#pragma once

#include "app/gamebase/mvc/Screen.h"

/// A button for each sample of a tooltip. While it is open, absent features answer with their samples.
class ToolTipGallery : public Screen {
 public:
  ToolTipGallery() : Screen("0_UIEdit/tooltip_gallery.layout") {}

 private:
  void setUp(const std::any& values) override;
  void _onRealViewDestroy() override;
};
