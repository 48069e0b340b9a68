#include "app/gamedefine/client/ModuleType.h"

std::string_view moduleName(ModuleType type) {
  static constexpr std::string_view names[] = {
#define MODULE(type, name) name,
#include "app/gamedefine/client/ModuleType.inc"
#undef MODULE
  };
  return names[static_cast<int>(type)];
}
