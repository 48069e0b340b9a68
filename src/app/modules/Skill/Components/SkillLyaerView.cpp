/*
 * Fills the slots of one column and the list of learned skills from the skill cache, and turns
 * taps and drags into requests raised as events. A tab or the sort button rebuilds the list, while
 * a column tab only sends a request, and updataSkillcolumnInfo fills the slots later. A touch on
 * an icon runs through beginDrag, moveDrag and then drop or cancelDrag, with drag_ holding the one
 * drag in progress. Code that replaces icons first cancels a drag that came from them. The tokens
 * slots_ and loads_ refuse new drags while an answer is awaited.
 */
#include "app/modules/Skill/Components/SkillLyaerView.h"

#include <algorithm>
#include <tuple>

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamebase/pvui/public/SkillPracticeView.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Skill/Components/SkillTabs.h"
#include "app/modules/Skill/SkillEvents.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/Button.h"

using namespace Define;
using namespace EventType;
using Cache::skillCache;
using EventDispatcher::dispatchEvent;
using Lang::ClientTexts;

namespace {

constexpr double ICON_SCALE = 0.9, SELECTED_TAB_SCALE = 1.2;
constexpr double DRAG_SLOP = 10;  // a finger that has moved less is still tapping
constexpr int SUB_TABS = 6;
constexpr int PRACTICE_Z = 1, DRAG_Z = 2;
constexpr RowOptions ITEMS{.layout = ResDefine::SKILLITEMLAYER_LAYOUT_PATH_SKILLITEMLAYER,
                           .height = 168,
                           .left = 4,
                           .columns = 4,
                           .width = 160};

// Index 1 gives subAll itself and index 6 the value five above it, so the sub tabs must be
// consecutive in SkillTab and in the order of the buttons.
SkillTab subTab(int index) { return static_cast<SkillTab>(number(SkillTab::subAll) + index - 1); }

std::string levelText(const LearnedSkill& skill) { return "LV." + std::to_string(skill.level); }

pv::Node::Ptr newIcon(const LearnedSkill& skill) {
  const auto icon =
      PVUI::newSprite({.anchorPoint = PVUI::POINT_CENTER, .src = ResDefine::getSkillPath(skill.icon)});
  icon->setName("icon");
  icon->setScale(ICON_SCALE);
  return icon;
}

/// Expires when the server has dealt with what was sent so far, or the line is lost.
std::weak_ptr<void> untilDealtWith() {
  // Once this function has returned, only the callback still owns the token. The weak pointer
  // therefore expires when the engine lets go of the callback, and nobody has to reset it.
  const auto sent = std::make_shared<char>();
  PimNetEngine::whenDealtWith([sent] {});
  return sent;
}

}  // namespace

SkillLyaerView::SkillLyaerView() : Component(ResDefine::SKILLLAYER_LAYOUT_PATH_SKILLLAYER) {}

void SkillLyaerView::setUp() {
  setName("skillWindow");
  ui.onTap("close", [] { closeModule(ModuleType::SKILL); });
  ui.onTap("books", [] { openDimmedView(UIMap::SKILL_STUDY_VIEW); });
  ui.onTap("sort", [this] { switchOrder(); });
  ui.setText("sort", ClientTexts("skill_sort_1"));
  for (int slot = 1; slot <= SKILL_SLOTS; ++slot) slotFrame(slot).setText("caption", SKILL_FENCE_NAME[slot]);
  addTabs();
  updataSkillProper();
  listen(ACTOR_NATURE, &SkillLyaerView::updataSkillProper);
}

void SkillLyaerView::addTabs() {
  // Tabs count from 1 but columns from 0, so a tap on the second tab shows column 1.
  ui.setChild("columnTabs", newSkillTabs({ClientTexts("skill_column_1"), ClientTexts("skill_column_2")}, 160,
                                         [this](int index) { showColumn(index - 1); }));
  using enum ESkillMethodType;
  // The position is cast straight to SkillTab, so the order of these captions must match its
  // values: all, neiGong, qingGong, basic.
  ui.setChild("classTabs", newSkillTabs({ClientTexts("skill_tab_all"), SKILL_CLASS_NAME[smMethodNeiGong],
                                         SKILL_CLASS_NAME[smMethodQingGong], SKILL_CLASS_NAME[smMethodNull]},
                                        116, [this](int index) { showTab(static_cast<SkillTab>(index)); }));
  for (int index = 1; index <= SUB_TABS; ++index)
    ui.onTap("subTab_" + std::to_string(index), [this, index] { showTab(subTab(index)); });
  // This only marks the button; it doesn't build the list.
  selectSubTab(SkillTab::subAll);
}

