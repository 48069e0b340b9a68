/*
 * Shows a meditation session on a strip: its time, the experience gained, the partner and a line
 * about VIP. setUp() builds the nodes and the listeners, entered() starts the count and the clock
 * from zero, and events then drive switchState() and addExperience(). The text for the tracker's
 * tab goes through shared module state: switchState() writes it, and a tab made by
 * createTabBarDisplay() reads it once a second, so neither needs a pointer to the other.
 */
#include "app/modules/MainUI/Components/MeditatePanel.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/globalvar/AgentConfig.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Meditate/MeditateUtil.h"
#include "app/modules/Player/Cache/KingEntity.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "config/Consts.h"
#include "engine/core/Runtime.h"

using namespace pv;
using Define::VIP_ZAZEN_BONUS;
using langReader::getString;
using ResManager::getRes;

namespace {

constexpr double LEFT = 74, RIGHT = 236;
constexpr double TOP_LINE = 57, MIDDLE_LINE = 36, BOTTOM_LINE = 16;
constexpr int ALONE_TEXT = 116218, PAIRED_TEXT = 116219;  // meditating; meditating together

/// The tab shows what the last panel has shown.
struct TabCaption {
  // Holds until a panel's switchState() stores another text.
  int textId = ALONE_TEXT;
};

}  // namespace

void MeditatePanel::setUp() {
  setName("meditatePanel");
  addStrip();
  addEmblem();
  addChild(
      PVUI::newSprite({.x = LEFT + 11, .y = TOP_LINE, .src = getRes(ResType::MEDITATE, "meditate_exp")}));
  experience_ =
      PVUI::newBMFontLabel({.x = LEFT + 26,
                            .y = TOP_LINE,
                            .anchorPoint = PVUI::POINT_LEFT_CENTER,
                            .text = "0",
                            .style = {.font = ResManager::getResSub(ResType::FONT, FontType::FNT, "exp")}});
  experience_->setName("experience");
  experience_->setScale(0.7);
  addChild(experience_);

  pairButton_ = PVUI::newButton(
      {.x = SIZE.width - 60,
       .y = SIZE.height / 2,
       .width = 103,
       .height = 57,
       .anchorPoint = PVUI::POINT_CENTER,
       .text = getString(116201),  // pair up
       .onClick = [] { EventDispatcher::dispatchEvent(EventType::MEDITATE_OPEN_INVITE_EVENT); }});
  addChild(pairButton_);

  const auto caption = createLabel({}, getString(116209), {.color = PVUI::COLOR_YELLOW_FFF6BD});  // time:
  // Starts where the caption ends, so that a translation of any width fits. Both hang on
  // timeLine_, which lets switchState() move them as one.
  time_ = createLabel({caption->getContentSize().width, 0}, "");
  addChild(timeLine_ = PVUI::newNode());
  timeLine_->addChild(caption);
  timeLine_->addChild(time_);

  addChild(stateLines_ = PVUI::newNode());
  // Comes after the nodes are built, because it uses pairButton_, timeLine_ and stateLines_.
  switchState({});
  addListeners();
}

void MeditatePanel::addEmblem() {
  constexpr double x = 37, y = 42;
  addChild(
      PVUI::newSprite({.x = x, .y = y, .src = getRes(ResType::MEDITATE, "meditate_back"), .scale = 0.8}));
  addChild(PVUI::newSprite({.x = x, .y = y, .src = getRes(ResType::MEDITATE, "meditate_book")}));
  addChild(PVUI::newSprite({.x = x, .y = 15, .src = getRes(ResType::MEDITATE, "meditate_name")}));
}

void MeditatePanel::addListeners() {
  using Update = EventType::MeditatePanelUpdateEvent;
  OnStage::listen(*this, EventType::MEDITATE_PANEL_UPDATE_EVENT, [this](const Update& update) {
    if (update.reason == Update::EExpAddUpdate) addExperience(update.exp);
    if (update.reason == Update::EStateUpdate) switchState(update.state);
  });
  // Of the player's gains in experience, just those with the zazen code belong to the session;
  // gains from elsewhere leave the total alone.
  OnStage::listen(*this, EventType::PLAYER_EXP_ADD_UPDATED,
                  [this](const EventType::PlayerExpAddUpdated& event) {
                    if (event.codeName == "EUpdateCodeZazen") addExperience(event.gain);
                  });
  // Reports the session's sum, and stays silent if nothing was earned.
  OnStage::listen(*this, EventType::MEDITATE_END_EXP_TIP_EVENT, [this] {
    if (total_ != 0)
      MsgManager::showGainGodsRollTipsMsg(getString(116225, total_));  // it has earned %s experience
  });
}

