#include "app/gamebase/mvc/Feature.h"
#include "app/modules/ToolTip/ToolTipSimple.h"

FEATURE(ToolTip) {
  feature.toolTip<ToolTipSimple>(ToolTipType::SIMPLE);
  feature.toolTip<ToolTipSimple>(ToolTipType::ITEM);  // TODO(tooltips): the item's own kind
}