void SkillLyaerView::selectSubTab(SkillTab tab) {
  for (int index = 1; index <= SUB_TABS; ++index) {
    const auto button = ui.get<pv::Button>("subTab_" + std::to_string(index));
    const bool isSelected = subTab(index) == tab;
    button->setBrightStyle(isSelected ? 1 : 0);
    button->setScale(isSelected ? SELECTED_TAB_SCALE : 1);
  }
}

void SkillLyaerView::updataSkillProper() {
  const PlayerCache& player = Cache::playerCache();
  ui.setText("power", ClientTexts("common_team_quality_text", Cache::heroCache().getTeamFightValue()));
  ui.setText("lilian", player.getLilian());
  ui.setText("coins", GlobalUtil::getCountLen(player.getPlayerCoin()));
}

// The slots

Layout SkillLyaerView::slotFrame(int slot) const { return ui.in("slot_" + std::to_string(slot)); }

// Gives the first slot under the point, or nothing if it lies in a gap or outside the slots.
std::optional<int> SkillLyaerView::slotAt(pv::Point onScreen) const {
  for (int slot = 1; slot <= SKILL_SLOTS; ++slot)
    if (slotFrame(slot).root()->hitTest(onScreen)) return slot;
  return {};
}

void SkillLyaerView::showColumn(int columnId) {
  // A drop sends the current columnId_, so a drag begun in the former column must not live on into
  // the new one.
  if (drag_) cancelDrag();
  columnId_ = columnId;
  dispatchEvent(SKILL_COLUMN_INFO_SKILL, {columnId});
  // The token covers what has been sent so far, so it must be taken after the request. Until it
  // expires the slots still show the former column, and canDrag refuses every drag.
  slots_ = untilDealtWith();
  showEquippedMarks();
}

// Draws from the skill cache, so the cache must hold the new state before this is called.
void SkillLyaerView::updataSkillcolumnInfo(int columnId) {
  if (columnId != columnId_) return;  // another tab has been chosen since
  // A drag from a slot holds an icon that is replaced below. A drag from the list goes on, and
  // keeps its highlights.
  if (drag_ && drag_->slot != 0) cancelDrag();
  if (!drag_) hideHighlights();
  for (int slot = 1; slot <= SKILL_SLOTS; ++slot) {
    const Layout frame = slotFrame(slot);
    const LearnedSkill* skill = skillCache().getSkillDataBySoltId(slot, columnId);
    const pv::Node::Ptr icon = skill ? newIcon(*skill) : nullptr;
    frame.setChild("holder", icon);
    frame.setText("caption", skill ? skill->name : SKILL_FENCE_NAME[slot]);
    frame.setVisible("levelPlate", skill != nullptr);
    if (!skill) continue;
    frame.setText("level", levelText(*skill));
    makeDraggable(icon, skill->uid, slot);
  }
  showEquippedMarks();
}

/// A basic skill lights no slot, although the last one takes it.
void SkillLyaerView::highlightSlotsFor(int uid) {
  const LearnedSkill* skill = skillCache().getSkillDataWithID(uid);
  const bool isBasic = skill && skill->skillClass == ESkillMethodType::smMethodNull;
  // Slots count from 1 here and from 0 in setSkillPosByUid, so slot 1 is checked as 0.
  for (int slot = 1; slot <= SKILL_SLOTS; ++slot)
    slotFrame(slot).setVisible("highlight", !isBasic && SkillCache::setSkillPosByUid(uid, slot - 1));
}

void SkillLyaerView::hideHighlights() {
  for (int slot = 1; slot <= SKILL_SLOTS; ++slot) slotFrame(slot).setVisible("highlight", false);
}

// The list

void SkillLyaerView::showTab(SkillTab tab) {
  tab_ = tab;
  // The row of sub tabs belongs to the tab "all" and is hidden on the other class tabs. A tap on a
  // sub tab leaves it as it is. This needs the class tabs to come before subAll in SkillTab.
  if (tab < SkillTab::subAll) ui.setVisible("subTabs", tab == SkillTab::all);
  // A class tab lies below subAll and is raised to it, which resets the sub tabs to their first; a
  // sub tab stays itself.
  selectSubTab(std::max(tab, SkillTab::subAll));
  setSkillLayerDownView();
}

void SkillLyaerView::switchOrder() {
  order_ = order_ == Order::byGrade ? Order::byLevel : Order::byGrade;
  ui.setText("sort", ClientTexts(order_ == Order::byGrade ? "skill_sort_1" : "skill_sort_2"));
  setSkillLayerDownView();
}

