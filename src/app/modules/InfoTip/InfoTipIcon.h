#pragma once

#include <optional>

#include "app/gamebase/pvui/basic/Label.h"
#include "app/modules/MainUI/MainUISlots.h"
#include "app/modules/MainUI/MultiModeContainer.h"
#include "app/modules/MainUI/ToolTipToggle.h"

/// The button on the main interface that counts the notices, and lists them at a tap.
class InfoTipIcon : public MultiModeContainer, public MainUISlots::IInfoTipIcon {
 public:
  /// Without `x` the icon stands at the right edge.
  explicit InfoTipIcon(std::optional<double> x = {}) : x_(x) {}

  /// Hides the icon below the level at which notices begin.
  void update() override;

 private:
  void setUp() override;
  void onEnterMode(MainUIModes) override;
  void showCount();
  void showButton(bool shown);

  std::optional<double> x_;
  Ptr button_;
  std::shared_ptr<PVUI::Label> count_;
  ToolTipToggle list_{"tipIconInfo", ToolTipType::ToolTipInfoTip, {-15, 120}};
};
