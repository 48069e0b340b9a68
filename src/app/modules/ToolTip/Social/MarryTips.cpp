/*
 * Fills three tooltips from the marriage queries: the gains of a heart level, the rules and the
 * records. The last two take no input and share one card layout, a centred title and a divider
 * above one label for each line. The records derive from the rules, so they keep the same
 * background and differ in title and lines.
 */
#include "app/modules/ToolTip/Social/MarryTips.h"

#include "app/common/Lang.h"
#include "app/common/langReader.h"
#include "app/gamebase/queries/MarryQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/ToolTip/Equipment/AttrSum.h"
#include "app/modules/ToolTip/ToolTipComs.h"
#include "engine/scene/Scene.h"

static void fillCard(ToolTipProvider& tip, const std::string& title, const std::vector<std::string>& lines) {
  constexpr double width = 360;
  tip.content.label({.text = title, .style = tipStyle("text_title1", 26)}, CENTERED);
  tip.content.divider({.bottom = 4});
  for (const std::string& line : lines)
    tip.content.label({.width = width, .text = line, .style = tipStyle("text_title3", 20)},
                      {.left = 10, .right = 10, .bottom = 6});
}

// The window's height is read when the tooltip object is constructed, so the window must have its
// size by then.
ToolTipLoverHeart::ToolTipLoverHeart() : ToolTipFor({.minWidth = 100, .maxHeight = pv::winSize().height}) {}

void ToolTipLoverHeart::fill(const LoverHeartTip& heart, ToolTipProvider& tip) {
  const auto& marry = featureQueries<MarryQueries>();
  const bool isMaxLevel = marry.isMaxLevel(heart.index);
  tip.content.label({.text = langReader::getString(isMaxLevel ? 110044 : 110037),  // top level; it adds
                     .style = tipStyle("text_normal2", 20)});
  // At the top level the heading is the whole tooltip.
  if (isMaxLevel) return;

  for (const AttrValue& attribute : AttrSum(marry.getSingleAttrByLevel(heart.index)).list())
    if (attribute.value != 0) ToolTipComs::addAttrLine(tip, attribute, ":");
}

ToolTipMarryExplain::ToolTipMarryExplain()
    : ToolTipFor({.bgSource = ResManager::getRes(ResType::MARRY, "img_marry_tipBg")}) {}

void ToolTipMarryExplain::fill(const NoInput&, ToolTipProvider& tip) {
  fillCard(tip, Lang::ClientTexts("marry_rules"), featureQueries<MarryQueries>().getRules());
}

void ToolTipMarryRecord::fill(const NoInput&, ToolTipProvider& tip) {
  fillCard(tip, Lang::ClientTexts("marry_records"), featureQueries<MarryQueries>().getRecords());
}
