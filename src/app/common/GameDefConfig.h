// Colours and names that many screens share.
#pragma once

#include <string>
#include <string_view>

struct AttrValue;

namespace GameDefConfig {

enum class ColorForm { Html = 1, Name, Style };
/// The colour of a quality, 1 (white) to 7 (gold), which is an item's grade + 1: "#3ecb5a", 绿色 or
/// "qua_green".
std::string getColor(int quality, ColorForm form = ColorForm::Html);

/// The name of an `EPriceUnit`.
std::string getUnitName(int unit);
/// The name of a kind of item in its tooltip, 1 (ordinary) to 10.
std::string getPropType(int index);
/// The name of an `EEquip`.
std::string getEquipDesc(int type);
/// The name of an attribute; empty for an unknown id.
std::string getAttribute(int id);
/// An amount as players read it: "120", or "2.5%" for a rate.
std::string getAttrText(const AttrValue& amount);
/// The display name of a fight attribute, such as "maxLife".
std::string getFightAttrName(std::string_view field);

}  // namespace GameDefConfig
