/*
 * Looks up the explanation of a function and shows it as a panel, provided that the player has
 * reached the feature behind that function.
 */
#include "app/modules/ToolTip/Equipment/ToolTipEquipmentInfo.h"

#include "app/common/langReader.h"
#include "app/managers/MsgManager.h"
#include "app/modules/ToolTip/Equipment/EquipmentComs.h"
#include "app/modules/ToolTip/ToolTipComs.h"

static bool isOpen(EquipmentQueries::Function function) {
  using enum EquipmentQueries::Function;
  constexpr std::pair<EquipmentQueries::Function, std::string_view> features[] = {{promotion, "eleEqp"},
                                                                                  {cultivate, "trainEqp"},
                                                                                  {refine, "refineEqp"},
                                                                                  {embed, "diamndEqp"},
                                                                                  {rune, "equipRune"}};
  // Strengthening is missing from the table because it depends on no feature. It is let through by
  // the last line, where any other function that is not listed counts as closed.
  for (const auto& [which, feature] : features)
    if (which == function) return ToolTipComs::hasReached(feature);
  return function == strengthen;
}

void ToolTipEquipmentInfo::fill(const EquipmentQueries::Function& function, ToolTipProvider& tip) {
  const auto panel = featureQueries<EquipmentQueries>().getFunctionTip(function);
  // A function without an explanation is treated like a closed one: the message appears and
  // nothing is added to the tip.
  if (!panel || !isOpen(function))
    return MsgManager::showRollTipsMsg(langReader::getString(102056));  // not open yet
  // The test above guarantees that there is a panel to dereference, and the lambda keeps its own
  // copy of `panel`.
  tip.content.add([panel] { return EquipmentComs::newInfoPanel(*panel); },
                  {.left = 15, .right = 15, .top = 15});
}
