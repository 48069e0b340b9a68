// Colours and names that many screens ask for.
#pragma once

#include <string>
#include <string_view>

namespace GameDefConfig {

enum class ColorForm { Html = 1, Name, Style };
/// Of a quality: 1 white to 7 gold, one more than an item's grade. "#3ecb5a", 绿色 or "qua_green".
std::string getColor(int quality, ColorForm form = ColorForm::Html);

/// Of an `EPriceUnit`.
std::string getUnitName(int unit);
/// By a field of the fight attributes, such as "maxLife".
std::string getFightAttrName(std::string_view field);

}  // namespace GameDefConfig
