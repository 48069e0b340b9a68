#pragma once

#include "app/modules/ToolTip/ToolTipItem.h"

/// A piece of equipment for a look. It is shown like one for a mount.
class ToolTipFashionEquip : public ToolTipItem {
  void fill(const ItemSource& source, ToolTipProvider& tip) override {
    followCell(source, tip);
    _getMountEquipData(source, tip);
  }
};
