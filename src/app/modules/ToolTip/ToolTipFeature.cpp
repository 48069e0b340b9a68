#include "app/gamebase/mvc/Feature.h"
#include "app/modules/ToolTip/ToolTipSimple.h"

FEATURE(ToolTip) { feature.toolTip<ToolTipSimple>(ToolTipType::SIMPLE); }
