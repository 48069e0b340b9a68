// The panels of the combat scene: gauge bars, countdown, skill buttons and bullet comments.
#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/public/CoolDown.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Combat/CombatCache.h"
#include "app/modules/Combat/CombatController.h"
#include "app/modules/Combat/CombatModule.h"
#include "app/modules/Combat/CombatProxy.h"
#include "app/modules/Skill/SkillCache.h"
#include "config/Consts.h"
#include "config/Skills.h"
#include "engine/nodes/ProgressTimer.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/TextField.h"

using namespace pv;
using CombatDef::SkillChoice;
using EventDispatcher::dispatchEvent;

namespace {

constexpr Size HEAD_SIZE{54, 54}, ICON_SIZE{85, 85};
constexpr double HEAD_GLIDE_SECONDS = 0.1;  // until the next tick of the gauge
constexpr double COMMENT_SECONDS = 5, COMMENT_HEIGHT = 34;
// Labels are reused and never removed during a fight, so this also bounds how many are created.
constexpr std::size_t MAX_COMMENT_SLOTS = 200;

CombatProxy& proxy() { return *GameProxy::getProxy<CombatProxy>(ModuleType::COMBAT_FIGHT); }

std::string buttonName(int index) { return "Skill_" + std::to_string(index); }

/// 0 for an empty slot.
int skillOfButton(int index) {
  // Button 0 is the common attack and does not depend on what has been learned. The others follow
  // the column that is current at the time of the call, so the same button can give another skill
  // after a change of column.
  if (index == 0) return consts().commonSkillId;
  const SkillCache& skills = Cache::skillCache();
  const LearnedSkill* skill = skills.getSkillDataBySoltId(index, skills.gtCurColumnID());
  return skill ? skill->uid : 0;
}

void tip(const char* key) { MsgManager::showRollTipsMsg(Lang::ClientTexts(key)); }

}  // namespace

void CombatModule::addPanels() {
  const auto add = [this](const char* path, Point anchor, Point place) {
    const Layout panel = Layout::load(path);
    panel.root()->setAnchorPoint(anchor);
    panel.root()->setPosition(place);
    state_.panelLayer->addChild(panel.root());
    return panel;
  };
  const auto [width, height] = winSize();
  // Half of the extra height is cut off at the top, so with a height of 1280 and 100 extra the
  // upper panels hang at 1230.
  const double top = height - GlobalUtil::checkGameWinsize().extra / 2;
  state_.topPanel = add(ResDefine::COMBAT_TOP_PANEL_PATH, PVUI::POINT_CENTER_TOP, {width / 2, top});
  state_.leftBar = add(ResDefine::COMBAT_LEFT_BAR_PATH, PVUI::POINT_LEFT_TOP, {0, top});
  state_.rightBar = add(ResDefine::COMBAT_RIGHT_BAR_PATH, PVUI::POINT_RIGHT_TOP, {width, top});
  state_.chatPanel = add(ResDefine::COMBAT_CHAT_PANEL_PATH, PVUI::POINT_CENTER, {width / 2, height / 2});
  // The height of 0 is provisional: `openChatPanel` sets the real one and therefore has to run
  // after this.
  state_.skillPanel = add(ResDefine::COMBAT_SKILL_PANEL_PATH, {0.5, 0}, {width / 2, 0});
  setUpSkillPanel();
  setUpChatPanel();
}

// Gauges and countdown

