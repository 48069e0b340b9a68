/*
 * Fills the tooltip with the replacements for one slot of a look; without a slot position the list
 * gets no queries.
 */
#include "app/modules/ToolTip/Fashion/ToolTipFashionView.h"

#include "app/gamebase/queries/FashionQueries.h"
#include "app/modules/ToolTip/Equipment/ReplaceList.h"

void ToolTipFashionView::fill(const FashionSlot& slot, ToolTipProvider& tip) {
  if (!slot.pos) return addReplaceList(tip, {});
  const int type = slot.fashionType;
  const int pos = *slot.pos;
  // Both queries run when the list calls them, with the type and position held by value.
  addReplaceList(tip, {[=] { return featureQueries<FashionQueries>().getReplaceEquipItem(type, pos); },
                       [=] { return featureQueries<FashionQueries>().canDressPosition(type, pos); }});
}
