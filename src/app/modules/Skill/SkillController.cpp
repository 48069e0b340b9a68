#include "app/modules/Skill/SkillController.h"

#include "app/gamebase/mvc/GameProxy.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/Skill/BuffsCache.h"
#include "app/modules/Skill/SkillCache.h"
#include "app/modules/Skill/SkillProxy.h"

using namespace EventType;
using namespace Protos;
using Cache::buffsCache;
using Cache::skillCache;
using EventDispatcher::dispatchEvent;

namespace {

void checkGuide(std::uint32_t skillId) {
  dispatchEvent(GAME_GUIDE_CHECK, {Define::GAME_GUIDE_TRIGGER_TYPE::GET_SKILL, skillId});
}

}  // namespace

Proxy* SkillController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::SKILL); }

void SkillController::_onInit() {
  listen(SKILL_GET_INFO, &SkillController::onGetInfo);
  listen(SKILL_COLUMN_INFO_SKILL, &SkillController::onAskColumn);
  listen(SKILL_COLUMN_SWITCH, &SkillController::onSwitchColumn);
  listen(SKILL_LOADED_SKILL, &SkillController::onLoad);
  listen(SKILL_UNLOAD_SKILL, &SkillController::onUnload);
  listen(SKILL_SWITCH_SKILL, &SkillController::onSwitchSkill);
  listen(SKILL_UPLEVEL_SKILL, &SkillController::onUpLevel);
  listen(SKILL_RETRAIN_SKILL, &SkillController::onRetrain);
  listen(SKILL_EXERCISES_SKILL, &SkillController::onExercise);
  listen(SKILL_BREAK_THROUGH, &SkillController::onBreakThrough);

  listen(&SkillController::onSkillList);
  listen(&SkillController::onSkillUpdate);
  listen(&SkillController::onColumnInfo);
  listen(&SkillController::onInitBuff);
  listen(&SkillController::onAddBuff);
  listen(&SkillController::onDeleteBuff);
  listen(&SkillController::onDeleteBuffByType);
}

SkillProxy& SkillController::proxy() { return getProxy<SkillProxy>(); }

// Requests. The screens have checked them, and change nothing until the server answers.

void SkillController::onGetInfo() { proxy().reqSkillList(); }

void SkillController::onAskColumn(const SkillColumnInfoSkill& ask) { proxy().reqColumnInfo(ask.columnId); }

void SkillController::onSwitchColumn(const SkillColumnSwitch& ask) { proxy().switchColumn(ask.columnId); }

void SkillController::onLoad(const SkillLoadedSkill& ask) {
  proxy().loadSkill(ask.skillId, ask.columnId, ask.slotId);
}

void SkillController::onUnload(const SkillUnloadSkill& ask) {
  proxy().unloadSkill(ask.skillId, ask.columnId, ask.slotId);
}

void SkillController::onSwitchSkill(const SkillSwitchSkill& ask) {
  proxy().switchSkill(ask.actSkillId, ask.passSkillId);
}

void SkillController::onUpLevel(const SkillUplevelSkill& ask) { proxy().upLevel(ask.skillId); }

void SkillController::onRetrain(const SkillRetrainSkill& ask) { proxy().retrain(ask.skillId); }

void SkillController::onExercise(const SkillExercisesSkill& ask) { proxy().exercise(ask.skillId); }

void SkillController::onBreakThrough(const SkillBreakThrough& ask) { proxy().breakThrough(ask.skillId); }

// Skills

void SkillController::onSkillList(const ServerSendUserSkillList& list) {
  skillCache().setSkillData(list.skillDataList);
  dispatchEvent(SKILL_UPDATE_CONSULT_VIEW, {});
  for (const CommSkillData& skill : list.skillDataList) checkGuide(skill.skillId);
}

void SkillController::onSkillUpdate(const ServerUpdateSkillInfo& update) {
  skillCache().updataSkillData({.skillId = update.skillId,
                                .exp = update.exp,
                                .cdRound = update.cdRound,
                                .layer = update.layer,
                                .level = update.level});
  dispatchEvent(SKILL_UPDATE_CONSULT_VIEW, {});
  if (update.level == 1) checkGuide(update.skillId);
}

void SkillController::onColumnInfo(const ServerRepSkillColumnInfo& column) {
  skillCache().setSkillSoltId(column.columnId, column.skillInfo);
}

// Buffs

void SkillController::onInitBuff(const ServerInitBuff& push) {
  buffsCache().initEntityBuff(push.handle, push.buffDataList);
}

void SkillController::onAddBuff(const ServerAddBuff& push) {
  buffsCache().addEntityBuff(push.handle, push.buffData);
}

void SkillController::onDeleteBuff(const ServerDeleteBuff& push) {
  buffsCache().deleateEntityBuff(push.handle, push.buffHandle);
}

void SkillController::onDeleteBuffByType(const ServerDeleteBuffByType& push) {
  buffsCache().deleateEntityBuffByType(push.handle, push.type);
}
