// The ids of feature modules, used as keys for controllers, proxies and red dots.
#pragma once

#include <string_view>

enum class ModuleType {
  TEST,     // developer test pages
  PUBLIC,   // shared
  LOGIN,    // login and role selection
  MAIN_UI,  // main interface
  MAP,      // world map
  SMALL_MAP,
  PLAYER,  // player character
  CHAT,
  TASK_DIALOG,  // NPC and quest dialog
  TASK_TRACE,   // quest tracker bar
  GUILD,
  GUILD_STORAGE,
  GUILD_TASK,  // guild quests
  COPY,        // dungeons
  COPYTEAM,    // team dungeons
  SETTING,     // game settings
  AUTO_FIGHT,  // hang-up
  MAIL,
  ACTIVITY,          // activities
  PACKAGE_DOWNLOAD,  // resource package download
  COMBAT_FIGHT,      // turn-based combat scene
  GAME_QUEST,        // quests
  HERO,              // knight-errant companions
  SKILL,             // skills
  MAILBOX,           // mail box
  METHOD,            // battle-array formations
  VILLA,             // estate
  SCENETIER,         // scene and floor chooser
  HAND_ART,          // life skills
  FIREND,            // friends
  SYSTEMSETUP,       // system setup
  SHOP,
  GUIDE,     // tutorial guide
  FETE_SKY,  // worship
  SHARE,     // sharing

  // Referenced by buttons and activities but not implemented: opening one does nothing.
  ASSIST,
  BARRIER,
  BIG_MEAL,
  BOSS,
  CHANGE_CAREER,
  CUSTOMER_SERVICE,
  DAILY,
  DAILY_TARGET,
  DATE,
  EQUIPMENT,
  EXCHANGE,
  EXPEDITION_HOLISOM,
  FASHION,
  FIRST_RECHARE,
  INFO_TIP,
  INVESTMENT,
  ITEM_SETTING,
  MALL,
  MALL_EXCHANGE,
  MALL_LIMITBUY,
  MANOR,
  MARKET,
  MARRY,
  MEDITATE,
  MOUNT,
  MULTI_PLAY,
  MYSTERY_SHOP,
  NEWBIE,
  OFFLINE_HANGUP,
  PET,
  PET_CALL,
  PICTURE,
  PLAYER_RENAME,
  PUNISH,
  RANK,
  RECHARGE,
  RECHARGE_BACK,
  RECHARGE_CRAZY,
  TASK_DAILY,
  TASK_TRANSIT,
  TITLE,
  VIP,
  WAR,
  WELFARE,
  WELFARE_ENTRANCE,

  FRIEND = FIREND,
};

/// The name used in prompts and tables, such as "main_ui".
std::string_view moduleName(ModuleType type);
