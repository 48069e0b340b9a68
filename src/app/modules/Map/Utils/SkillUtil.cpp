#include "app/modules/Map/Utils/SkillUtil.h"

#include "app/common/langReader.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/queries/SiegeQueries.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Skill/CoolDownCache.h"
#include "app/modules/Skill/SkillCache.h"
#include "config/Skills.h"

namespace MapDefines::SkillUtil {
namespace {

constexpr int FIRST_HUNTING_SKILL = 250001, LAST_HUNTING_SKILL = 250099;

bool refuse(int textId, Tips tips) {
  if (tips == Tips::show) MsgManager::showRollTipsMsg(langReader::getString(textId));
  return false;
}

/// The skills of the siege war and of the hunting ground are lent to everybody.
bool isLent(int skillId) {
  return featureQueries<SiegeQueries>().getSkillId() == skillId ||
         (skillId >= FIRST_HUNTING_SKILL && skillId <= LAST_HUNTING_SKILL);
}

}  // namespace

bool isSkillUseable(const Skill& skillInfo, Tips tips) {
  const CoolDownCache& coolDowns = Cache::coolDownCache();
  if (!coolDowns.isPubSkillCoolDown() || !coolDowns.isSkillCoolDown(skillInfo))
    return refuse(100821, tips);  // still cooling down
  if (isLent(skillInfo.id) || Cache::skillCache().getSkillDataWithID(skillInfo.id)) return true;
  return refuse(100820, tips);  // not learned
}

bool isEntityInAttackDistance(const EntityData& entity, const Skill& skillInfo) {
  const auto king = Cache::mapCache().kingEntityData;
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  if (!king || !scene) return false;
  // The server counts whole pixels, so the player stops one pixel nearer.
  if (MapUtil::getDistanceBy2Pos(king->getPixelPos(), entity.getPixelPos()) + 1 >
      skillInfo.map.attackDistance)
    return false;
  return !scene->getIsPermitTypeByPos(king->getTilePos(), GridPermitTypes::CANNOT_ATTACK);
}

}  // namespace MapDefines::SkillUtil
