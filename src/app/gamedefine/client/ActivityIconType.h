// The icon names of activities, taken from `FunctionIconType`.
#pragma once

#include "app/gamedefine/client/FunctionIconType.h"

namespace ActivityIconType {

// A using-declaration cannot rename, so an icon that has another name here needs a constant of its
// own. It takes its value from ACTIVE and so follows any change there.
inline constexpr const char* GIFT = FunctionIconType::ACTIVE;
using FunctionIconType::RETURN_PROFIT;
using FunctionIconType::WELFARE;
// STORM_BATTLE goes by a longer name here, with the same value.
inline constexpr const char* STORM_BATTLE_COPY = FunctionIconType::STORM_BATTLE;
using FunctionIconType::ANSWER;
using FunctionIconType::BEACH;
using FunctionIconType::CRAZY_BOSS;
using FunctionIconType::CROSS_BATTLE_ONE;
using FunctionIconType::DOUBLE_TRANSIT;
using FunctionIconType::GUILD_PARTY;
using FunctionIconType::GUILD_WAR;
using FunctionIconType::GUILDFIRE;
using FunctionIconType::INNER_ACTIVE;
using FunctionIconType::MYSTERY_SHOP;
using FunctionIconType::RECHARGE_BACK;
using FunctionIconType::RECHARGE_CRAZY;
using FunctionIconType::SHOP;
using FunctionIconType::VIP_TAST;
using FunctionIconType::WEDDING;

}  // namespace ActivityIconType
