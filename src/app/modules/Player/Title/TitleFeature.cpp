#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Player/Title/HeroAchievement.h"
#include "app/modules/Player/Title/HeroInfo.h"
#include "app/modules/Player/Title/HeroNameInfo.h"
#include "app/modules/Player/Title/HeroPrestigeInfo.h"
#include "app/modules/Player/Title/HeroRename.h"
#include "app/modules/Player/Title/HeroTitleInfo.h"

// The head in the main interface opens the first window, and that the others. The player's controller sends
// their requests.
FEATURE(CharacterInfo) {
  feature.view<HeroInfo>(UIMap::HERO_INFO);
  feature.view<HeroRename>(UIMap::HERO_RENAME);
  feature.view<HeroNameInfo>(UIMap::HERO_NAME_INFO);
  feature.view<HeroAchievement>(UIMap::HERO_ACHIEVEMENT);
  feature.view<HeroPrestigeInfo>(UIMap::HERO_PRE_INFO);
  feature.view<HeroTitleInfo>(UIMap::HERO_TITLE_INFO);
}
