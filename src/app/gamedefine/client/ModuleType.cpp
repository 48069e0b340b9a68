#include "app/gamedefine/client/ModuleType.h"

#include <algorithm>

namespace {

constexpr std::string_view names[] = {
#define MODULE(type, name) name,
#include "app/gamedefine/client/ModuleType.inc"
#undef MODULE
};

}  // namespace

std::string_view moduleName(ModuleType type) { return names[static_cast<int>(type)]; }

std::optional<ModuleType> findModule(std::string_view name) {
  const auto* const found = std::ranges::find(names, name);
  if (found == std::end(names)) return std::nullopt;
  return static_cast<ModuleType>(found - names);
}
