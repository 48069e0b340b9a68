/*
 * Runs one conversation: the constructor collects what the NPC offers, setUp builds the window,
 * and taps, buttons and quest events drive the rest. loadPage turns page_ into lines_ and showLine
 * types the one at index_; advance moves on until endPage waits for a button or closes the dialog.
 * On quest pages page_ also points into quests_, so the two must change together. exited takes the
 * added NPCs off the map and shows the hidden names again.
 */
#include "app/modules/TaskDialog/TaskDialogLayer.h"

#include <span>

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/pvui/basic/GradualLabel.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/TopTipManager.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/Map/EntityClass/BaseEntity.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/StaticEntityData.h"
#include "app/modules/Map/Joystick.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/TaskDialog/SpeakerModels.h"
#include "config/Quests.h"
#include "engine/core/Log.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

using EventDispatcher::dispatchEvent;
using LanguageReader::DialogLine;
using namespace Define;
using namespace EventType;
using namespace TaskDialogConfig;

namespace {

// Must match the layout's taskBtn1 to taskBtn3 and the three quest pages of TalkDialog. A fourth
// quest stays in quests_ without a button until it moves up.
constexpr std::size_t QUEST_BUTTONS = 3;
constexpr double TEXT_MARGIN = 60, TEXT_TOP = 240;
constexpr double SECONDS_PER_CHARACTER = 0.05, PAGING_SECONDS = 0.4;
constexpr double CANCEL_BESIDE_CONFIRM = 445.4, CANCEL_BESIDE_ANSWERS = 617.4;

/// Where a speaker stands.
struct Side {
  double modelX, nameX, scaleX;
};
constexpr Side NPC_SIDE{-255, 128, 1}, PLAYER_SIDE{250, 638, -1};

struct CaptionLook {
  pv::Color color, outline;
};
constexpr CaptionLook NORMAL_QUEST{{244, 199, 142}, {137, 98, 14}},
    SELECTED_QUEST{{255, 252, 227}, {176, 127, 21}};

struct State {
  bool autoTask = false;
};

MapController& map() { return *GameController::getCtrl<MapController>(ModuleType::MAP); }

bool isPlain(const NpcRow& npc) { return npc.type == static_cast<int>(NPC_TYPE_DIALOG); }

/// The people of a random dungeon come from any scene's table.
NpcRow findPartner(int npcId) {
  const NpcRow* npc = scenesReader::findNpcInfo(npcId);
  if (!npc) {
    pv::Log::line("NPC " + std::to_string(npcId) + " has no row");
    NpcRow plain;
    plain.id = npcId;
    return plain;
  }
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  const bool isHere =
      scene && (scene->getSceneId() == npc->scene || scene->getMapType() == EMapType::mapDungeon);
  if (!isHere && !isPlain(*npc)) throw pv::Error("当前对话的NPC不在当前场景");
  return *npc;
}

std::string questButton(std::size_t number) { return "taskBtn" + std::to_string(number); }

void showSelection(const Layout& button, bool isSelected) {
  const CaptionLook& look = isSelected ? SELECTED_QUEST : NORMAL_QUEST;
  button.setVisible("selectImg", isSelected);
  button.get<pv::Label>("taskText")
      ->updateStyle({.size = 22, .color = look.color, .outline = 2, .outlineColor = look.outline});
}

/// The player stands in front of the NPC, where his name would cover the NPC's face.
void showOwnName(bool visible) {
  if (const auto& king = Cache::mapCache().kingEntityData) king->setHeadwearVisible(visible);
}

/// A friend may have freed him, so he tells his story again.
bool isRescued(const NpcRow& npc) {
  return npc.hasType(NPC_TYPE_RESCUE) &&
         Cache::copyCache().getFubenResuceState() == EFubenResuceStatus::fbResuced;
}

void takeOffMap(int npcId) { Cache::mapCache().removeEntity(npcId, {}, MapCache::Leave::fadeOut); }

}  // namespace

// npc_ is declared first, so a throw from findPartner comes before the other members are built.
// Quests, target and question are copies of the moment; onQuestsChanged and updateQuestionsInfo
// renew them.
TaskDialogLayer::TaskDialogLayer(const TaskTalkToNpc& talk)
    : npc_(findPartner(talk.npcId)),
      handle_(talk.handle),
      ownSpeaker_(getNpcNameAndModelID(talk.npcId)),
      quests_(getNPCAllQuest(talk.npcId)),
      target_(getNPCCanExecQuest(talk.npcId)),
      question_(Cache::copyCache().getCurQuestionConfig()) {}

