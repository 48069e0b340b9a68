// The groups of named pictures: `ResManager::getRes(ResType::PUBLIC, "empty")`.
#pragma once

namespace ResType {

// Callers pass the text, not the constant's name, so changing a value here changes the group that
// is asked for. These are plain character pointers: `==` between two of them compares addresses,
// so compare through `std::string_view` when the text counts.
inline constexpr const char* FONT = "font";
inline constexpr const char* UI = "ui";
inline constexpr const char* PUBLIC = "public";
inline constexpr const char* LOGIN = "login";
// The pictures named in `TipIconType`, such as "icon_tip_chat", belong to this group, so those
// names go together with this value.
inline constexpr const char* MAIN_UI = "mainUI";
inline constexpr const char* MAP = "map";
// The text drops the `_ICON` of the constant, unlike "functionIcon" below. `ALL_ACTIVITY` is a
// group of its own.
inline constexpr const char* ACTIVITY_ICON = "activity";
inline constexpr const char* FUNCTION_ICON = "functionIcon";
inline constexpr const char* NPC = "npc";
inline constexpr const char* TASK_TRACE = "taskTrace";
inline constexpr const char* TASK_TALK = "taskTalk";
inline constexpr const char* TASK_TRANSIT = "taskTransit";
inline constexpr const char* DAILY_TARGET = "dailyTarget";
// `UIType::TOOLTIP` has the same text. The string alone does not tell the two apart; the call
// does, `getRes` for this one and `getUIRes` for the other.
inline constexpr const char* TOOLTIP = "tooltip";
inline constexpr const char* PLAYER = "player";
inline constexpr const char* EQUIPMENT = "equipment";
inline constexpr const char* RANK = "rank";
inline constexpr const char* MALL = "mall";
inline constexpr const char* CHAT = "chat";
inline constexpr const char* FRIEND = "friend";
inline constexpr const char* SMALL_MAP = "smallMap";
inline constexpr const char* MOUNT = "mount";
inline constexpr const char* GUILD = "guild";
inline constexpr const char* GUILD_TASK = "guildTask";
inline constexpr const char* FIGHT = "fight";
inline constexpr const char* SKILL = "skill";
inline constexpr const char* COPY = "copy";
// Starts with the whole text of `COPY`, so groups have to be told apart by the full string, not by
// a prefix. The same holds for "guild", "guildTask" and "guild_war".
inline constexpr const char* COPYDEFENSE = "copydefense";
// The text keeps only the second half of the constant's name, so it cannot be derived from the
// name.
inline constexpr const char* EXPEDITION_HOLISOM = "holisom";
inline constexpr const char* GALAXY = "galaxy";
inline constexpr const char* ASSIST = "assist";
inline constexpr const char* MANOR = "manor";
inline constexpr const char* TASK_TEAM = "taskTeam";
inline constexpr const char* TEAM = "team";
inline constexpr const char* BOSS = "boss";
inline constexpr const char* MAIL = "mail";
inline constexpr const char* MYSTERY_SHOP = "mysteryshop";
// Shares its text with `UIType::TITLE`; the icons for window titles have their own group,
// `WINDOW_TITLE_ICON`.
inline constexpr const char* TITLE = "title";
inline constexpr const char* GUILD_WAR = "guild_war";
inline constexpr const char* CROSS_BATTLE_ONE = "crossbattleone";
inline constexpr const char* GUIDE = "guide";
inline constexpr const char* SCENARIO = "scenario";
inline constexpr const char* WELFARE_ENTRANCE = "welfare_entrance";
// Written with a capital W, while `WELFARE_ENTRANCE` is all lower case. An exact comparison with
// "welfare" fails.
inline constexpr const char* WELFARE = "Welfare";
inline constexpr const char* LOOK_INFO = "look_info";
inline constexpr const char* WINDOW_TITLE_ICON = "window_title_icon";
inline constexpr const char* BEACH = "beach";
inline constexpr const char* VIP = "vip";
inline constexpr const char* ALL_ACTIVITY = "all_activity";
inline constexpr const char* RECHARGE = "recharge";
inline constexpr const char* ANSWER = "answer";
// The constant and its text differ in more than case: the value is "first_charge".
inline constexpr const char* FIRST_RECHARE = "first_charge";
inline constexpr const char* HUNTING_GROUND = "hunting_ground";
inline constexpr const char* CRAZY_BOSS = "crazy_boss";
inline constexpr const char* PUNISH = "punish";
inline constexpr const char* HUNT_FOR_TREASURE = "hunt_for_treasure";
inline constexpr const char* FLOWER = "flower";
inline constexpr const char* MIRROR = "mirror";
inline constexpr const char* GIFT = "gift";
// Capitalised like "Welfare", so the case has to be kept when the text is typed elsewhere.
inline constexpr const char* INVESTMENT = "Investment";
inline constexpr const char* RECHARGE_BACK = "recharge_back";
inline constexpr const char* PATROL = "patrol";
inline constexpr const char* MEDITATE = "meditate";
inline constexpr const char* HANGUP = "hangup";
inline constexpr const char* DATE = "date";
inline constexpr const char* PICTURE = "picture";
inline constexpr const char* WAR = "war";
// Camel case among neighbours with underscores: "limit_buy" would be a different string.
inline constexpr const char* LIMIT_BUY = "limitBuy";
inline constexpr const char* BIG_MEAL = "bigMeal";
inline constexpr const char* MARRY = "marry";
inline constexpr const char* RED_MONEY = "red_money";
inline constexpr const char* HERO = "hero";

// Used by the clothing button and by a tooltip.
inline constexpr const char* FASHION = "fashion";
inline constexpr const char* PET_CALL = "pet_call";

}  // namespace ResType

/// The kinds within the group `FONT`.
namespace FontType {

// These go with `ResType::FONT` and are no groups themselves. "charMap" is the one value here with
// a capital letter.
inline constexpr const char* TTF = "ttf";
inline constexpr const char* FNT = "fnt";
inline constexpr const char* CHAR_MAP = "charMap";

}  // namespace FontType
