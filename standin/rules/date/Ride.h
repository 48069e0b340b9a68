// The ride of a love date in the flower carriage, from setting off to the gifts.
#pragma once

#include "rules/date/Couple.h"

namespace standin {

void beginRide(Role& role, const CouplePtr& couple);
/// Who is away gets the gifts at the next entry.
void endRide(World& world, const CouplePtr& couple);
/// Hands out the gifts that the role has still to get.
void giveGifts(Role& role);

/// Lets the role get in if it may, and shows it the ride.
void showRide(Role& role, const Couple& couple);
/// Lets a partner get in again who has waited where a lost line has put him down.
void pickUpPartner(Role& role, const Couple& couple);

void addRideRules(GameServer& server);

}  // namespace standin
