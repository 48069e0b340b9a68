// The resource package that a map or a feature needs. The default is package 1.
#pragma once

#include <string_view>

namespace PackageMaps {
int packageOf(int mapId);
}
namespace PackageModules {
int packageOf(std::string_view module);
}
