#pragma once

#include "app/modules/ToolTip/ToolTipItem.h"

/// An item that grants a title: the title's power, picture and attributes, then what any item shows.
class ToolTipTitle : public ToolTipItem {
  void fill(const ItemSource& source, ToolTipProvider& tip) override;
};
