// The keys of values stored on the device. Never change them, or players lose what they stored.
#pragma once

namespace FileDataType {

// Only the text on the right can serve as the stored key, so a constant may be renamed in code
// while its string must stay. A new entry needs a text that no other constant here has, since two
// constants with equal text would read and overwrite one value.
inline constexpr const char* LOGIN_SERVER_LIST_VERSION = "login_server_list_version";
inline constexpr const char* LOGIN_SERVER_LIST = "login_server_list";
inline constexpr const char* LOGIN_LAST_LOGIN_USER_INFO = "login_last_login_user_info";
// The text does not follow the constant's name: the entry is found under "login_mapping_LIST",
// capitals included. Bringing it in line with the name would leave values already stored under it
// unread.
inline constexpr const char* CHOSEN_SERVER_INFO = "login_mapping_LIST";
inline constexpr const char* EQUIPMENT_CULTIVATE = "equipment_cultivate";
inline constexpr const char* GALAXY_PRACTICE = "galaxy_practice";
inline constexpr const char* STAR_SOUL_UPGRADE = "star_soul_upgrade";
inline constexpr const char* BUY_ENERGY_COST = "buy_energy_cost";
inline constexpr const char* GUILD_WAR_ENROLL = "guild_war_enroll";
inline constexpr const char* DAILY_LANGUAGE = "daily_language";
inline constexpr const char* COPY_SWEEP_BUY_ENERGY = "copy_sweep_buy_energy";
inline constexpr const char* VIP_GIFT_BUY = "vip_gift_buy";
inline constexpr const char* FIRST_RECHARE_AUTO_OPEN = "first_recharge_auto_open";
inline constexpr const char* GUILD_TIPS = "guild_tips";
// The three chat keys are bare words without a prefix, so nothing in the text marks them as chat
// entries. Another key named "world", "guild" or "team" in the same storage would collide with
// them.
inline constexpr const char* CHAT_WORLD = "world";
inline constexpr const char* CHAT_GUILD = "guild";
inline constexpr const char* CHAT_TEAM = "team";
inline constexpr const char* OFFLINE_COMPENSATE = "offline_compensate";
inline constexpr const char* OFFLINE_COMPENSATE_VIP = "offline_compensate_vip";
inline constexpr const char* TITLE_CHALLENGE_SWEEP_CD = "title_challenge_sweep_cd";
inline constexpr const char* OFFLINE_COMPENSATE_SINGLE = "offline_compensate_single";
inline constexpr const char* OFFLINE_COMPENSATE_VIP_SINGLE = "offline_compensate_vip_single";
inline constexpr const char* VIP_CARD_FIRST = "vip_card_first";
inline constexpr const char* MAGIC_TOWER_SHOP = "magic_tower_shop";
inline constexpr const char* ACTIVITY_ICON = "activity_icon";
inline constexpr const char* EQUIPMENT_CULTIVATE_TIPS = "equipment_cultivate_tips";
// The next four keys differ only in where "Ex" stands: nowhere, after "lottery", after
// "luckystar", or after both. Swapping two of them still compiles but reads the other one's value.
inline constexpr const char* ACTIVITY_LUCKYSTAR_LOTTERY = "activity_luckystar_lottery";
inline constexpr const char* ACTIVITY_LUCKYSTAR_LOTTERYEX = "activity_luckystar_lotteryEx";
inline constexpr const char* ACTIVITY_LUCKYSTAREX_LOTTERY = "activity_luckystarEx_lottery";
inline constexpr const char* ACTIVITY_LUCKYSTAREX_LOTTERYEX = "activity_luckystarEx_lotteryEx";
inline constexpr const char* COPY_GUILD_MAP_VIEW = "copy_guild_map_view";
inline constexpr const char* WELFARE_FIRST_SIGN = "welfare_first_sign";
inline constexpr const char* INVESTMENT_FIRST_SIGN = "investment_first_sign";
inline constexpr const char* ACTIVITY_VIP_STORE_SIGN = "activity_vip_store_sign";
inline constexpr const char* ACTIVITY_DAILYCHARGEREBATE = "activity_dailychargerebate";
inline constexpr const char* ACTIVITY_CROSSBUY = "activity_crossbuy";
inline constexpr const char* ACTIVITY_GOLD_WASHING = "activity_gold_washing";
// Ends in lower-case "ex", unlike the "Ex" of the lucky star keys, so appending "Ex" to
// `ACTIVITY_GOLD_WASHING` would not produce this key.
inline constexpr const char* ACTIVITY_GOLD_WASHINGEX = "activity_gold_washingex";
inline constexpr const char* MARRY_INVITE_STATUS = "marry_invite_status";
inline constexpr const char* MARRY_INVITE_CONTENT = "marry_invite_content";
inline constexpr const char* MATERIAL_COPY = "material_copy";

}  // namespace FileDataType
