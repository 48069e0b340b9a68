// The buttons of features and activities, each named by its icon.
#pragma once

namespace FunctionIconType {

// This text is also the beginning of longer names such as "activity_guild_war", so names must be
// compared whole; a prefix test for "activity" would match those buttons too. Compare the
// characters, as `==` on two `const char*` compares only addresses.
inline constexpr const char* ACTIVE = "activity";
inline constexpr const char* CROSS_BATTLE_ONE = "activity_cross_battle_one";
inline constexpr const char* DOUBLE_TRANSIT = "activity_double_transit";
inline constexpr const char* GUILD_WAR = "activity_guild_war";
inline constexpr const char* GUILD_PARTY = "activity_guild_party";
inline constexpr const char* RETURN_PROFIT = "activity_return_profit";
inline constexpr const char* WELFARE = "activity_welfare";
inline constexpr const char* RECHARGE_CRAZY = "activity_recharge_accum";
inline constexpr const char* ASSIST = "navbar_assistant";
inline constexpr const char* RANK = "navbar_billboard";
inline constexpr const char* FORGE = "navbar_forge";
inline constexpr const char* FRIEND = "navbar_friend";
inline constexpr const char* MANOR = "navbar_manor";
inline constexpr const char* ROLE = "navbar_role";
inline constexpr const char* SHOP = "navbar_shop";
inline constexpr const char* SHOP_LIMIT = "navbar_shop_limit";
// The icon says "society" where the constant says `GUILD`; a search for "guild" among the icon
// names does not find this button.
inline constexpr const char* GUILD = "navbar_society";
inline constexpr const char* RECHARE_RETURN = "recharge_return";
inline constexpr const char* BOSS = "small_map_boss";
inline constexpr const char* DAILY = "small_map_everyday";
inline constexpr const char* WAR = "war";
inline constexpr const char* FIRST_RECHARE_GIFT = "top_left_first_charge_gift";
inline constexpr const char* MARKET = "top_left_market";
// Three constants have "war" in their text: this one is "small_map_war", `WAR` is plain "war" and
// `GUILD_WAR` is "activity_guild_war".
inline constexpr const char* STORM_BATTLE = "small_map_war";
inline constexpr const char* BEACH = "activity_beach";
// Same text as `BEACH`, so the string alone cannot tell the two apart: a map keyed by it holds one
// entry for both, and in a chain of comparisons the first match wins.
inline constexpr const char* FUND = "activity_beach";
inline constexpr const char* INNER_ACTIVE = "kaifu";
inline constexpr const char* ANSWER = "activity_answer";
inline constexpr const char* MYSTERY_SHOP = "secretshop";
inline constexpr const char* VIP_TAST = "vip_tast";
inline constexpr const char* CRAZY_BOSS = "crazy_boss";
inline constexpr const char* HUNTING_GROUND = "activity_hunting_ground";
inline constexpr const char* TAN_BAO = "tan_bao";
// Shares its text with `VIP_TAST`; whatever is looked up by this name is the same for both
// constants.
inline constexpr const char* VIP_EXP = "vip_tast";
inline constexpr const char* INVESTMENT = "investment";
inline constexpr const char* DOWNLOAD_PACKAGE = "down_load";
// Differs from `RECHARE_RETURN`, whose text is "recharge_return"; the "ex" at the end belongs to
// the name.
inline constexpr const char* RECHARGE_BACK = "recharge_backex";
inline constexpr const char* ACTIVITY_MULTIPLAY = "activity_multiplay";
inline constexpr const char* SIEGE = "siege";
inline constexpr const char* TEMPLE = "temple";
inline constexpr const char* GUILDFIRE = "activity_guildfire";
inline constexpr const char* WEBPAY = "welfare_webpay";
inline constexpr const char* BIG_MEAL = "big_meal";
inline constexpr const char* WEDDING = "wedding";
inline constexpr const char* LEVELUP_FUND = "levelup_fund";
inline constexpr const char* RED_MONEY = "red_money";
inline constexpr const char* FASHION = "navbar_fashion";

}  // namespace FunctionIconType
