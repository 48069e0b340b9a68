#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "config/Skills.h"

using MapDefines::FightUtil::timers;

/// As the button of a learned skill does.
static Features::Action useSkill(int skillId) {
  return [=] {
    EventDispatcher::dispatchEvent(EventType::MAP_KING_USE_SKILL, {skillReader::getSkillConfig(skillId)});
  };
}

FEATURE(MapFight) {
  feature.onReturnToLogin([] { timers().cancelAll(); });
  feature.testRow("地图横扫", useSkill(214001));
  feature.testRow("地图连刺", useSkill(222001));
  feature.testRow("地图破浪", useSkill(242001));
}