void SkillLyaerView::setSkillLayerDownView() {
  // The icon under the finger is about to be replaced with its row.
  if (drag_ && drag_->slot == 0) cancelDrag();
  std::vector<LearnedSkill> skills = skillCache().getSkillDataSort(tab_);
  std::ranges::sort(skills, {}, [this](const LearnedSkill& skill) {
    // The negative signs put high values first: grade 3 at level 10 gives (-3, -10) and comes
    // before grade 3 at level 5 with (-3, -5). The uid settles ties, so that equal skills keep
    // their places from one rebuild to the next.
    return order_ == Order::byGrade ? std::tuple(-skill.grade, -skill.level, skill.uid)
                                    : std::tuple(-skill.level, -skill.grade, skill.uid);
  });
  // The old entries refer to rows that are being replaced; fillItem adds the new ones.
  items_.clear();
  ui.setRows("list", skills, ITEMS,
             [this](const Layout& row, const LearnedSkill& skill) { fillItem(row, skill); });
  ui.get<pv::ScrollView>("list")->jumpToTop();
  ui.setVisible("nothing", skills.empty());
  PVUI::showFerryBelow(ui, *ui.get<pv::ScrollView>("list"));
  showEquippedMarks();
}

void SkillLyaerView::fillItem(const Layout& row, const LearnedSkill& skill) {
  const pv::Node::Ptr icon = newIcon(skill);
  row.setChild("holder", icon);
  row.setText("name", skill.name);
  row.setText("level", levelText(skill));
  makeDraggable(icon, skill.uid, 0);
  items_.push_back({skill.uid, row});
}

// Looks only at the column on show, so changing the column changes the marks and what can be
// dragged from the list.
bool SkillLyaerView::isEquipped(int uid) const {
  const LearnedSkill* skill = skillCache().getSkillDataWithID(uid);
  return skill && skill->isMountedIn(columnId_);
}

void SkillLyaerView::showEquippedMarks() {
  for (const Item& item : items_) item.row.setVisible("equipped", isEquipped(item.uid));
}

void SkillLyaerView::updataSkillLayer() {
  setSkillLayerDownView();
  updataSkillcolumnInfo(columnId_);
  updataPracticeView();
}

// The practice view

void SkillLyaerView::openPracticeView(int uid) {
  const LearnedSkill* skill = skillCache().getSkillDataWithID(uid);
  // One practice view at a time: a touch on another icon doesn't replace it. Its onClose clears
  // the pointer, so that the next touch can open one again.
  if (practiceView_ || !skill) return;
  practiceView_ =
      SkillPracticeView::create({.skill = *skill, .onClose = [this] { practiceView_ = nullptr; }});
  practiceView_->setPosition(getContentSize().width / 2, getContentSize().height / 2);
  addChild(practiceView_, PRACTICE_Z);
}

void SkillLyaerView::updataPracticeView() {
  if (!practiceView_) return;
  if (const LearnedSkill* skill = skillCache().getSkillDataWithID(practiceView_->getSkillId()))
    practiceView_->updataPracticeView(*skill);
}

// Dragging

/// Until the answer a slot shows what it held before, and a drag would replace skills unseen. Whoever fills
/// one slot after the other from the list needn't wait.
bool SkillLyaerView::canDrag(int uid, int slot) const {
  if (!slots_.expired()) return false;
  // After a drop from the list, another listed skill can be dragged at once, but one in slot 3 has
  // to wait for loads_. A skill that is already in this column can't be dragged from the list.
  return slot == 0 ? !isEquipped(uid) : loads_.expired();
}

void SkillLyaerView::makeDraggable(const pv::Node::Ptr& icon, int uid, int slot) {
  const auto listener = std::make_shared<pv::TouchListener>();
  // The icon holds the listener, so a shared pointer in the callbacks would make the two keep each
  // other alive.
  pv::Node* const node = icon.get();
  const auto isDragged = [this, node] { return drag_ && drag_->icon.get() == node; };
  listener->began = [this, node, uid, slot](pv::Touch& touch) {
    // A second finger is turned away while a drag is in progress.
    if (drag_ || !node->hitTest(touch.point)) return false;
    // The view opens as soon as the finger goes down; moveDrag removes it again if the touch
    // becomes a drag.
    if (slot == 0) openPracticeView(uid);
    if (canDrag(uid, slot)) beginDrag({uid, slot, node->shared_from_this()}, touch.point);
    // The touch is taken even when no drag began; isDragged then keeps its later events from doing
    // anything.
    return true;
  };
  listener->moved = [this, isDragged](pv::Touch& touch) {
    // A finger 9 away from its start is still tapping, at 10 it drags. From then on hasMoved lets
    // the copy follow it even back to the start.
    if (isDragged() && (drag_->hasMoved || pv::Point::distance(touch.start, touch.point) >= DRAG_SLOP))
      moveDrag(touch.point);
  };
  listener->ended = [this, isDragged](pv::Touch& touch) {
    if (isDragged()) drop(touch.point);
  };
  listener->cancelled = [this, isDragged](pv::Touch&) {
    if (isDragged()) cancelDrag();
  };
  icon->setTouchListener(listener);
}

