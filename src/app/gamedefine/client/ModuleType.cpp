/*
 * Finds a module's name by using its key as an index; keys and names both expand from
 * ModuleType.inc, so their order agrees.
 */
#include "app/gamedefine/client/ModuleType.h"

namespace {

constexpr std::string_view names[] = {
#define MODULE(type, name) name,
#include "app/gamedefine/client/ModuleType.inc"
#undef MODULE
};

}  // namespace

std::string_view moduleName(ModuleType type) { return names[static_cast<int>(type)]; }
