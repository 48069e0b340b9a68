#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "config/Skills.h"

using namespace MapDefines;

static void fireAtNearest(int skillId) {
  FightUtil::kingFire(
      {.skillInfo = skillReader::getSkillConfig(skillId), .canRefind = true, .showErrorMsg = true});
}

FEATURE(MapFight) {
  feature.onReturnToLogin([] { FightUtil::timers().cancelAll(); });
  feature.testRow("地图横扫", [] { fireAtNearest(214001); });
  feature.testRow("地图连刺", [] { fireAtNearest(222001); });
  feature.testRow("地图破浪", [] { fireAtNearest(242001); });
}
