// The player's balances, and the events that tell of them.
#pragma once

#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"

namespace MoneyUpdater {

/// Null for units whose balance nobody follows.
const Event<EventType::MoneyUpdated>* getEventByPriceUnit(Proto::Public::EPriceUnit unit);

}  // namespace MoneyUpdater
