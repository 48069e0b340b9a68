// Colours and names that many screens share.
#pragma once

#include <string>
#include <string_view>

namespace GameDefConfig {

enum class ColorForm { Html = 1, Name, Style };
/// The colour of a quality, 1 (white) to 7 (gold), which is an item's grade + 1: "#3ecb5a", 绿色 or
/// "qua_green".
std::string getColor(int quality, ColorForm form = ColorForm::Html);

/// The name of an `EPriceUnit`.
std::string getUnitName(int unit);
/// The name of a kind of item in its tooltip, 1 (ordinary) to 10.
std::string getPropType(int index);
/// The display name of a fight attribute, such as "maxLife".
std::string getFightAttrName(std::string_view field);

}  // namespace GameDefConfig
