/*
 * Fills one tooltip in several modes: a star's sums, a single step, the star soul, or the sum of
 * all titles. The mode picks a fill function, which gets a list of attributes, cleans it and
 * passes it to shared helpers for headings, lines and power. Callers choose which attributes
 * appear, while the helpers decide their order. The modes differ in how they treat zeros: the sums
 * for galaxy and star soul raise negative values to zero, and the others leave zeros out.
 */
#include "app/modules/ToolTip/Progress/ToolTipGalaxy.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/public/GalaxyText.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/gamebase/queries/GalaxyQueries.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/ToolTip/Equipment/AttrSum.h"
#include "app/modules/ToolTip/ToolTipComs.h"
#include "config/Attrs.h"
#include "config/Titles.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

using Attributes = std::vector<AttrValue>;
using UIPublic::EPriceUnit;

// Used only as the second number in the headings. Levels are not held to these limits here.
constexpr int MAX_STAR_LEVEL = 10, MAX_SOUL_LEVEL = 12;

// The order of the lines in each mode, whatever order the attributes arrive in.
constexpr std::string_view DISPLAY_ORDER[] = {
    "maxLife", "physicalAttack", "physicalDefense", "armor",     "jouk", "toughness", "hit",
    "hurt",    "crit",           "physicalCrit",    "hurtRelief"};
constexpr std::string_view GALAXY_KEYS[] = {"maxLife", "physicalAttack", "physicalDefense",
                                            "armor",   "crit",           "physicalCrit"};
constexpr std::string_view SOUL_KEYS[] = {"maxLife", "physicalAttack", "physicalDefense", "armor",
                                          "toughness"};

// Works on its own copy, as withoutZeros does, so the caller's list is untouched.
Attributes atLeastZero(Attributes attributes) {
  for (AttrValue& attribute : attributes) attribute.value = std::max(attribute.value, 0);
  return attributes;
}

// Drops exact zeros only. A negative value would stay.
Attributes withoutZeros(Attributes attributes) {
  std::erase_if(attributes, [](AttrValue attribute) { return attribute.value == 0; });
  return attributes;
}

/// What the active title grants, and what all titles grant for being owned.
Attributes getTotalActiveTitleAtr() {
  // The active title is found by its name, the owned ones by id. An active title that is also
  // owned counts twice, but with different attributes: active for wearing it and obtain for having
  // it. Titles missing from the config are passed over.
  const auto& player = Cache::playerCache();
  AttrSum sum;
  if (const Title* active = titleReader::find(player.getHeroTitleName())) sum.add(active->active);
  for (const auto& owned : player.getHeroTitleList())
    if (const Title* title = titleReader::find(owned.id)) sum.add(title->obtain);
  return sum.list();
}

// The text is copied into the function, because callers pass a temporary that is gone after the
// call.
void addStageHeading(ToolTipProvider& tip, int stage, const std::string& tail) {
  tip.content.add([stage, tail] {
    return UIPublic::newGalaxyTextWithTail(
        {.text = stage, .tail = tail, .tailStyle = tipStyle("text_title1", 20)});
  });
}

// The brackets hold the level within the star: level 6 is shown as (6/10).
void addStarHeading(ToolTipProvider& tip, const GalaxyTip& input) {
  const std::string star = featureQueries<GalaxyQueries>().getStarName(input.name);
  addStageHeading(
      tip, input.stage,
      langReader::getString(110022) + formatText("%s(%s/%s)", star, input.level, MAX_STAR_LEVEL));  // stage
}

void addNote(ToolTipProvider& tip, int textId) {
  tip.content.label({.text = langReader::getString(textId), .style = tipStyle("text_normal2", 20)});
}

void addPrice(ToolTipProvider& tip, EPriceUnit unit, std::int64_t price) {
  tip.content.add([unit, price] {
    return UIPublic::newMoneyText({.unit = unit,
                                   .price = price,
                                   .iconScale = 0.9,
                                   .margin = 4,
                                   .style = {tipStyle("text_normal1", 19)}});
  });
}

