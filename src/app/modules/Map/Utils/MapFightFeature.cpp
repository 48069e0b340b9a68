#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "config/Skills.h"

using namespace MapDefines;

/// The game does not listen to the reports of such fights until one is tried.
static void fireAtNearest(int skillId) {
  GameController::getCtrl<MapController>(ModuleType::MAP)->listenToPushedCommands();
  FightUtil::kingFire({.skillInfo = skillReader::getSkillConfig(skillId), .canRefind = true, .showErrorMsg = true});
}

FEATURE(MapFight) {
  feature.onReturnToLogin([] { FightUtil::timers().cancelAll(); });
  feature.testRow("地图横扫", [] { fireAtNearest(214001); });
  feature.testRow("地图连刺", [] { fireAtNearest(222001); });
  feature.testRow("地图破浪", [] { fireAtNearest(242001); });
}
