// The buttons that lead to where an item can be had.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/gamedefine/client/ModuleType.h"

namespace TipJumpConfig {

struct Jump {
  std::string icon;  // in Icon/Function
  ModuleType moduleType = {};
};

/// For a `gainDesc` that names rows of `tables/features.json`, such as "shop,copy". Empty for a plain text.
std::vector<Jump> getItemsByStr(std::string_view gainDesc);

}  // namespace TipJumpConfig