bool& TaskDialogLayer::AUTO_TASK() { return pv::moduleState<State>().autoTask; }

// Building

void TaskDialogLayer::setUp() {
  const pv::Size screen = pv::winSize();
  setName("npc_dialog");
  // Lies below the layout and takes the taps beside it; swallowing keeps them from what is behind
  // the window. The panel above needs its own onTap for the same.
  addChild(PVUI::newWidget({.width = screen.width,
                            .height = screen.height,
                            .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                            .touchEnabled = true,
                            .swallowTouches = true,
                            .onClick = [this] { onTap(); }}));
  ui = Layout::load(ResDefine::NPC_DIALOG_LAYOUT_PATH);
  ui.placeAt({screen.width / 2, GlobalUtil::checkGameWinsize().height / 2});
  addChild(ui.root());
  ui.onTap("dialogPanel", [this] { onTap(); });

  // Needs the layout in its place: the head's position is converted to the root's space, and
  // headOnScreen_ keeps later calls from repeating this while the head stays where it is.
  updateHeadwearPos();
  ui.setText("talkName", ownSpeaker_.name);
  setUpQuestButtons();
  setUpBottomRow();
  models_ = pv::make<SpeakerModels>(ownSpeaker_.modelId);
  ui.setChild("modelNode", models_);
  ui.setChild("headerNode", newHeadTopBar(npc_, [this](HeadTopButton button) { onHeadTopButton(button); }));
  text_ = PVUI::createGradualLabel(
      {.speed = SECONDS_PER_CHARACTER,
       .callback = [this] { isLineComplete_ = true; },
       .richTextParams = {.x = TEXT_MARGIN,
                          .y = TEXT_TOP,
                          .width = screen.width - 2 * TEXT_MARGIN,
                          .style = {.size = 30, .color = {59, 42, 26}, .outline = 0, .verticalSpace = 6}}});
  text_->setName("talkText");
  ui.get("dialogPanel")->addChild(text_);

  // Needs text_ and models_, since a first page with a quest is loaded at once. entered loads
  // page_ again, and for other pages that is the first time.
  openFirstPage();
  startPagingTimer();
}

void TaskDialogLayer::setUpQuestButtons() {
  for (std::size_t number = 1; number <= QUEST_BUTTONS; ++number) {
    const Layout button = ui.in(questButton(number));
    button.onTap([this, number] { selectQuest(number); });
  }
  fillQuestButtons();
}

// Runs again when the quests change; the taps stay, as they carry just a number. With two quests,
// buttons 1 and 2 show quests_[0] and quests_[1], button 3 is hidden, and none is marked until the
// caller does so.
void TaskDialogLayer::fillQuestButtons() {
  for (std::size_t number = 1; number <= QUEST_BUTTONS; ++number) {
    const Layout button = ui.in(questButton(number));
    button.root()->setVisible(number <= quests_.size());
    if (number > quests_.size()) continue;
    const QuestRow& quest = *QuestReader::getQuestInfo(quests_[number - 1].qid);
    button.setText("taskText", LanguageReader::getTaskNameLanguage(quest.name).name);
  }
  markQuest(0);
}

void TaskDialogLayer::setUpBottomRow() {
  ui.onTap("confirmBtn", [this] { confirm(); });
  ui.onTap("cancelBtn", closeAndTellGuide);
  ui.onTap("answerBtn1", [this] { answer(1); });
  ui.onTap("answerBtn2", [this] { answer(2); });
  showBottomRow(false);
}

// The order is the priority: a question, a rescue that is possible now, a quest target, small
// talk. An answer NPC without a current question falls through to the rest.
TalkDialog TaskDialogLayer::firstPageWithoutQuests() const {
  if (npc_.hasType(NPC_TYPE_ANSWER) && question_) return TALK_DIALOG_ANSWER;
  if (npc_.hasType(NPC_TYPE_RESCUE) &&
      Cache::copyCache().getFubenResuceState() == EFubenResuceStatus::fbCanResuce)
    return TALK_DIALOG_RESUCE;
  return target_.qid > 0 ? TALK_DIALOG_QUEST_TARGET : TALK_DIALOG_DEFULT;
}

