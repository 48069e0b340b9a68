// The payload of the event that the focus manager sends.
#pragma once

#include "app/gamedefine/client/EventType.h"

/// A cell shows its mark when both are its own.
struct EventType::FocusmanageChange {
  int type = 0;
  int value = 0;
};
