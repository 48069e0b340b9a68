// Named colours of texts, and those of the seven grades of items.
#pragma once

#include <string>
#include <string_view>

namespace ColorStyle {

/// "#rrggbb"; that of "text_normal1" for unknown keys.
const std::string& get(std::string_view key);

struct Grade {
  std::string name;     // 绿色
  std::string style;    // "qua_green"
  std::string outline;  // around names in this colour
};
/// 0 white, 1 green, 2 blue, 3 purple, 4 orange, 5 red, 6 gold; others count as the nearest.
const Grade& grade(int grade);

}  // namespace ColorStyle
