// Which resource package holds what a map or a feature needs. Those that the tables don't name are in the
// first one.
#pragma once

#include <string_view>

namespace PackageMaps {
int packageOf(int mapId);
}
namespace PackageModules {
int packageOf(std::string_view module);
}