void TaskDialogLayer::entered() {
  // Cancels touches on the map and the joystick, and stops the player: a walk that began while the dialog
  // opened would end in a talk from afar.
  pv::TouchDispatch::leaveBranch(*MapDefines::Joystick::getInstance());
  if (const auto& king = Cache::mapCache().kingEntityData) king->stopAndReport();
  if (const auto view = map().getView(); view && view->getRealView())
    pv::TouchDispatch::leaveBranch(*view->getRealView());
  loadPage(page_);
  dispatchEvent(GUIDE_TASK_DIALOG_SHOW, {.isShown = true});
  TopTipManager::hide();
  showOwnName(false);
  listen(TASK_TRACE_UPDATE_FINISHED, &TaskDialogLayer::onQuestFinished);
  listen(QUEST_PANEL_UPDATE, &TaskDialogLayer::onQuestsChanged);
}

void TaskDialogLayer::exited() {
  for (const int npcId : std::exchange(addedNpcs_, {})) takeOffMap(npcId);
  text_->endAction();
  map().setHeadwearVisible(handle_, true);
  showOwnName(true);
  map().removeSelectedSign();
}

// Hides the NPC's headwear on each call that finds it on the map, but moves the bar only when the
// head has moved on the screen; headOnScreen_ starts empty, so the first call places it.
void TaskDialogLayer::updateHeadwearPos() {
  if (isPlain(npc_)) return;
  const auto entity = map().getEntityByUniqueKey(handle_);
  if (!entity) return;
  map().setHeadwearVisible(handle_, false);
  const pv::Point head = entity->convertToWorldSpace(entity->getHeadwearPos());
  if (std::exchange(headOnScreen_, head) == head) return;
  ui.get("headerNode")->setPosition(ui.root()->convertToNodeSpace(head));
}

// Pages

void TaskDialogLayer::openFirstPage() {
  // Also makes selectQuest work: coming from onQuestsChanged, page_ may still be the first quest's
  // page of the old list, and selectQuest would return without loading the new one.
  page_ = firstPageWithoutQuests();
  if (!quests_.empty()) selectQuest(1);
}

void TaskDialogLayer::selectQuest(std::size_t number) {
  // Button numbers double as pages, so TALK_DIALOG_QUEST_1 to TALK_DIALOG_QUEST_3 must be 1 to 3;
  // markQuest(page_) relies on this too.
  const auto page = static_cast<TalkDialog>(number);
  if (page_ == page) return;
  markQuest(number);
  loadPage(page);
}

void TaskDialogLayer::markQuest(std::size_t number) {
  for (std::size_t other = 1; other <= QUEST_BUTTONS; ++other) {
    ui.setEnabled(questButton(other), other != number);
    showSelection(ui.in(questButton(other)), other == number);
  }
}

/// The dialog may have been opened before the answer to the last one. A quest that is still offered stays on
/// the screen, and so does what the player has opened himself.
void TaskDialogLayer::onQuestsChanged() {
  const NpcQuest* const quest = questOfPage();
  // Copied, because quest points into quests_, which is replaced next.
  const std::optional<NpcQuest> shown = quest ? std::optional(*quest) : std::nullopt;
  const auto before = std::pair(std::exchange(quests_, getNPCAllQuest(npc_.id)),
                                std::exchange(target_, getNPCCanExecQuest(npc_.id)));
  if (before == std::pair(quests_, target_)) return;
  fillQuestButtons();
  const auto offered = std::span(quests_).first(std::min(quests_.size(), QUEST_BUTTONS));
  const auto same = std::find(offered.begin(), offered.end(), shown);
  if (same != offered.end()) {
    // The talk goes on at its line; only the number changes. If the second of two quests is shown
    // and the first goes, same is at 0, page_ becomes TALK_DIALOG_QUEST_1 and button 1 is marked.
    page_ = static_cast<TalkDialog>(same - offered.begin() + TALK_DIALOG_QUEST_1);
    return markQuest(page_);
  }
  const bool isTargetOver = page_ == TALK_DIALOG_QUEST_TARGET && target_ != before.second;
  // Starts afresh if the shown quest is gone, if the NPC was making small talk, or if the target
  // being talked about has changed. Other pages stay open.
  if (!shown && page_ != TALK_DIALOG_DEFULT && !isTargetOver) return;
  pv::TouchDispatch::ignoreHaste();
  openFirstPage();
  // openFirstPage loads quest pages only; another page has just been set.
  if (!questOfPage()) loadPage(page_);
}

