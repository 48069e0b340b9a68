// The radial cool-down shade on a button or slot.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/nodes/ProgressTimer.h"
#include "engine/scene/Ending.h"

namespace UIPublic {

struct CoolDownParams {
  double x = 0, y = 0;      // of its centre
  std::string source = {};  // the picture that gives the shape; default: a plain button
  bool isFrame = false;     // `source` is a frame of a loaded sheet
  double opacity = 1;       // 0 to 1
  pv::Color color = PVUI::COLOR_BLACK;
  bool reverseDir = true;
  double percentage = 100;
  // Only for `newCircleCoolDownEffect`:
  double duration = 5;
  double fromPercentage = 100, toPercentage = 0;
  /// Called once. Only `TimeOver` means that the cool-down has ended; a ring that is replaced reports
  /// `Removed`.
  pv::OwnedCallback<pv::Ending::Cause> callBackFunc = {};
};

/// Not animated: its owner calls `setPercentage`.
std::shared_ptr<pv::ProgressTimer> newCircleCoolDownBar(const CoolDownParams& params = {});
/// Animated. It also runs off stage, and stays until it is removed.
std::shared_ptr<pv::ProgressTimer> newCircleCoolDownEffect(const CoolDownParams& params = {});

}  // namespace UIPublic
