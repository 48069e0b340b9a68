/*
 * Connects the skill screens with the server and the caches. An event from a screen goes straight
 * on to SkillProxy, which sends a message, and nothing is stored at that point. The server's
 * messages arrive at the handlers here, which put the data into SkillCache or BuffsCache first and
 * refresh open screens afterwards, because the consult list is computed from the cache. The
 * consult view and the cool-downs of skill buttons are driven by client events instead.
 */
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
  // The screens have checked these, and change nothing until the server answers.
  forward<&SkillProxy::reqSkillList>(SKILL_GET_INFO);
  forward<&SkillProxy::reqColumnInfo>(SKILL_COLUMN_INFO_SKILL);
  forward<&SkillProxy::switchColumn>(SKILL_COLUMN_SWITCH);
  forward<&SkillProxy::loadSkill>(SKILL_LOADED_SKILL);
  forward<&SkillProxy::unloadSkill>(SKILL_UNLOAD_SKILL);
  forward<&SkillProxy::switchSkill>(SKILL_SWITCH_SKILL);
  forward<&SkillProxy::upLevel>(SKILL_UPLEVEL_SKILL);
  forward<&SkillProxy::retrain>(SKILL_RETRAIN_SKILL);
  forward<&SkillProxy::exercise>(SKILL_EXERCISES_SKILL);
  forward<&SkillProxy::breakThrough>(SKILL_BREAK_THROUGH);
  listen(SKILL_SHOW_CONSULT_VIEW, &SkillController::showConsultView);
  listen(SKILL_UPDATE_CONSULT_VIEW, &SkillController::updateConsultView);
  listen(SKILL_CLOSE_CONSULT_VIEW, &SkillController::closeConsultView);
  listen(SKILL_BTN_START_CD, &SkillController::onCoolDownStart);
  listen(SKILL_BTN_CLEAR_CD, &SkillController::onCoolDownClear);

  // No event name is passed from here on: the type of the handler's parameter tells which message
  // it takes.
  listen(&SkillController::onSkillList);
  listen(&SkillController::onSkillUpdate);
  listen(&SkillController::onColumnInfo);
  listen(&SkillController::onInitBuff);
  listen(&SkillController::onAddBuff);
  listen(&SkillController::onDeleteBuff);
  listen(&SkillController::onDeleteBuffByType);
}

// `isShow` has to be tested first, because the view is dereferenced here. The cast holds since
// `_initViewClass` makes a SkillModule.
SkillLyaerView* SkillController::window() const {
  return isShow() ? static_cast<SkillModule&>(*getView()).content() : nullptr;
}

// Skills

void SkillController::onSkillList(const ServerSendUserSkillList& list) {
  skillCache().setSkillData(list.skillDataList);
  if (auto* shown = window()) shown->setSkillLayerDownView();
  // With an empty `part` this ends in `updateConsultView` below, which refreshes the whole view if
  // it is open.
  dispatchEvent(SKILL_UPDATE_CONSULT_VIEW, {});
  // The loop covers the full list, so skills that were known before are reported to the guide
  // again.
  for (const CommSkillData& skill : list.skillDataList) checkGuide(skill.skillId);
}

void SkillController::onSkillUpdate(const ServerUpdateSkillInfo& update) {
  // The update is a message type of its own. Repacked as a list row, a new skill and a changed one
  // take the same way into the cache.
  skillCache().updataSkillData({.skillId = update.skillId,
                                .exp = update.exp,
                                .cdRound = update.cdRound,
                                .layer = update.layer,
                                .level = update.level});
  // The study view is refreshed only while the cache's flag says that the book view is open.
  if (skillCache().getBookView()) refreshView(UIMap::SKILL_STUDY_VIEW);
  if (auto* shown = window()) shown->updataSkillLayer();
  dispatchEvent(SKILL_UPDATE_CONSULT_VIEW, {});
  // Level 1 is taken as just learned; an update to level 2 or higher does not trigger the guide.
  if (update.level == 1) checkGuide(update.skillId);
}

void SkillController::onColumnInfo(const ServerRepSkillColumnInfo& column) {
  // The cache comes first, since the window is given no more than the number of the column.
  skillCache().setSkillSoltId(column.columnId, column.skillInfo);
  if (auto* shown = window()) shown->updataSkillcolumnInfo(column.columnId);
}

// Buffs

void SkillController::onInitBuff(const ServerInitBuff& push) {
  // Buffs are filed under the handle of an entity. This message brings a list of them, `onAddBuff`
  // a single one.
  buffsCache().initEntityBuff(push.handle, push.buffDataList);
}

void SkillController::onAddBuff(const ServerAddBuff& push) {
  buffsCache().addEntityBuff(push.handle, push.buffData);
}

void SkillController::onDeleteBuff(const ServerDeleteBuff& push) {
  // The first handle names the entity, the second the buff on it.
  buffsCache().deleateEntityBuff(push.handle, push.buffHandle);
}

void SkillController::onDeleteBuffByType(const ServerDeleteBuffByType& push) {
  buffsCache().deleateEntityBuffByType(push.handle, push.type);
}

// The consult view

std::shared_ptr<SkillConsultView> SkillController::consultView() const {
  // The cast keeps a null pointer null, so callers can test the result to learn whether the view
  // is open.
  return std::static_pointer_cast<SkillConsultView>(ModuleManager::getView(UIMap::SKILL_CONSULT_VIEW));
}

void SkillController::showConsultView(const SkillShowConsultView& tutor) {
  // While the view is open, a second request is dropped, even one for another tutor.
  if (consultView()) return;
  // For an NPC that teaches nothing the view still opens, with an empty list.
  const ConsultList list = skillCache().getQingjiaoSkillListWithNPC(tutor.npcId).value_or(ConsultList{});
  openDimmedView(UIMap::SKILL_CONSULT_VIEW, list);
}

void SkillController::updateConsultView(const SkillUpdateConsultView& update) {
  const auto view = consultView();
  if (!view) return;
  if (update.part == "lilian") return view->updateLiLan(Cache::playerCache().getLilian());
  // If the tutor has no list, the view keeps what it shows.
  if (const auto list = skillCache().getQingjiaoSkillListWithNPC(view->getNpcId())) view->updateAll(*list);
}

void SkillController::closeConsultView() { closeView(UIMap::SKILL_CONSULT_VIEW); }

// Cool-downs on the map

void SkillController::onCoolDownStart(const SkillBtnStartCd& start) {
  // Buttons of other types share this event and are passed over.
  if (start.type == SkillBtnTypes::SKILL) Cache::coolDownCache().start(start.skillId);
}

void SkillController::onCoolDownClear(const SkillBtnClearCd& clear) {
  if (clear.type == SkillBtnTypes::SKILL) Cache::coolDownCache().stop(clear.skillId);
}