void SkillLyaerView::beginDrag(Drag drag, pv::Point finger) {
  const LearnedSkill* skill = skillCache().getSkillDataWithID(drag.uid);
  if (!skill) return;
  drag.copy = newIcon(*skill);
  drag.copy->setName("dragged");
  drag.copy->setPosition(convertToNodeSpace(finger));
  addChild(drag.copy, DRAG_Z);
  // A skill in a slot lights its possible slots on touch, one from the list only once it moves.
  if (drag.slot != 0) highlightSlotsFor(drag.uid);
  drag_ = std::move(drag);
}

void SkillLyaerView::moveDrag(pv::Point finger) {
  drag_->copy->setPosition(convertToNodeSpace(finger));
  // What follows runs on the first move only.
  if (std::exchange(drag_->hasMoved, true)) return;
  pv::removeNode(practiceView_);
  drag_->icon->setOpacity(0);  // hiding it would cancel the touch
  highlightSlotsFor(drag_->uid);
}

void SkillLyaerView::drop(pv::Point finger) {
  // putIconBack empties drag_, so the values are copied first. It must be empty before
  // dropFromSlot redraws the slots, or the redraw would cancel this drag.
  const Drag drag = *drag_;
  putIconBack();
  // A touch that never became a drag sends nothing.
  const bool isAsked = drag.hasMoved && (drag.slot == 0 ? dropFromList(drag.uid, finger)
                                                        : dropFromSlot(drag.uid, drag.slot, finger));
  if (!isAsked) hideHighlights();
}

bool SkillLyaerView::dropFromList(int uid, pv::Point finger) {
  const std::optional<int> slot = slotAt(finger);
  if (!slot) return false;
  // Missing the slots ends the drag silently, but a slot that doesn't suit the skill gets a
  // message.
  if (!SkillCache::setSkillPosByUid(uid, *slot - 1)) {
    MsgManager::showRollTipsMsg(ClientTexts("skill_module_tips"));
    return false;
  }
  load(uid, *slot);
  loads_ = untilDealtWith();
  return true;
}

bool SkillLyaerView::dropFromSlot(int uid, int slot, pv::Point finger) {
  if (!ui.get("slotPanel")->hitTest(finger)) {
    // Taking a skill out is shown at once: the cache is changed first, and the redraw below finds
    // the slot empty without waiting for the answer.
    skillCache().setColumnIdByUid(uid, 0, 0);
    dispatchEvent(SKILL_UNLOAD_SKILL, {.skillId = uid, .columnId = columnId_, .slotId = slot - 1});
    loads_ = untilDealtWith();
    updataSkillcolumnInfo(columnId_);
    return false;
  }
  const std::optional<int> target = slotAt(finger);
  // A gap between the slots, the skill's own slot and slots above ACTIVE_SKILL_SLOTS change
  // nothing.
  if (!target || target == slot || target > ACTIVE_SKILL_SLOTS) return false;
  load(uid, *target);
  // An occupied target makes it an exchange. Dragging A from slot 2 onto B in slot 4 asks for A in
  // slot 4 and then for B in slot 2. The lookup relies on the cache still showing B in its old
  // place.
  if (const LearnedSkill* other = skillCache().getSkillDataBySoltId(*target, columnId_))
    load(other->uid, slot);
  slots_ = untilDealtWith();
  return true;
}

// Requests count slots from 0, so slot 4 is sent as 3.
void SkillLyaerView::load(int uid, int slot) const {
  dispatchEvent(SKILL_LOADED_SKILL, {.skillId = uid, .columnId = columnId_, .slotId = slot - 1});
}

void SkillLyaerView::cancelDrag() {
  putIconBack();
  hideHighlights();
}

// Needs a drag in progress. The reset comes last, since the icon and its copy are reached through
// drag_.
void SkillLyaerView::putIconBack() {
  drag_->icon->setOpacity(255);
  drag_->copy->removeFromParent();
  drag_.reset();
}
