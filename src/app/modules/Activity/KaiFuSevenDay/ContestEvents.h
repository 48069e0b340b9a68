#pragma once

#include <string>
#include <variant>

/// The opening values of the windows in which mounts, looks and pets are raised.
struct GrowthPage {
  std::variant<int, std::string> index = 0;
};
