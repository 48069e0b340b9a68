#include "app/managers/Cache.h"

#include "app/modules/PackageDownload/PackageDownloadCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "app/modules/Setting/SettingCache.h"

// Some ask others while they go, hence the order: map, auto fight, main interface, player, skill, buffs,
// chat, guild, settings, bag, combat, quests, heroes, life skills, friends, equipment, mail, formations,
// estate, shop, scene choice, dungeons, worship, meditation, love date, activities, prompts.
void Cache::clear() {
  playerCache().clear();
  settingCache().clear();
  promptCache().clear();
  packageDownloadCache().clear();
}
