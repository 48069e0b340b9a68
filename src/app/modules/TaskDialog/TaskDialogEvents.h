// What others tell the NPC dialog, and what it announces. TASK_DIALOG_CLEAR and
// TASK_DIALOG_FULL_SCREEN_CANCLE have no payload; TASK_TALK_TO_NPC is in QuestEvents.h.
#pragma once

#include <optional>

#include "app/gamedefine/client/EventType.h"

/// A view that covers the whole screen has come or gone. Talks are held back while it is there.
struct EventType::TaskDialogFullScreenChange {
  bool isOn = false;
};
/// With a quest, the open dialog starts its page again.
struct EventType::TaskTraceUpdateFinished {
  std::optional<int> questId = {};
};
/// The dialog shows a line, or has closed.
struct EventType::GuideTaskDialogShow {
  bool isShown = false;
};
