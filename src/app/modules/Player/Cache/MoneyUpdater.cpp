#include "app/modules/Player/Cache/MoneyUpdater.h"

#include "schema/remote/gamedef.h"

const Event<EventType::MoneyUpdated>* MoneyUpdater::getEventByPriceUnit(Proto::Public::EPriceUnit unit) {
  using enum Proto::Public::EPriceUnit;
  using namespace EventType;
  for (const auto& [known, event] : {std::pair{EPriceUnitDiamond, &MONEY_DIAMOND_UPDATED},
                                     {EPriceUnitDiamondBind, &MONEY_DIAMOND_BIND_UPDATED},
                                     {EPriceUnitGoldBind, &MONEY_GOLD_BIND_UPDATED},
                                     {EPriceUnitHonour, &MONEY_HONOUR},
                                     {EPriceUnitMerit, &MONEY_MERITEX},
                                     {EPriceUnitReputation, &MONEY_REPUTATION},
                                     {EPriceUnitNimbus, &MONEY_NIMBUS},
                                     {EPriceUnitArena, &MONEY_ARENA}})
    if (known == unit) return event;
  return nullptr;
}
