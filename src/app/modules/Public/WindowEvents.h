// Events that switch the pages and tabs of a module's window.
#pragma once

#include <any>
#include <cstdint>
#include <string>
#include <variant>

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/ModuleType.h"

/// A page of a window stack. As the values of `PUBLIC_OPEN_MODULE` it brings that page up.
struct WindowPageArgs {
  std::string key = {};
  std::any values = {};  // for the page's creator
};

struct EventType::PublicOpenWindowLayer {
  ModuleType moduleType = {};
  std::string key = {};
  std::any values = {};
};
struct EventType::PublicCloseWindowLayer {
  ModuleType moduleType = {};
  std::string key = {};
};

/// Marks a tab as needing attention, or no longer.
struct EventType::PublicWindowTabWarning {
  ModuleType moduleType = {};
  int index = 0;
  bool isShow = true;
};
struct EventType::PublicWindowDelTab {
  ModuleType moduleType = {};
  int index = 0, defaultIndex = 1;  // the tab to remove, and the one to select
};
struct EventType::PublicWindowTabJump {
  ModuleType moduleType = {};
  std::variant<std::int64_t, std::string> index = {};  // an index or a key
  bool update = false;                                 // calls `onChange` even if already selected
};
