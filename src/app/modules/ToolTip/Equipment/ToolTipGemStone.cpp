/*
 * Builds the tooltip of a gem as a ladder that runs from the gem's own level to the highest one.
 * The head names the gem and says whether it is inlaid; the content is two columns, gem names and
 * bonuses, filled row by row in the same loop.
 */
#include "app/modules/ToolTip/Equipment/ToolTipGemStone.h"

#include "app/common/GameDefConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/queries/EquipmentQueries.h"
#include "app/modules/ToolTip/Equipment/EquipmentComs.h"

using namespace EquipmentComs;
using langReader::getString;

/// Each pair of holes takes gems of one colour.
static std::string getGemName(int hole, int level) {
  // Holes 1 and 2 use the colour name of quality 2, holes 3 and 4 that of quality 7, later holes
  // that of 4.
  const int quality = hole <= 2 ? 2 : hole <= 4 ? 7 : 4;
  return getString(103088, langReader::getChineseNumString(level),  // level %s %s gem
                   GameDefConfig::getColor(quality, GameDefConfig::ColorForm::Name));
}

void ToolTipGemStone::fill(const GemLadder& gem, ToolTipProvider& tip) {
  constexpr pv::Color yellow{0xff, 0xde, 0x00};
  const int first = std::max(gem.level, 1);
  // Three levels share a quality: levels 1 to 3 give 2, levels 4 to 6 give 3, level 7 gives 4.
  const int nameQuality = (first - 1) / 3 + 2;
  tip.head.label({.text = getGemName(gem.index, first),
                  .style = tipStyle(GameDefConfig::getColor(nameQuality, GameDefConfig::ColorForm::Style))});
  tip.head.label({.text = getString(gem.showGray ? 103027 : 103033),  // not inlaid, inlaid
                  .style = {.size = PVUI::FONT_SIZE_SMALL, .color = gem.showGray ? GREY : yellow}});

  const auto& equipment = featureQueries<EquipmentQueries>();
  const int attrType = equipment.getHoleAttr(gem.type, gem.index);
  UIPublic::VBoxLabelParams names{.margin = 5, .minWidth = 115};
  UIPublic::VBoxLabelParams bonuses{.margin = 5, .minWidth = 125};
  for (int level = first; level <= equipment.getHightestGemLv(); ++level) {
    // Green marks the level in effect, so a gem that is not inlaid has a wholly grey ladder.
    const pv::Color color = level == first && !gem.showGray ? PVUI::COLOR_GREEN_A4 : GREY;
    const AttrValue bonus{attrType, equipment.getGemAttrAddByTHL(gem.type, gem.index, level)};
    names.dataProvider.push_back(newRow(getGemName(gem.index, level), "", color));
    bonuses.dataProvider.push_back(
        newRow(GameDefConfig::getAttribute(attrType), "+" + GameDefConfig::getAttrText(bonus), color));
  }
  tip.content.vBoxLabelContainer({.margin = 10, .dataProvider = {names, bonuses}}, CENTERED);
}
