/*
 * Lets item cells through to the comparison tooltip; for other input it logs a message and returns
 * null.
 */
#include "app/modules/ToolTip/Guild/ToolTipGuildStorage.h"

#include "app/common/Debug.h"
#include "app/modules/ToolTip/ToolTipComs.h"

std::shared_ptr<ToolTipData> ToolTipGuildStorage::toToolTipData(const std::any& source) {
  if (ToolTipComs::asItemCell(source)) return ToolTipCompareWithCur::toToolTipData(source);
  print("data is not itemCellGuildStorage");
  return nullptr;
}