void CombatModule::updateHeadSequecene(const std::string& path, bool isFoe, int standIndex, double percent) {
  const Node::Ptr bar = (isFoe ? state_.leftBar : state_.rightBar).get("barNode");
  Head& head = state_.heads[{isFoe, standIndex}];
  // `operator[]` has just made an empty entry for a head seen for the first time, and the missing
  // root tells that its layout is still to be loaded.
  if (!head.icon.root()) {
    head.icon = Layout::load(isFoe ? ResDefine::COMBAT_FOE_HEAD_PATH : ResDefine::COMBAT_MY_HEAD_PATH);
    head.icon.root()->setName((isFoe ? "foeHead_" : "ownHead_") + std::to_string(standIndex));
    bar->addChild(head.icon.root());
  }
  // The picture is set only when the path differs from the last one, as this is called with each
  // tick of the gauge. The size is set after the picture so that it has the last word.
  if (std::exchange(head.path, path) != path) {
    head.icon.in("bg").setPicture("headImg", path);
    head.icon.get("headImg")->setContentSize(HEAD_SIZE);
  }
  Node& icon = *head.icon.root();
  // Also brings back a head that `dieHead` has hidden, since that one keeps its entry and its
  // icon.
  icon.setVisible(true);
  icon.setScale(percent >= 1 ? 1.2 : 1);

  // The two bars fill in opposite directions. On a bar 400 wide, 0.25 puts a foe's head at 100 and
  // an own one at 300.
  const Point place{bar->getContentSize().width * (isFoe ? percent : 1 - percent), icon.getPositionY()};
  const double before = std::exchange(head.percent, percent);
  if (before < 1 && percent >= 1) icon.setLocalZOrder(++state_.fullGauges);  // the others still wait there
  // Only a step forward that stays short of the end glides, such as 0.4 to 0.5. Reaching 1 and
  // falling back from 0.9 to 0 are jumps. A new head starts with a stored 1, so it too appears
  // straight at its place.
  const bool isFilling = before < percent && percent < 1;
  // An unfinished glide would otherwise carry the head on to its former target.
  icon.stopAllActions();
  if (isFilling)
    icon.runAction(Act::moveTo(HEAD_GLIDE_SECONDS, place));
  else
    icon.setPosition(place);
}

void CombatModule::dieHead(bool isFoe, int standPos) {
  if (const auto head = state_.heads.find({isFoe, standPos}); head != state_.heads.end())
    head->second.icon.root()->setVisible(false);
}

void CombatModule::setTurnTime(std::int64_t seconds) {
  const auto show = [this](std::int64_t left) { state_.topPanel.in("timeBg").setText("timeText", left); };
  // The starting number is set directly; the countdown then uses the same function for what is
  // left.
  show(seconds);
  state_.countdown = countDown(seconds, show);
}

// The skill panel

void CombatModule::setUpSkillPanel() {
  const Layout& panel = state_.skillPanel;
  panel.onTap("autoBtn", [this] { toggleAuto(); });
  // The tap only asks. `multiple` and the text change when `setCurMultipe` is called, so until
  // then another tap asks for the same value.
  panel.onTap("timesBg", [this] { proxy().reqChangeAttackMultiple(state_.multiple == 1 ? 2 : 1); });
  panel.onTap("exitBtn",
              [] { GameController::getCtrl<CombatController>(ModuleType::COMBAT_FIGHT)->exitFight(); });
  setUseSkillState(SkillChoice::automatic, 0);
  setCurMultipe(state_.multiple);

  for (int index = 0; index < SKILL_BUTTONS; ++index) {
    panel.onTap(buttonName(index), [this, index] { SkillbtnClick(index); });
    const int skillId = skillOfButton(index);
    // The tap is already registered at this point, so the button of an empty slot can be pressed,
    // but `selectSkillButton` returns 0 for it and nothing is sent.
    if (skillId == 0) continue;
    const Layout button = panel.in(buttonName(index));
    button.setText("skillName", skillReader::getSkillName(skillId));
    button.setPicture("skillIcon", ResDefine::getSkillPath(skillReader::getSkillIconByUid(skillId)));
    button.get("skillIcon")->setContentSize(ICON_SIZE);
  }
}

