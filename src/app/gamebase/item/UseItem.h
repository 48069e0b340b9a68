#pragma once

#include "app/modules/Player/Pack/PackEvents.h"

/// Uses items of one stack. A gift bag that costs ingots asks first, and names the price of all that the
/// request opens. A VIP gift opens its window, where the player chooses how many.
void useItem(const ItemRow& item, const EventType::PackItemUse& request);
