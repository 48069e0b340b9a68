#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "config/Skills.h"

using namespace MapDefines;

/// At the nearest monster within the skill's reach, or into the air.
static void fireAtNearest(int skillId) {
  const Skill* skill = skillReader::getSkillConfig(skillId);
  if (!skill) return;
  const auto near = FightUtil::getNearbyEntities(
      {.entityTypes = {{Define::EEntityType::enMonster, {}}}, .pixelRange = skill->map.attackDistance});
  FightUtil::findEntitiesAndFire(*skill, near.empty() ? nullptr : near.front());
}

FEATURE(MapFight) {
  feature.onReturnToLogin([] { FightUtil::timers().cancelAll(); });
  feature.testRow("地图横扫", [] { fireAtNearest(214001); });
  feature.testRow("地图连刺", [] { fireAtNearest(222001); });
  feature.testRow("地图破浪", [] { fireAtNearest(242001); });
}
