/*
 * Registers the controller, the proxy and the two extra views of the skill feature, and adds two
 * test rows that open its screens.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Skill/BuffsCache.h"
#include "app/modules/Skill/Components/SkillConsultView.h"
#include "app/modules/Skill/Components/SkillStudyView.h"
#include "app/modules/Skill/SkillController.h"
#include "app/modules/Skill/SkillProxy.h"

namespace {

constexpr int SAMPLE_TUTOR = 603;

/// Opens the skill window as the button of the main interface does.
void openWindow() {
  ModuleManager::open(ModuleType::SKILL);
  // The window is opened first, as the reply refreshes it only if it is shown. The column is
  // requested after the list, because a new list unmounts the skills.
  EventDispatcher::dispatchEvent(EventType::SKILL_GET_INFO);
  EventDispatcher::dispatchEvent(EventType::SKILL_COLUMN_INFO_SKILL, {.columnId = 0});
}

void consultTutor() { EventDispatcher::dispatchEvent(EventType::SKILL_SHOW_CONSULT_VIEW, {SAMPLE_TUTOR}); }

}  // namespace

FEATURE(Skill) {
  feature.controller<SkillController>(ModuleType::SKILL);
  feature.proxy<SkillProxy>(ModuleType::SKILL);
  feature.view<SkillStudyView>(UIMap::SKILL_STUDY_VIEW);
  feature.view<SkillConsultView>(UIMap::SKILL_CONSULT_VIEW);
  // Drops the buffs, so that none remain for the next login.
  feature.onReturnToLogin([] { Cache::buffsCache().clear(); });
  feature.testRow("武学", openWindow);
  feature.testRow("请教", consultTutor);
}
