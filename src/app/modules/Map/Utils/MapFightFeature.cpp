#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "config/Skills.h"
#include "schema/binary/common.h"

using MapDefines::FightUtil::timers;

/// Takes the player to the badgers of the village, and uses a skill there as a button would.
static Features::Action useSkill(int skillId) {
  return [=] {
    PimNetEngine::sendProto(Protos::ClientTeleportScene{.sceneId = 1, .x = 6, .y = 9});
    timers().scheduleOnce(0.5, [=] {
      EventDispatcher::dispatchEvent(EventType::MAP_KING_USE_SKILL, {skillReader::getSkillConfig(skillId)});
    });
  };
}

FEATURE(MapFight) {
  feature.onReturnToLogin([] { timers().cancelAll(); });
  feature.testRow("地图横扫", useSkill(214001));
  feature.testRow("地图连刺", useSkill(222001));
  feature.testRow("地图破浪", useSkill(242001));
}
