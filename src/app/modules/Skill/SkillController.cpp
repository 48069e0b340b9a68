#include "app/modules/Skill/SkillController.h"

#include "app/gamebase/mvc/GameProxy.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Skill/BuffsCache.h"
#include "app/modules/Skill/Components/SkillConsultView.h"
#include "app/modules/Skill/Components/SkillLyaerView.h"
#include "app/modules/Skill/CoolDownCache.h"
#include "app/modules/Skill/SkillCache.h"
#include "app/modules/Skill/SkillModule.h"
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

std::shared_ptr<View> SkillController::_initViewClass() { return pv::make<SkillModule>(); }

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
  listen(SKILL_SHOW_CONSULT_VIEW, &SkillController::showConsultView);
  listen(SKILL_UPDATE_CONSULT_VIEW, &SkillController::updateConsultView);
  listen(SKILL_CLOSE_CONSULT_VIEW, &SkillController::closeConsultView);
  listen(SKILL_BTN_START_CD, &SkillController::onCoolDownStart);
  listen(SKILL_BTN_CLEAR_CD, &SkillController::onCoolDownClear);

  listen(&SkillController::onSkillList);
  listen(&SkillController::onSkillUpdate);
  listen(&SkillController::onColumnInfo);
  listen(&SkillController::onInitBuff);
  listen(&SkillController::onAddBuff);
  listen(&SkillController::onDeleteBuff);
  listen(&SkillController::onDeleteBuffByType);
}

SkillProxy& SkillController::proxy() { return getProxy<SkillProxy>(); }

SkillLyaerView* SkillController::window() const {
  return isShow() ? static_cast<SkillModule&>(*getView()).content() : nullptr;
}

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
  if (auto* shown = window()) shown->setSkillLayerDownView();
  dispatchEvent(SKILL_UPDATE_CONSULT_VIEW, {});
  for (const CommSkillData& skill : list.skillDataList) checkGuide(skill.skillId);
}

void SkillController::onSkillUpdate(const ServerUpdateSkillInfo& update) {
  skillCache().updataSkillData({.skillId = update.skillId,
                                .exp = update.exp,
                                .cdRound = update.cdRound,
                                .layer = update.layer,
                                .level = update.level});
  if (skillCache().getBookView()) ModuleManager::updateView(UIMap::SKILL_STUDY_VIEW);
  if (auto* shown = window()) shown->updataSkillLayer();
  dispatchEvent(SKILL_UPDATE_CONSULT_VIEW, {});
  if (update.level == 1) checkGuide(update.skillId);
}

void SkillController::onColumnInfo(const ServerRepSkillColumnInfo& column) {
  skillCache().setSkillSoltId(column.columnId, column.skillInfo);
  if (auto* shown = window()) shown->updataSkillcolumnInfo(column.columnId);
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

// The consult view

std::shared_ptr<SkillConsultView> SkillController::consultView() const {
  return std::static_pointer_cast<SkillConsultView>(ModuleManager::getView(UIMap::SKILL_CONSULT_VIEW));
}

void SkillController::showConsultView(const SkillShowConsultView& tutor) {
  if (consultView()) return;
  const ConsultList list = skillCache().getQingjiaoSkillListWithNPC(tutor.npcId).value_or(ConsultList{});
  dispatchEvent(PUBLIC_OPEN_VIEW, {.viewPath = UIMap::SKILL_CONSULT_VIEW,
                                   .mask = {.openType = Define::OPEN_WINDOWS_SCALE, .isAddAlertBg = true},
                                   .values = list});
}

void SkillController::updateConsultView(const SkillUpdateConsultView& update) {
  const auto view = consultView();
  if (!view) return;
  if (update.part == "lilian") return view->updateLiLan(Cache::playerCache().getLilian());
  if (const auto list = skillCache().getQingjiaoSkillListWithNPC(view->getNpcId())) view->updateAll(*list);
}

void SkillController::closeConsultView() { ModuleManager::closeView(UIMap::SKILL_CONSULT_VIEW); }

// Cool-downs on the map

void SkillController::onCoolDownStart(const SkillBtnStartCd& start) {
  if (start.type == SkillBtnTypes::SKILL) Cache::coolDownCache().start(start.skillId);
}

void SkillController::onCoolDownClear(const SkillBtnClearCd& clear) {
  if (clear.type == SkillBtnTypes::SKILL) Cache::coolDownCache().stop(clear.skillId);
}
