/*
 * Maps currency units to events and raises them when a balance changes. The lookup serves widgets
 * that follow one unit; announce uses the same lookup first and then adds the events that
 * particular units need besides or instead.
 */
#include "app/modules/Player/Cache/MoneyEvents.h"

#include "app/gamebase/mvc/EventDispatcher.h"
#include "schema/remote/gamedef.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;
using Proto::Public::EPriceUnit;
using enum EPriceUnit;

namespace MoneyUpdater {

const Event<MoneyUpdated>* getEventByPriceUnit(EPriceUnit unit) {
  switch (unit) {
    case EPriceUnitDiamond:
      return &MONEY_DIAMOND_UPDATED;
    case EPriceUnitDiamondBind:
      return &MONEY_DIAMOND_BIND_UPDATED;
    case EPriceUnitGoldBind:
      return &MONEY_GOLD_BIND_UPDATED;
    case EPriceUnitHonour:
      return &MONEY_HONOUR;
    case EPriceUnitMerit:
      return &MONEY_MERITEX;
    case EPriceUnitReputation:
      return &MONEY_REPUTATION;
    case EPriceUnitNimbus:
      return &MONEY_NIMBUS;
    case EPriceUnitArena:
      return &MONEY_ARENA;
    // Null means that no event can be followed through this lookup, though announce may still
    // raise one for the unit.
    default:
      return nullptr;
  }
}

void announce(EPriceUnit unit, const MoneyUpdated& update) {
  if (const auto* event = getEventByPriceUnit(unit)) dispatchEvent(*event, update);
  switch (unit) {
    case EPriceUnitGoldBind:
      // Bound gold raises its regular event above and, for this one reason code, a second event
      // with just the change.
      if (update.codeName == "EUpdateCodeLoveZazen") dispatchEvent(ZAZEN_COIN_ADD, {update.change});
      break;
    case EPriceUnitPetExp:
      dispatchEvent(MONEY_PET_EXP, update);
      break;
    case EPriceUnitCredit:
      dispatchEvent(MONEY_CREDIT, update);
      break;
    // The events for this unit and the two below carry no amount, so a listener has to fetch the
    // state it needs elsewhere.
    case EPriceUnitMagicCrystal:
      dispatchEvent(MONEY_COPYCRYSTAL);
      break;
    case EPriceUnitCopyEnergy:
      dispatchEvent(MONEY_COPYENERGY);
      break;
    case EPriceUnitSoul:
      dispatchEvent(WELFARE_UPDATE_BARRIER_DATA);
      dispatchEvent(WELFARE_IS_REWARD_CAN_GET_EX);
      break;
    default:
      break;
  }
}

}  // namespace MoneyUpdater
