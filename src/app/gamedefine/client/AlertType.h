// The storage keys of the alerts that a player can silence for the rest of the day.
#pragma once

#include "app/gamedefine/client/FileDataType.h"

namespace AlertType {

using FileDataType::ACTIVITY_CROSSBUY;
using FileDataType::ACTIVITY_DAILYCHARGEREBATE;
using FileDataType::ACTIVITY_GOLD_WASHING;
using FileDataType::ACTIVITY_GOLD_WASHINGEX;
using FileDataType::ACTIVITY_LUCKYSTAR_LOTTERY;
using FileDataType::ACTIVITY_LUCKYSTAR_LOTTERYEX;
using FileDataType::ACTIVITY_LUCKYSTAREX_LOTTERY;
using FileDataType::ACTIVITY_LUCKYSTAREX_LOTTERYEX;
using FileDataType::ACTIVITY_VIP_STORE_SIGN;
using FileDataType::BUY_ENERGY_COST;
using FileDataType::COPY_SWEEP_BUY_ENERGY;
using FileDataType::EQUIPMENT_CULTIVATE;
using FileDataType::EQUIPMENT_CULTIVATE_TIPS;
using FileDataType::GALAXY_PRACTICE;
using FileDataType::GUILD_WAR_ENROLL;
using FileDataType::INVESTMENT_FIRST_SIGN;
using FileDataType::MARRY_INVITE_CONTENT;
using FileDataType::MARRY_INVITE_STATUS;
using FileDataType::MATERIAL_COPY;
using FileDataType::OFFLINE_COMPENSATE;
using FileDataType::OFFLINE_COMPENSATE_SINGLE;
using FileDataType::OFFLINE_COMPENSATE_VIP;
using FileDataType::OFFLINE_COMPENSATE_VIP_SINGLE;
using FileDataType::STAR_SOUL_UPGRADE;
using FileDataType::WELFARE_FIRST_SIGN;

}  // namespace AlertType
