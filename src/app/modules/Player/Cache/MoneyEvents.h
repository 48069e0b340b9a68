// The events of the player's balances.
#pragma once

#include "app/modules/Player/PlayerEvents.h"

namespace Proto::Public {
enum class EPriceUnit : std::int8_t;
}

namespace MoneyUpdater {

/// The event that money widgets follow; null for a unit without one.
const Event<EventType::MoneyUpdated>* getEventByPriceUnit(Proto::Public::EPriceUnit unit);
/// Raises the events of a unit. `PlayerCache::setMoney` calls it.
void announce(Proto::Public::EPriceUnit unit, const EventType::MoneyUpdated& update);

}  // namespace MoneyUpdater
