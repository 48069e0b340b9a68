#pragma once

#include "app/modules/Activity/KaiFuSevenDay/Contests.h"

/// Opens a window with all stages of a contest above the second seven-day window. It closes with its caller's
/// module, since that is what its buttons lead away from.
std::shared_ptr<pv::Node> showSevenDayConditions(const ActivityPtr& stages, const Contest& contest);
