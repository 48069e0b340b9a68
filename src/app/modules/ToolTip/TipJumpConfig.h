// The buttons that lead to where an item can be had.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/gamedefine/client/UIMap.h"

namespace TipJumpConfig {

struct Jump {
  std::string icon;  // in Icon/Function
  UIMap view = {};
};

/// The buttons for a `gainDesc` that names rows of `tables/features`, such as "shop". None for a plain text.
std::vector<Jump> getItemsByStr(std::string_view gainDesc);

}  // namespace TipJumpConfig
