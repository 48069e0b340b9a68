// The blinking notice icons above the bottom bar. An `iconType` is a `TipIconType`.
#pragma once

#include <any>
#include <string>

#include "app/gamedefine/client/EventType.h"

struct EventType::TipIconAdd {
  std::string iconType;
  std::any data = {};
};
struct EventType::TipIconBlink {
  bool blink = false;
  std::string iconType;
  std::any data = {};
};
struct EventType::TipIconTapped {
  std::string iconType;
  std::any data = {};  // for `COPY` a `Define::ECopyType`
};
struct EventType::TipIconHide {
  std::string iconType;
};
