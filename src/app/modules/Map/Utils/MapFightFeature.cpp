#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "config/Skills.h"

FEATURE(MapFight) {
  using namespace MapDefines;
  feature.onReturnToLogin([] { FightUtil::timers().cancelAll(); });
  for (const auto& [caption, skillId] :
       {std::pair{"地图横扫", 214001}, {"地图连刺", 222001}, {"地图破浪", 242001}}) {
    feature.testRow(caption, [skillId] {
      FightUtil::kingFire(
          {.skillInfo = skillReader::getSkillConfig(skillId), .canRefind = true, .showErrorMsg = true});
    });
  }
}
