/*
 * Lists what a rune gives at its present level and at each higher one, as a column of names beside
 * a column of bonuses.
 */
#include "app/modules/ToolTip/Equipment/ToolTipEquipmentRune.h"

#include "app/common/GameDefConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/queries/EquipmentQueries.h"
#include "app/modules/ToolTip/Equipment/EquipmentComs.h"

using EquipmentComs::newRow;
using langReader::getString;

void ToolTipEquipmentRune::fill(const RuneLadder& rune, ToolTipProvider& tip) {
  constexpr int highestLevel = 10;
  constexpr pv::Color currentColor{189, 204, 156};
  const auto nameAt = [&](int level) {
    return std::to_string(level) + getString(113043) + rune.runeName;  // "3级" and the name
  };
  // An empty hole has level 0, but the list and the title start at level 1. No row then equals
  // `rune.level`, so none is highlighted.
  const int first = std::max(rune.level, 1);

  tip.head.label({.text = nameAt(first), .style = tipStyle("text_title1", PVUI::FONT_SIZE_BIG)});
  tip.head.label({.text = getString(rune.active ? 103091 : 103090) + ":",  // active, not active
                  .style = tipStyle("text_title2")});

  const auto& equipment = featureQueries<EquipmentQueries>();
  // The attribute depends on the equipment type and the hole, not on the level, so it is looked up
  // once for all rows.
  const int attrType = equipment.getRuneInfo(rune.equipType, rune.hole).attrType;
  UIPublic::VBoxLabelParams names{.margin = 6, .minWidth = 148};
  UIPublic::VBoxLabelParams bonuses{.margin = 6, .minWidth = 112, .labelParams = {.margin = 0}};
  // The highest level is included: from level 8 on, the rows are 8, 9 and 10, and level 10 leaves
  // a single row.
  for (int level = first; level <= highestLevel; ++level) {
    const pv::Color color = level == rune.level ? currentColor : PVUI::getColorType("text_normal1");
    const AttrValue bonus{attrType, equipment.getRuneAttrInfo(rune.equipType, rune.hole, level)};
    // Both columns get an entry in the same pass and the same colour, so a name and its bonus read
    // as one row.
    names.dataProvider.push_back(newRow(" " + nameAt(level), "", color));
    bonuses.dataProvider.push_back(
        newRow(GameDefConfig::getAttribute(attrType), " +" + GameDefConfig::getAttrText(bonus), color));
  }
  tip.head.vBoxLabelContainer({.margin = 0, .dataProvider = {names, bonuses}});
}
