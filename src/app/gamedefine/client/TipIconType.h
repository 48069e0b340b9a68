// The notices in the row of small icons, each named by its picture in the group `MAIN_UI`.
#pragma once

namespace TipIconType {

// `ResType` also has a `FLOWER`, but there it is the group "flower" and here a single picture.
// Keep the namespace in front, since the bare name is ambiguous where both namespaces are opened.
inline constexpr const char* FLOWER = "icon_tip_flower";
inline constexpr const char* FRIEND = "icon_tip_friend";
inline constexpr const char* CHAT = "icon_tip_chat";
// The picture is called "message", not "email", so the text does not follow from the constant.
inline constexpr const char* EMAIL = "icon_tip_message";
inline constexpr const char* TEAM = "icon_tip_team";
inline constexpr const char* GUILD = "icon_tip_guild";
inline constexpr const char* MEDITATE = "icon_tip_meditate";
inline constexpr const char* GUILD_WAR = "icon_tip_guild_war";
inline constexpr const char* COPY = "icon_tip_copy";
inline constexpr const char* GUILD_BOSS = "icon_tip_guild_boss";
inline constexpr const char* GUILD_TREE = "icon_tip_guild_tree";
inline constexpr const char* BEACH = "icon_tip_beach";
inline constexpr const char* STAR = "icon_tip_star";
inline constexpr const char* PROMOTION_SHOP_BUY = "icon_tip_promotion_shop_buy";
inline constexpr const char* SIEGE = "icon_tip_siege";
inline constexpr const char* INHERIT = "icon_tip_inherit";
// No "tip_" in this text, nor in the marriage and red money ones below. A test for the prefix
// "icon_tip_" would miss them.
inline constexpr const char* BOSS = "icon_boss";
inline constexpr const char* ACTIVITY = "icon_tip_activity";
// Mixed case inside the name, as in `ResType::LIMIT_BUY`.
inline constexpr const char* LIMIT_BUY = "icon_tip_limitBuy";
inline constexpr const char* MARRY_DIVORCE = "icon_marry_divorce";
inline constexpr const char* MARRY_PROPOSE = "icon_marry_propose";
inline constexpr const char* MARRY_BOOK = "icon_marry_book";
inline constexpr const char* MARRY_ASK = "icon_marry_ask";
inline constexpr const char* RED_MONEY = "icon_red_money";

// Handled, but never dispatched.
inline constexpr const char* FASHION = "icon_tip_fashion";

}  // namespace TipIconType
