/*
 * Turns ids and keys into display text from the language, colour and attribute tables.
 */
#include "app/common/GameDefConfig.h"

#include "app/common/Lang.h"
#include "config/Attrs.h"
#include "config/Colors.h"

namespace GameDefConfig {

std::string getColor(int quality, ColorForm form) {
  // Qualities start at 1 and grades at 0, so quality 1 reads grade 0.
  const auto& grade = ColorStyle::grade(quality - 1);
  return form == ColorForm::Name    ? grade.name
         : form == ColorForm::Style ? grade.style
                                    : ColorStyle::get(grade.style);
}

std::string getUnitName(int unit) { return Lang::find("UnitName", std::to_string(unit)); }

std::string getPropType(int index) { return Lang::find("PropType", std::to_string(index)); }

std::string getEquipDesc(int type) { return Lang::find("EquipDesc", std::to_string(type)); }

std::string getAttribute(int id) {
  const Attr* attr = propCfgsReader::getPropConfig(id);
  return attr ? attr->name : "";
}

// A rate is divided by 100 for display, so 250 gives "2.5%". An unknown attribute counts as no
// rate and shows the plain number.
std::string getAttrText(const AttrValue& amount) {
  const Attr* attr = propCfgsReader::getPropConfig(amount.type);
  return attr && attr->rate ? formatText("%s%%", amount.value / 100.0) : std::to_string(amount.value);
}

std::string getFightAttrName(std::string_view field) {
  const Attr* attr = propCfgsReader::findByKey(field);
  // An unknown field comes back unchanged, so the caller still has something to show.
  return attr ? attr->name : std::string(field);
}

}  // namespace GameDefConfig
