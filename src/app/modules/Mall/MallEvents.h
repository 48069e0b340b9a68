// The events of the mall.
#pragma once

#include "app/gamedefine/client/EventType.h"

/// Asks to buy an item that the player lacks.
struct EventType::MallQuickBuy {
  int shopCode = 0;
  int itemCode = 0;
  int amount = 0;
};

/// The opening value of `ModuleType::MALL_LIMITBUY`: the tab to show first.
enum class MallTab { diamond };
