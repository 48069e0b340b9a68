/*
 * Puts the worn counterpart of an item, if there is one, in front of the item and lets the base
 * class make the row.
 */
#include "app/modules/ToolTip/Compare/ToolTipCompareWithCur.h"

#include "app/modules/ToolTip/Compare/CompareRow.h"

std::shared_ptr<ToolTipData> ToolTipCompareWithCur::toToolTipData(const std::any& source) {
  std::vector<CompareElement> elements;
  if (const auto offered = ToolTipComs::getData(source))
    if (const auto worn = getCurEquip(offered->item)) elements.push_back({.source = *worn, .isCur = true});
  // Comes last because the base class gives the buttons to the last element.
  elements.push_back({.source = source});
  return ToolTipCompareNew::toToolTipData(elements);
}