const NpcQuest* TaskDialogLayer::questOfPage() const {
  if (page_ < TALK_DIALOG_QUEST_1 || page_ > TALK_DIALOG_QUEST_3) return nullptr;
  // at() throws if page_ outlives its quest, so code that shortens quests_ must set page_ before
  // this is called again.
  return &quests_.at(page_ - TALK_DIALOG_QUEST_1);
}

DialogList TaskDialogLayer::linesOfPage() const {
  if (const NpcQuest* quest = questOfPage()) return getQuestTalk(quest->qid, quest->state);
  switch (page_) {
    case TALK_DIALOG_QUEST_TARGET:
      return getQuestTargetTalk(target_.qid, npc_.id, target_.target);
    case TALK_DIALOG_RESUCE:
    case TALK_DIALOG_BAISHI:
      return getBaishiTalk(npc_.id);
    case TALK_DIALOG_ASSESS:
      return getAssessTalk(npc_.id);
    case TALK_DIALOG_ANSWER:
      return question_ ? DialogList{{.text = question_->questionDes}} : DialogList{};
    default:
      return isRescued(npc_) ? getBaishiTalk(npc_.id) : getDefaultTalk(npc_.id);
  }
}

void TaskDialogLayer::loadPage(TalkDialog page) {
  page_ = page;
  lines_ = linesOfPage();
  // The old index could lie past the end of the new lines: 4 is out of range on a page of two.
  index_ = 0;
  showLine();
}

void TaskDialogLayer::updateQuestionsInfo() {
  if (page_ != TALK_DIALOG_ANSWER) return;
  question_ = Cache::copyCache().getCurQuestionConfig();
  if (question_) loadPage(page_);
}

void TaskDialogLayer::onQuestFinished(const TaskTraceUpdateFinished& update) {
  if (update.questId) loadPage(page_);
}

// Lines

void TaskDialogLayer::showLine() {
  dispatchEvent(MAP_REP_NPC_TALK, {handle_});
  text_->setString("");
  if (lines_.empty()) {
    // Stops the typing of the page before. A page that ignores taps needs its buttons to be left at all.
    text_->setContent("");
    text_->endAction();
    if (waitsForButton()) showBottomRow(true);
    return;
  }
  // Cleared before the typing starts, so that the callback from setUp has the last word.
  isLineComplete_ = false;
  text_->setContent(lines_[index_].text);
  showSpeaker(lines_[index_]);
  showBottomRow(index_ + 1 == lines_.size());
}

void TaskDialogLayer::showSpeaker(const DialogLine& line) {
  Speaker speaker = ownSpeaker_;
  if (line.isPlayer)
    speaker = {Cache::playerCache().getRoleName(), Cache::playerCache().getModelId()};
  else if (const NpcRow* other = scenesReader::findNpcInfo(line.talkNpc))
    speaker = {other->name, other->modelId};
  ui.setText("talkName", speaker.name);
  if (!models_->showModel(speaker.modelId, line.isPlayer)) return;

  const Side& side = line.isPlayer ? PLAYER_SIDE : NPC_SIDE;
  for (const char* mirrored : {"dialogBg", "modelNode"}) ui.get(mirrored)->setScaleX(side.scaleX);
  for (const char* name : {"namePlate", "talkName"}) ui.get(name)->setPositionX(side.nameX);
  ui.get("modelNode")->setPositionX(side.modelX);
  ui.setVisible("taskBtnNode", !line.isPlayer);
}

// showBottomRow and endPage both ask this and must agree: a page that neither shows buttons nor
// closes would hold the player in the dialog.
bool TaskDialogLayer::waitsForButton() const {
  return questOfPage() || page_ == TALK_DIALOG_RESUCE || page_ == TALK_DIALOG_ANSWER;
}

