// The pages of a day in the first seven-day window.
#pragma once

#include "engine/scene/Node.h"

namespace SevenDayPages {

/// The type of the activities in that window.
inline constexpr const char* TYPE = "kfsd";

inline constexpr pv::Size SIZE{729, 689};

/// Who leads in the day's contest, and what each place earns.
pv::Node::Ptr newToplist(int day);
/// The stages that the contest rewards. A day may have no contest.
pv::Node::Ptr newUpgrade(int day);
/// Rewards for recharging on that day.
pv::Node::Ptr newWelfare(int day);

/// What stands in place of a contest on a day without one.
pv::Node::Ptr newNoContest();

}  // namespace SevenDayPages