void CombatModule::toggleAuto() {
  // The first tap locks the mode and sends the request, and more taps do nothing until
  // `setUseSkillState` unlocks it. `isAuto` is left alone here, since it shows what was last
  // confirmed.
  if (std::exchange(state_.canChangeMode, false))
    proxy().reqChangeUseSkillState(state_.isAuto ? SkillChoice::manual : SkillChoice::automatic);
}

void CombatModule::setUseSkillState(SkillChoice state, std::int64_t curSkillId) {
  // The former mode is needed below: the frame is placed only on the change from automatic to
  // manual.
  const bool wasAuto = std::exchange(state_.isAuto, state == SkillChoice::automatic);
  state_.canChangeMode = true;
  state_.skillPanel.setText("autoText",
                            Lang::ClientTexts(state_.isAuto ? "combat_btn_auto" : "combat_btn_shoudong"));
  if (state_.isAuto)
    state_.skillPanel.setVisible("selectImg", false);
  else if (wasAuto)
    changeSkillSelect(curSkillId);  // later answers may be older than the player's choice
}

void CombatModule::setCurMultipe(int mult) {
  state_.multiple = mult;
  state_.skillPanel.setText("timesText", "X" + std::to_string(mult));
}

int CombatModule::selectSkillButton(int index) {
  // A button counts as cooling down while it has an overlay. Automatic mode is checked first, so
  // its tip wins when both apply.
  if (state_.isAuto || state_.coolDowns[static_cast<std::size_t>(index)]) {
    tip(state_.isAuto ? "combat_tips_changeskill" : "combat_tips_skilltimecd");
    return 0;
  }
  const int skillId = skillOfButton(index);
  if (skillId == 0) return 0;
  const Node::Ptr frame = state_.skillPanel.get("selectImg");
  frame->setPosition(state_.skillPanel.get(buttonName(index))->getPosition());
  frame->setVisible(true);
  return skillId;
}

void CombatModule::SkillbtnClick(int index) {
  // The frame has already moved when the request goes out. A 0 means that the button could not be
  // chosen, and then nothing is sent.
  if (const int skillId = selectSkillButton(index)) proxy().reqChangeSkill(skillId);
}

void CombatModule::changeSkillSelect(std::int64_t skillId) {
  for (int index = 1; index < SKILL_BUTTONS; ++index) {
    // The test for 0 is needed because `skillOfButton` also gives 0 for an empty slot, which would
    // count as a match. With 0 or an unknown skill the loop runs out and the common attack is
    // selected. This moves the frame without sending a request.
    if (skillId == 0 || skillOfButton(index) != skillId) continue;
    selectSkillButton(index);
    return;
  }
  selectSkillButton(0);
}

void CombatModule::setSkillTimeCD(double percent, int slotID) {
  if (slotID < 0 || slotID >= SKILL_BUTTONS) return;
  auto& overlay = state_.coolDowns[static_cast<std::size_t>(slotID)];
  // A full recovery has to take the overlay away and not just empty it, because
  // `selectSkillButton` refuses a button for as long as one is there.
  if (percent == 0) return removeNode(overlay);
  // Made with the first shade and kept for the following ones, which only change the percentage.
  if (!overlay) {
    const Node::Ptr button = state_.skillPanel.get(buttonName(slotID));
    const auto [width, height] = button->getContentSize();
    overlay = UIPublic::newCircleCoolDownBar(
        {.x = width / 2, .y = height / 2, .source = ResDefine::COMBAT_SKILL_ITEMBG, .opacity = 0.5});
    overlay->setName("coolDown");
    button->addChild(overlay);
  }
  overlay->setPercentage(percent);
}

// Bullet comments

