// The blinking notice icons above the bottom bar. An `iconType` is a `TipIconType`.
#pragma once

#include <any>
#include <functional>
#include <optional>
#include <string>

#include "app/gamedefine/client/EventType.h"

/// An icon's `data` may be anything, and comes back with its tap. This kind also changes its behaviour.
struct TipIconData {
  std::function<void()> onClick = {};
  bool autoRemove = false;  // after a tap
  /// Lets several icons of one type stand side by side. Such an icon is then named "<iconType>#<index>".
  std::optional<int> index = {};
};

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
