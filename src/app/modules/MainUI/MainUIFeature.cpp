#include "app/gamebase/mvc/Feature.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIController.h"
#include "app/modules/MainUI/SpareWidgets.h"
#include "app/modules/Skill/SkillCache.h"

/// Every entry starts from a clean interface, whatever the last one ended in.
static void resetInterface() {
  Cache::mainUICache() = {};
  Cache::skillCache().sethideBool(false);
  Cache::skillCache().setChatBool(false);
}

FEATURE(MainUI) {
  feature.controller<MainUIController>(ModuleType::MAIN_UI);
  feature.onEntry(resetInterface);
  feature.testRow("主界面备件", SpareWidgets::showSamples);
}
