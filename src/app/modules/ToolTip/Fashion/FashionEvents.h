// What the buttons of a look ask of the shop and of recharging.
#pragma once

#include "app/gamedefine/client/EventType.h"

struct EventType::MallQuickShop {
  int itemCode = 0;
};
struct EventType::RechargeSwitchTabbar {
  int tabBarIndex = 0;
};
