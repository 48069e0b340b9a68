// What the buttons of the NPC dialog do: they raise the events of the features that send the requests.
#include "app/common/Lang.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Skill/SkillEvents.h"
#include "app/modules/TaskDialog/TaskDialogLayer.h"
#include "config/Scenes.h"
#include "engine/core/Log.h"

using EventDispatcher::dispatchEvent;
using namespace Define;
using namespace EventType;

void TaskDialogLayer::close() { closeModule(ModuleType::TASK_DIALOG); }

// Used by confirm and teleport. The ways that lead to another view, disOpenQingJiao and
// openNpcView, call plain close and do not raise this event.
void TaskDialogLayer::closeAndTellGuide() {
  close();
  dispatchEvent(GUIDE_TASK_DIALOG_SHOW, {.isShown = false});
}

// The bottom row

void TaskDialogLayer::confirm() {
  // A quest on the page comes first: one that can be accepted is accepted, and one in a different
  // state is sent as finished. Without a quest, only the rescue page sends a request. On other
  // pages the button just closes the dialog.
  const TaskDialogConfig::NpcQuest* quest = questOfPage();
  if (quest && quest->state == QUEST_STATE_CANACCEPT)
    dispatchEvent(QUEST_NPC_ACCEPT_QUEST, {handle_, quest->qid});
  else if (quest)
    dispatchEvent(QUEST_NPC_FINISH_QUEST, {handle_, quest->qid});
  else if (page_ == TALK_DIALOG_RESUCE)
    dispatchEvent(FUBEN_REQ_RESUCE_PEP, {npc_.id});
  closeAndTellGuide();
}

void TaskDialogLayer::answer(int button) {
  // Sent only while a question is held, together with its index. The dialog stays open.
  if (question_) dispatchEvent(FUBEN_REQ_SELECT_ANSWER, {question_->questionIdx, button});
}

// The head-top bar

void TaskDialogLayer::onHeadTopButton(HeadTopButton button) {
  switch (button) {
    case HeadTopButton::fight:  // the fight's scene closes the dialog
      return dispatchEvent(COMBAT_START_COMBAT, {handle_, CombatDef::COMBAT_TYPE::FIGHT_QIECUO});
    case HeadTopButton::tutor:
      // The relation is looked up at the tap, not when the bar was built, so the tap follows the
      // present state even if the caption is older.
      return Cache::mapCache().isKingTutor(npc_.id) ? disOpenQingJiao() : askForApprenticeship();
    case HeadTopButton::assess:
      return loadPage(TALK_DIALOG_ASSESS);
    case HeadTopButton::openui:
      return openNpcView();
    case HeadTopButton::teleport:
      return teleport();
    case HeadTopButton::zhuzha:
      return MsgManager::showRollTipsMsg(langReader::getString(110804));  // not open yet
  }
}

// Reached from the tutor button, and from outside the window through the controller's method of
// the same name.
void TaskDialogLayer::disOpenQingJiao() {
  dispatchEvent(SKILL_SHOW_CONSULT_VIEW, {npc_.id});
  close();
}

void TaskDialogLayer::askForApprenticeship() {
  // Runs as the callback of the tip window, not at the tap on the bar. The waiting sign goes up
  // under the id of the very event that is dispatched next, before the request leaves.
  const auto ask = [this] {
    PVUI::showWaiting(COMMON_REP_KING_BAISHI.id);
    dispatchEvent(COMMON_REP_KING_BAISHI, {npc_.id});
  };
  PVUI::tipsWindowShow(
      {.text = Lang::ClientTexts("npc_xunwen_baishi", npc_.name), .btnNum = 2, .callfunc = owned(ask)});
  // The page changes right away, without waiting for the player's choice in the tip window.
  loadPage(TALK_DIALOG_BAISHI);
}

void TaskDialogLayer::openNpcView() {
  // The list has a first entry, because the bar offers this button only for a non-empty one. A
  // name that matches no view is logged, and the dialog closes in either case.
  if (const auto view = findView(npc_.openUI.front()))
    openDimmedView(*view);
  else
    pv::Log::line("NPC " + std::to_string(npc_.id) + " names the unknown view " + npc_.openUI.front());
  close();
}

void TaskDialogLayer::teleport() {
  using enum ETelportNpcType;
  const NpcRow::Teleport& way = npc_.teleportParams.front();
  // The parameters depend on the type. For a scene they are its id and the place, so 5, 12, 30
  // asks for scene 5 at (12, 30); for the two copy types only the first is used, as the copy's id.
  // Other types send nothing, yet the dialog still closes.
  if (way.type == tpScene)
    dispatchEvent(ENTER_SCENE, {.sceneId = way.param1, .x = way.param2, .y = way.param3});
  else if (way.type == tpFuben || way.type == tpDungeon)
    dispatchEvent(ENTER_COPY, {.fubenId = way.param1});
  closeAndTellGuide();
}
