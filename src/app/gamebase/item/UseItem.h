#pragma once

#include "app/modules/Player/Pack/PackEvents.h"

/// Uses items of one stack. Of gift bags that cost ingots it opens as many as the player can pay for, and
/// asks first with the price of all of them. A VIP gift opens its window, where the player chooses how many.
void useItem(const ItemRow& item, EventType::PackItemUse request);