void TaskDialogLayer::showBottomRow(bool isLastLine) {
  const bool isShown = isLastLine && waitsForButton();
  ui.setVisible("btnNode", isShown);
  ui.setVisible("tapHint", !isShown);
  if (!isShown) return;

  const NpcQuest* quest = questOfPage();
  const bool isQuestion = page_ == TALK_DIALOG_ANSWER;
  const bool isOffer = quest && quest->state == QUEST_STATE_CANACCEPT;
  ui.setMeaning("btnNode", std::tuple(page_, quest ? *quest : NpcQuest{}, question_));
  ui.setVisible("confirmBtn", !isQuestion);
  ui.setVisible("answerBtn1", isQuestion);
  ui.setVisible("answerBtn2", isQuestion);
  ui.setVisible("cancelBtn", isQuestion || isOffer);
  ui.get("cancelBtn")->setPositionX(isQuestion ? CANCEL_BESIDE_ANSWERS : CANCEL_BESIDE_CONFIRM);
  if (!isQuestion) {
    const char* caption = isOffer ? "npc_dialog_jieshou" : quest ? "npc_dialog_tijiao" : "npc_dialog_jiejiu";
    ui.setText("Text_6", Lang::ClientTexts(caption));
  } else if (question_) {
    // With any other flag the answers change places: button 1 shows answers[1]. A button's number
    // therefore does not tell which answer it stands for.
    const bool isInOrder = question_->flag == 1;
    ui.in("answerBtn1").setText("Text", question_->answers[isInOrder ? 0 : 1]);
    ui.in("answerBtn2").setText("Text", question_->answers[isInOrder ? 1 : 0]);
  }
}

// Going on

void TaskDialogLayer::onTap() {
  // Nothing but the text's callback sets isLineComplete_ again, so endAction has to lead to it;
  // otherwise no tap would get past this line.
  if (!isLineComplete_) return text_->endAction();
  advance();
}

void TaskDialogLayer::advance() {
  // A line's NPC changes come when it is left, not when it appears. After the last of three lines
  // index_ is 3; further taps on a waiting page skip this, reach endPage again and change nothing.
  // An empty page goes straight to endPage.
  if (index_ < lines_.size()) addAndRemoveNpcs(lines_[index_++]);
  if (index_ == lines_.size()) return endPage();
  showLine();
  dispatchEvent(GUIDE_TASK_DIALOG_SHOW, {.isShown = true});
  startPagingTimer();
}

void TaskDialogLayer::startPagingTimer() {
  // Each turn sets the timer for the next, and the chain stops at endPage, which advance leaves
  // by. The timer does not wait for the typing: a line has 0.4 seconds, however long it is.
  if (AUTO_TASK()) pagingTimer_ = scheduleOnce(PAGING_SECONDS, [this] { advance(); });
}

void TaskDialogLayer::addAndRemoveNpcs(const DialogLine& line) {
  for (const int npcId : line.removeClient) {
    takeOffMap(npcId);
    // Otherwise exited would take it off a second time, even if something else has put it back by
    // then.
    std::erase(addedNpcs_, npcId);
  }
  MapCache& cache = Cache::mapCache();
  for (const int npcId : line.clientNpc) {
    const NpcRow* npc = scenesReader::findNpcInfo(npcId);
    // An NPC that is there already must stay when the dialog closes.
    if (!npc || cache.getSpecifiedEntitiesWithID(npcId, EEntityType::enNpc)) continue;
    if (cache.addEntity(EntityRecord::from(*npc), EEntityType::enNpc)) addedNpcs_.push_back(npcId);
  }
}

void TaskDialogLayer::endPage() {
  if (waitsForButton()) return;
  if (page_ == TALK_DIALOG_QUEST_TARGET) {
    using enum EQuestTargetType;
    // Talk and apprenticeship targets are reported as a talk, fight targets start a combat, and
    // other types just close. The events go out first, while the window and its target_ surely
    // exist.
    const auto type = getTaskTargetType(target_.qid, target_.target);
    if (type == qtTalk || type == qtMasterShip)
      dispatchEvent(QUEST_TALK_NPC, {target_.qid, npc_.id});
    else if (type == qtFight)
      dispatchEvent(COMBAT_START_COMBAT, {handle_, CombatDef::COMBAT_TYPE::FIGHT_NORMALQUEST});
  }
  closeAndTellGuide();
}
