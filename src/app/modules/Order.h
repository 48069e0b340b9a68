// The order of features wherever it matters. A feature that is not listed comes last.
#pragma once

#include "app/gamedefine/client/ModuleType.h"

/// Controllers are created in this order, and so hear an event in this order.
inline constexpr ModuleType CONTROLLER_ORDER[] = {
    ModuleType::PUBLIC,      ModuleType::TEST,         ModuleType::LOGIN,      ModuleType::MAP,
    ModuleType::SMALL_MAP,   ModuleType::MAIN_UI,      ModuleType::TASK_TRACE, ModuleType::PLAYER,
    ModuleType::CHAT,        ModuleType::TASK_DIALOG,  ModuleType::COPY,       ModuleType::SETTING,
    ModuleType::AUTO_FIGHT,  ModuleType::COMBAT_FIGHT, ModuleType::GAME_QUEST, ModuleType::HERO,
    ModuleType::SKILL,       ModuleType::MAILBOX,      ModuleType::METHOD,     ModuleType::VILLA,
    ModuleType::SCENETIER,   ModuleType::GUILD,        ModuleType::HAND_ART,   ModuleType::FIREND,
    ModuleType::SYSTEMSETUP, ModuleType::SHOP,         ModuleType::GUIDE,      ModuleType::FETE_SKY,
    ModuleType::SHARE,       ModuleType::ACTIVITY,     ModuleType::MEDITATE,   ModuleType::DATE,
    ModuleType::BIG_MEAL,
};

/// Proxies are created in this order, all before the first controller.
inline constexpr ModuleType PROXY_ORDER[] = {
    ModuleType::LOGIN,      ModuleType::TEST,     ModuleType::MAP,        ModuleType::CHAT,
    ModuleType::PLAYER,     ModuleType::COPY,     ModuleType::SETTING,    ModuleType::COMBAT_FIGHT,
    ModuleType::GAME_QUEST, ModuleType::HERO,     ModuleType::SKILL,      ModuleType::MAILBOX,
    ModuleType::METHOD,     ModuleType::VILLA,    ModuleType::AUTO_FIGHT, ModuleType::SCENETIER,
    ModuleType::GUILD,      ModuleType::HAND_ART, ModuleType::FIREND,     ModuleType::SYSTEMSETUP,
    ModuleType::GUIDE,      ModuleType::FETE_SKY, ModuleType::SHOP,
};

/// The first requests leave in this order at every entry into the game.
enum class RequestOrder {
  achievements,
  fishBag,
  temporaryBag,
  lifeSkills,
  serverTime,
  guildInfo,
  last,
};
