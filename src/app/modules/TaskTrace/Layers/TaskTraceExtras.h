// Pieces for the tracker's panel that it does not show at present.
#pragma once

#include <string>

#include "engine/scene/Node.h"

/// A bar whose filling shows through a mask.
class TaskTraceProgressBar : public pv::Node {
 public:
  void build() override;
  /// Fills the bar, from 0 to 1.
  void setProgress(double fraction);

 private:
  pv::Node::Ptr mask_;
  double fullScale_ = 1;
};

/// A light that sweeps to the right and fades, again and again. `TASK_TRACE_MAIN_EFFECT` shows and hides it.
pv::Node::Ptr newTaskTraceLight();

/// The name of the boss of a dungeon that can be swept; empty if it has none.
std::string getDungeonBossName(int code);