// Sorts again by DISPLAY_ORDER, so the key lists above matter for which attributes they name, not
// for their order.
void addLines(ToolTipProvider& tip, const Attributes& attributes, const EntryLayout& layout = {}) {
  for (const AttrValue& attribute : AttrSum(attributes).list(DISPLAY_ORDER))
    ToolTipComs::addAttrLine(tip, attribute, "：", layout);
}

// The power is computed from the same list that is shown, so attributes removed by the caller
// don't count. The layout applies to the lines and to the power.
void addLinesAndPower(ToolTipProvider& tip, const Attributes& attributes, const EntryLayout& layout = {}) {
  addLines(tip, attributes, layout);
  tip.content.keyValue({.key = langReader::getString(110030),  // power
                        .value = propCfgsReader::getPower(attributes),
                        .keyTail = "：",
                        .style = {.key = tipStyle("text_title2", 20)}},
                       layout);
}

// Two levels are in play: indexLevel selects the sums, while level is only printed in the heading.
void fillGalaxy(const GalaxyTip& input, ToolTipProvider& tip) {
  const Attributes sums = featureQueries<GalaxyQueries>().getGalaxyAttributeByLevel(input.indexLevel);
  addStarHeading(tip, input);
  addLinesAndPower(tip, atLeastZero(AttrSum(sums).list(GALAXY_KEYS)));
}

void fillStarPower(const GalaxyTip& input, ToolTipProvider& tip) {
  const auto& galaxy = featureQueries<GalaxyQueries>();
  addStarHeading(tip, input);
  // A star that is lit has been paid for, so its note replaces the price.
  if (input.isSelected) {
    addNote(tip, 110039);  // lit already
    tip.content.divider();
  } else {
    // Without an entry for this level, both the price and its divider are left out, but the note
    // on the gain stays.
    if (const auto step = galaxy.getGalaxyItemByLevel(input.indexLevel)) {
      tip.content.divider();
      addNote(tip, 110036);  // it costs
      addPrice(tip, EPriceUnit::EPriceUnitGoldBind, step->cost);
      addPrice(tip, EPriceUnit::EPriceUnitNimbus, step->nimbus);
    }
    addNote(tip, 110037);  // it adds
  }
  // The gain is asked for with the level before: an indexLevel of 26 takes its price from 26 and
  // passes 25 here.
  addLines(tip, withoutZeros(galaxy.getGalaxyStepAttribute(input.indexLevel - 1)));
}

// Differs from the galaxy mode in its query, its keys and its heading, which has no star name.
void fillStarSoul(const GalaxyTip& input, ToolTipProvider& tip) {
  const Attributes sums = featureQueries<GalaxyQueries>().getStarSoulAttributeByLevel(input.indexLevel);
  addStageHeading(
      tip, input.stage,
      langReader::getString(110023) + formatText("(%s/%s)", input.level, MAX_SOUL_LEVEL));  // star soul
  addLinesAndPower(tip, atLeastZero(AttrSum(sums).list(SOUL_KEYS)), {.bottom = -2});
}

}  // namespace

// The limit on the height is the window's height at the time of construction.
ToolTipGalaxy::ToolTipGalaxy() : ToolTipFor({.minWidth = 100, .maxHeight = winSize().height}) {}

void ToolTipGalaxy::fill(const GalaxyTip& input, ToolTipProvider& tip) {
  using enum GalaxyTip::Mode;
  // There is no default, so a new mode must be added here or its tooltip stays empty, as it does
  // for none.
  switch (input.mode) {
    case none:
      return;
    case galaxy:
      return fillGalaxy(input, tip);
    case starPower:
      return fillStarPower(input, tip);
    case starSoul:
      return fillStarSoul(input, tip);
    case title:
      // Reads nothing from the input but the mode, as the titles come from the player cache.
      return addLinesAndPower(tip, withoutZeros(getTotalActiveTitleAtr()));
  }
}
