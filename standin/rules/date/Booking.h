// The carriage of a love date before it sets off: who pays for it, and how the two meet there.
#pragma once

#include "rules/date/Couple.h"

namespace standin {

/// Books a carriage for the couple, and shows both the way to it.
void bookCar(World& world, Couple& couple, int car);
/// Whether the role can pay for any of the carriages.
bool canBookAny(Role& role);
/// Gives back what older saves have taken for a carriage that has never set off.
void payBack(Role& role);
void addBookingRules(GameServer& server);

}  // namespace standin