void CombatModule::setUpChatPanel() {
  const Layout& panel = state_.chatPanel;
  panel.get<CheckBox>("tanmu_toggle")->onChange([this](CheckBox&, bool isOn) {
    // The labels are freed without reporting their keys, so the model's list has to be cleared
    // along with them.
    if (!isOn) {
      clearAllDanMu();
      Cache::combatCache().clearDanMuList();
    }
    dispatchEvent(EventType::COMBAT_CHANGE_DANMU, {isOn});
  });
  panel.onTap("chatBtn", [this] {
    const auto field = state_.chatPanel.get<TextField>("danmuTextField");
    field->setVisible(true);
    field->attach();
  });
  const auto comment = panel.get<TextField>("danmuTextField");
  comment->setPadding(14);
  comment->onEvent([](TextField& field, TextField::Event event) {
    if (event != TextField::Detach) return;
    // The text is read before the field is emptied and hidden for its next use.
    const std::string content = field.getString();
    field.setString("");
    field.setVisible(false);
    dispatchEvent(EventType::CHAT_SEND_MESSAGE,
                  {.cId = Define::EChannelId::ciChannelDanmaku, .content = content});
  });
}

bool CombatModule::showDanMuText(int key, const std::string& text, double dTime) {
  std::vector<CommentSlot>& slots = state_.comments;
  const auto slot =
      static_cast<std::size_t>(std::ranges::find(slots, false, &CommentSlot::isBusy) - slots.begin());
  // When no slot is free, the search yields the size of the list. This check must come before the
  // next one: at 200 busy slots the comment is refused, and below that an equal size means that a
  // label is added.
  if (slot == MAX_COMMENT_SLOTS) return false;
  if (slot == slots.size()) {
    slots.push_back({PVUI::newLabel({.anchorPoint = PVUI::POINT_LEFT_CENTER,
                                     .style = {.font = ResDefine::MINI_CHUHEI_TTF,
                                               .size = 26,
                                               .color = Color{228, 209, 144},
                                               .outline = 4,
                                               .outlineColor = PVUI::COLOR_BLACK}})});
    state_.chatPanel.get("bgPanel")->addChild(slots.back().text);
  }
  const auto isTaken = [&slots](double y) {
    // Busy labels must be at least 34 apart. One at 100 rules out the heights from 68 to 132 in
    // steps of 4.
    return std::ranges::any_of(slots, [y](const CommentSlot& each) {
      return each.isBusy && std::abs(each.text->getPositionY() - y) < COMMENT_HEIGHT;
    });
  };
  double y = 4 * randomBetween(0, 60);
  // The heights are multiples of 4 from 0 to 240. After 20 more draws the last one is taken even
  // if it overlaps, so a full screen can't hold up the loop.
  for (int tries = 0; tries < 20 && isTaken(y); ++tries) y = 4 * randomBetween(0, 60);
  slots[slot].isBusy = true;
  Label& label = *slots[slot].text;
  label.setString(text);
  label.setPosition(winSize().width, y);
  label.setVisible(true);
  // The width is read after the text is set. With the anchor at the left edge, a target of minus
  // the width takes the whole text off the screen; as the time is fixed, long texts move faster.
  // The callback keeps the index and not a reference, because the vector may move its slots when
  // it grows.
  label.runAction(Act::sequence({Act::delay(randomBetween(1, 20) * 0.01 + dTime),
                                 Act::moveTo(COMMENT_SECONDS, {-label.getContentSize().width, y}),
                                 Act::call([this, key, slot] { textMoveEnd(key, slot); })}));
  return true;
}

void CombatModule::freeComment(CommentSlot& slot) {
  slot.isBusy = false;
  // Keeps a flight that was cut short from calling `textMoveEnd` later, when the slot may carry
  // another comment.
  slot.text->stopAllActions();
  slot.text->setVisible(false);
  slot.text->setString("");
}

void CombatModule::textMoveEnd(int key, std::size_t slot) {
  // The slot is freed before the report, so it is available should the model send the next comment
  // in response.
  freeComment(state_.comments[slot]);
  Cache::combatCache().setDanMuEnd(key);
}

void CombatModule::clearAllDanMu() {
  for (CommentSlot& slot : state_.comments) freeComment(slot);
}
