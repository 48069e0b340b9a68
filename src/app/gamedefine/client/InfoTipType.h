// The kinds of information tips. For a tip about one item, the item's name is appended.
#pragma once

namespace InfoTipType {

// With an item's name appended, a tip's text no longer equals its constant, so an exact comparison
// fails and only the beginning matches. Two `const char*` cannot be joined with `+`; make one a
// `std::string` first.
inline constexpr const char* TOM = "tom";
inline constexpr const char* JAM = "jam";
inline constexpr const char* TITLE_TIME_OUT = "title_time_out";
inline constexpr const char* GODS_TREE_MATURE = "gods_tree_mature";
inline constexpr const char* MANOR_OFFICE_GAINS = "manor_office_gains";
inline constexpr const char* CUSTOMER_SERVICE = "customer_service";
inline constexpr const char* GODS_TREE_ADDPOW = "gods_tree_addpow";
inline constexpr const char* EQUIPMENT_STRENGTHEN = "equipment_strengthen";
inline constexpr const char* EQUIPMENT_PROMOTION = "equipment_promotion";
inline constexpr const char* EQUIPMENT_EMBED = "equipment_embed";
inline constexpr const char* GALAXY_UPGRADE = "galaxy_upgrade";
inline constexpr const char* GUILD_BOSS_TRAIN = "guild_boss_train";
inline constexpr const char* GUILD_TREE_RECHARGE = "guild_tree_recharge";
inline constexpr const char* NEW_MAIL = "new_mail";
inline constexpr const char* EXPEDITION_HOLISOM = "expedition_holisom";
// The text reads "expeditioin", unlike the constant, so use the constant; a literal typed by hand
// with the usual spelling would not match.
inline constexpr const char* EXPEDITION_DAILY_REWARD = "expeditioin_daily_reward";
inline constexpr const char* STRONG_VIP_GIFT = "strong_vip_gift";
inline constexpr const char* PLAYER_RENAME = "player_rename";
inline constexpr const char* TIMELIMIT_GIFTBAG = "time_limit_giftbag";
inline constexpr const char* UPGRADE_BAG = "upgrade_bag";
// The three exchange kinds carry no "exchange" in their text, and this one is "honor" although the
// constant has `HONOUR`.
inline constexpr const char* EXCHANGE_HONOUR = "honor";
inline constexpr const char* EXCHANGE_MERITEX = "meritex";
inline constexpr const char* EXCHANGE_REPUTATION = "reputation";

}  // namespace InfoTipType
