// The keys of controllers, proxies and red dots. ModuleType.inc lists them.
#pragma once

#include <string_view>

enum class ModuleType {
#define MODULE(type, name) type,
#include "app/gamedefine/client/ModuleType.inc"
#undef MODULE
  FRIEND = FIREND,
};

/// The name in prompts and tables, such as "main_ui".
std::string_view moduleName(ModuleType type);
