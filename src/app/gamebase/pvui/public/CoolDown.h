// The shade on a button or slot that can't be used yet: it gives way like the hand of a clock.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/nodes/ProgressTimer.h"
#include "engine/scene/Ending.h"

namespace UIPublic {

struct CoolDownParams {
  double x = 0, y = 0;      // of its centre
  std::string source = {};  // gives the shape; empty: that of a plain button
  bool isFrame = false;     // `source` is a frame of a loaded sheet
  double opacity = 1;       // 0 to 1
  pv::Color color = PVUI::COLOR_BLACK;
  bool reverseDir = true;
  double percentage = 100;
  // The effect's alone
  double duration = 5;
  double fromPercentage = 100, toPercentage = 0;
  /// Called once. Only `TimeOver` means that the cool-down has ended; a ring that is replaced reports
  /// `Removed`.
  pv::Ending::Report callBackFunc = {};
};

/// Stands still: its owner calls `setPercentage`.
std::shared_ptr<pv::ProgressTimer> newCircleCoolDownBar(const CoolDownParams& params = {});
/// Runs off stage too, and stays until it is removed.
std::shared_ptr<pv::ProgressTimer> newCircleCoolDownEffect(const CoolDownParams& params = {});

}  // namespace UIPublic
