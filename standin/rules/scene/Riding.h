// Riding together in one figure, such as a carriage: the driver wears its model, and the others go where the
// driver goes.
#pragma once

#include "engine/core/Base.h"

namespace standin {

class Role;

/// The role has got in, to drive or to ride along.
struct GotIn {};
/// The role stands on its feet again. The others may ride on.
struct GotOut {};

/// Lets the role look like that model, and take others along.
void drive(Role& role, int modelId);
/// Lets a role ride along with a driver in its scene. Everybody sees one figure: the others that of the
/// driver, the passenger his own.
void board(Role& passenger, Role& driver);
/// Puts a driver or a passenger down where he is. Does nothing to others.
void alight(Role& role);

bool isRiding(Role& role);
/// Who drives this passenger. Null for anybody else, also for a driver.
Role* driverOf(Role& role);
/// Whether one of the two has gone where the other is not: a passenger somewhere alone, or a driver into a
/// dungeon, where nobody follows. The feature that let them ride ends it then.
bool isSeparated(Role& role);
/// Puts the passengers, if any, where a driver has been put back to.
void putBackPassengers(Role& driver);
/// Answers a passenger who wants to walk.
void keepInside(Role& passenger, pv::Point to);

/// Whether the viewer sees two figures. Nobody sees a passenger, and a passenger only his own figure.
bool isSeenApart(Role& role, Role& viewer);

}  // namespace standin