// Coming on stage begins a new session, so the total, both texts and the clock are reset together.
// Otherwise the labels would show the last session until the next update.
void MeditatePanel::entered() {
  total_ = 0;
  experience_->setText(0);
  time_->setText(MeditateUtil::secondsConvert(0));
  // The elapsed time is in milliseconds; the integer division drops the rest, so 61500 shows as 61
  // seconds.
  clock_ = countDown({.onTick = [this](std::int64_t elapsed) {
    time_->setText(MeditateUtil::secondsConvert(elapsed / 1000));
  }});
}

void MeditatePanel::switchState(const MeditateState& data) {
  using enum MeditateConfig::EMeditateState;
  // One state value carries two facts: EVipUnion sets both flags, ENoVipUnion just the first, and
  // EVipNoUnion just the second.
  const bool isPaired = data.meditateState == ENoVipUnion || data.meditateState == EVipUnion;
  const bool isVip = data.meditateState == EVipNoUnion || data.meditateState == EVipUnion;
  moduleState<TabCaption>().textId = isPaired ? PAIRED_TEXT : ALONE_TEXT;
  pairButton_->setVisible(!isPaired);
  // In a pair the partner's name takes the left of the middle line, so the time moves to the right
  // of the top line.
  timeLine_->setPosition(isPaired ? Point{RIGHT, TOP_LINE} : Point{LEFT, MIDDLE_LINE});

  // The lines are built anew for each state; without this the old ones would lie under the new.
  stateLines_->removeAllChildren();
  if (isPaired) {
    const int bonus = ConstConfig::getConstValueByName("DoubleZazenBonus");
    stateLines_->addChild(
        createRichText({LEFT, MIDDLE_LINE}, getString(116213, literal(data.name))));  // partner: %s
    stateLines_->addChild(createLabel({RIGHT, MIDDLE_LINE}, getString(116212, bonus, "%"),
                                      {.color = PVUI::COLOR_GREEN_A4}));  // pair bonus
  }
  // While this setting is on, the VIP line is left out. A line that must show regardless has to be
  // added above this return.
  if (agentConfig().isInStoreReview()) return;
  // A missing vipAdd reads as 0 for a VIP, but as VIP_ZAZEN_BONUS for others, who are told what
  // they would gain.
  const std::string vipLine =
      isVip ? getString(116211, data.vipLevel, data.vipAdd.value_or(0), "%")            // VIP bonus
            : getString(116210, data.vipLevel, data.vipAdd.value_or(VIP_ZAZEN_BONUS));  // VIP would add
  stateLines_->addChild(createRichText({LEFT, BOTTOM_LINE}, vipLine));
}

void MeditatePanel::addExperience(std::int64_t gain) {
  // Without this, an update of 0 would play an effect over the king.
  if (gain == 0) return;
  total_ += gain;
  experience_->setText(total_);
  // There may be no king entity; the total and its label are already up to date by then.
  if (const auto king = Cache::playerCache().getKingEntity())
    king->playKingAttrChangeEffect(getString(116217), gain, /*isPercent=*/false);  // experience
}

Node::Ptr MeditatePanel::createTabBarDisplay(double width, double height) {
  const auto face = PVUI::newScale9Sprite(
      {.width = width,
       .height = height,
       .style = {.src = getRes(ResType::TASK_TRACE, "meditate_tab"), .scale9Rect = {5, 5, 5, 6}}});
  const auto caption = createLabel({width / 2 - 38, height / 2}, getString(ALONE_TEXT),
                                   {.size = PVUI::FONT_SIZE_NORMAL, .color = PVUI::htmlColor2Rgb("#ffde00")});
  face->addChild(caption);
  caption->schedule(
      [&label = *caption, width, ticks = std::size_t{0}]() mutable {
        // The text is fetched at each tick, so the tab follows a change of state within a second.
        // The remainder runs 1, 2, 0, which gives one dot, two dots, none.
        label.setText(getString(moduleState<TabCaption>().textId) + std::string(++ticks % 3, '.'));
        // A longer text is set further left to stay near the middle: in a tab 200 wide, x is 62
        // for a label narrower than 90, and 40 for a wider one.
        label.setPositionX(width / 2 - (label.getContentSize().width < 90 ? 38 : 60));
      },
      1);
  return face;
}
