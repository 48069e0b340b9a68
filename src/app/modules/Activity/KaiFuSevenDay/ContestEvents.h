#pragma once

#include <string>
#include <variant>

/// The opening values of the windows in which mounts, looks and pets are raised. One of the two is set.
struct GrowthPage {
  std::variant<int, std::string> index = 0;
  std::string key = {};
};
