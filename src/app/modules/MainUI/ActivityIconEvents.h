// The icons of activities on the main screen: what others ask of them.
#pragma once

#include <any>
#include <functional>
#include <string>

#include "app/gamedefine/client/EventType.h"

struct EventType::ActivityIconAdd {
  std::string iconType;
  bool showNow = false;
};
/// The label under an icon; `format` gives its text.
struct EventType::ActivityIconCountDown {
  std::string iconType;
  double timeTotal = 0;
  std::function<std::string()> format;
};
struct EventType::ActivityIconRemove {
  std::string iconType;
};
struct EventType::ActivityIconTapped {
  std::string iconType;
  std::any data = {};
};
/// Slides the buttons beside the small map in or out.
struct EventType::ActivityIconHideShow {
  bool shown = false;
};
