#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Player/Upgrade/UpgradeView.h"

// The map's controller opens it when a push raises the level.
FEATURE(LevelUp) { feature.view<UpgradeView>(UIMap::UPGRADE_INFO); }
