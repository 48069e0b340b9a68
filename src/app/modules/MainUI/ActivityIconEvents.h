// The icons of activities on the main screen: what others ask of them.
#pragma once

#include <any>
#include <functional>
#include <optional>
#include <string>

#include "app/gamedefine/client/EventType.h"

struct ActivityIconData {
  std::string defaultIcon = {};                // stands in for missing pictures, and for the priority
  std::string iconBgName = {}, textIcon = {};  // the picture and its caption; default: those of the icon type
  bool showWarning = false;
  // An active icon has a circling prompt.
  bool deleteActivity = false;             // a tap ends the active state
  bool oneTimeActive = false;              // active once after each login
  bool isActive = false;                   // active from the start
  std::function<bool()> checkActive = {};  // overrides the two above
  std::function<void()> onClick = {};
};

struct EventType::ActivityIconAdd {
  std::string iconType;
  ActivityIconData data = {};
  bool showNow = false;
};
/// The label under an icon; `format` gives its text.
struct EventType::ActivityIconCountDown {
  std::string iconType;
  double timeTotal = 0;
  std::function<std::string()> format;
};
struct EventType::ActivityIconCountDownFinish {
  std::string iconType;
  std::optional<ActivityIconData> data = {};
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
