#pragma once

#include "app/gamedefine/client/EventType.h"

/// The dungeons announce their panel with this. The tracker stays as it is.
struct EventType::TaskTracePanelVisible {
  bool show = true;
};
/// Shows or hides the sweeping light of `TaskTraceExtras.h`.
struct EventType::TaskTraceMainEffect {
  bool show = true;
};
