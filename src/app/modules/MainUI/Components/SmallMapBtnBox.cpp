/*
 * Builds the row of feature buttons beside the small map and decides which prompts they carry.
 * `updateIcon` and `showIconByType` fill `buttons_`, and `placeButtons` then packs the row. Reward
 * events lead through `checkSoon` to a check that sums up several queries into one `Warning`,
 * which `setPrompt` raises or removes. The box itself slides with the screen mode, while the inner
 * row slides on `showNode` and `hideNode`, so the two movements are independent.
 */
#include "app/modules/MainUI/Components/SmallMapBtnBox.h"

#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/public/FunctionIcon.h"
#include "app/gamebase/queries/EntranceQueries.h"
#include "app/gamebase/queries/ExpeditionQueries.h"
#include "app/gamebase/queries/SlotQueries.h"
#include "app/gamedefine/client/FunctionIconType.h"
#include "app/modules/MainUI/DailyTargetEvents.h"
#include "app/modules/MainUI/SlotArea.h"
#include "app/modules/MainUI/ToolTipToggle.h"
#include "app/modules/MainUI/Unlocks.h"
#include "app/modules/Public/PublicEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;
using namespace Unlocks;
using EventDispatcher::dispatchEvent;

namespace {

using Warning = SlotQueries::Warning;

constexpr Size BUTTON{64, 70};
constexpr double SLIDE = 100;

struct Entry {
  ModuleType moduleType;
  const char* icon;
  const char* guideName;
  std::optional<ToolTipType> menu = {};  // absent: a tap opens the module
};

// `placeButtons` walks this table, so its order is the order on the screen, starting at the right
// edge.
constexpr Entry BUTTONS[] = {{ModuleType::WELFARE_ENTRANCE, FunctionIconType::WELFARE, "levelRwrd",
                              ToolTipType::ToolTipWelfareEntrance},
                             {ModuleType::DAILY_TARGET, FunctionIconType::DAILY, "daily"},
                             {ModuleType::MULTI_PLAY, FunctionIconType::ACTIVITY_MULTIPLAY, "mirror1v1",
                              ToolTipType::ToolTipMultiPlay},
                             {ModuleType::WAR, FunctionIconType::WAR, "war"}};

/// The row of buttons. It ignores the screen mode, and slides only when it is told to.
class Row : public MultiModeContainer {
  void setUp() override {}
  void onEnterMode(MainUIModes) override {}
};

// One of three ways is enough: being past the level, having finished the quest, or having the
// level itself. In the last case a feature with `needGuide` 1 stays locked until its guide is
// completed.
bool isUnlocked(const Entry& button) {
  const GuideItem feature = find(button.guideName);
  return isPastLevel(feature) || hasFinishedQuest(feature) ||
         (hasLevel(feature) && (feature.needGuide != 1 || hasCompletedGuide(feature)));
}

PVUI::Callback<PVUI::ControlButton&> tapOf(const Entry& button) {
  if (button.menu)
    return [menu = ToolTipToggle("welfareEntrance", *button.menu, {60, -5})](Node& tapped) {
      menu.toggle(tapped);
    };
  return [moduleType = button.moduleType] {
    openModule(moduleType);
    // The event comes back to the listener in `addListeners`, which removes the prompt from the
    // button just tapped.
    if (moduleType == ModuleType::DAILY_TARGET)
      dispatchEvent(EventType::DAILY_TARGET_MAIN_UI_EFFECT, {.shown = false});
  };
}

std::shared_ptr<PVUI::ControlButton> newButton(const Entry& button) {
  // `tipKey` has to be the same module name that `setPrompt` sends as the prompt type, since that
  // is what ties a prompt to its button.
  const auto node = UIPublic::newFunctionIconBtn(
      {.width = BUTTON.width,
       .height = BUTTON.height,
       .anchorPoint = PVUI::POINT_CENTER,
       .onClick = tapOf(button)},
      {.icon = button.icon, .tipKey = std::string(moduleName(button.moduleType))});
  node->setName(button.icon);
  return node;
}

// One fixed key is used for adding and removing, so a removal matches whichever prompt was raised
// before, dot or circle.
void setPrompt(ModuleType button, Warning warning) {
  const std::string type(moduleName(button));
  if (!warning.shown) return dispatchEvent(EventType::PUBLIC_REMOVE_PROMPT, {type, "temp"});
  dispatchEvent(
      EventType::PUBLIC_ADD_PROMPT,
      {.promptType = type, .promptKey = "temp", .isDot = !warning.isCircle, .isCircle = warning.isCircle});
}

// A source that is not shown adds nothing, even if it is marked as a circle. A shown dot together
// with a hidden circle gives a dot; one shown circle is enough to make the sum a circle.
Warning anyOf(std::initializer_list<Warning> sources) {
  Warning sum;
  for (const auto& [shown, isCircle] : sources) {
    sum.shown |= shown;
    sum.isCircle |= shown && isCircle;
  }
  return sum;
}

// The login gift and the offline time count only once the player has the level for them, so a
// reward that cannot be reached yet raises no prompt.
Warning welfareWarning() {
  const auto& entrances = featureQueries<EntranceQueries>();
  return anyOf({{.shown = entrances.isAnyWelfareRewardCanGet()},
                {.shown = featureQueries<SlotQueries>().anyRechargeBackRewardCanGet(), .isCircle = true},
                {.shown = hasLevel(find("loginGift")) && entrances.isActivityTypeCanGet("activity_seven"),
                 .isCircle = true},
                {.shown = hasLevel(find("offlineHook")) && entrances.isCanAddTime()},
                {.shown = entrances.isAnyInvestmentRewardCanGet()}});
}

Warning multiPlayWarning() {
  const auto& entrances = featureQueries<EntranceQueries>();
  return anyOf(
      {{.shown = entrances.getIsCanGainReaward() || featureQueries<ExpeditionQueries>().getCanOperation(),
        .isCircle = featureQueries<SlotQueries>().getIsCanGainReawardEx()},
       {.shown = entrances.isShowPromptByAll()},
       {.shown = entrances.hasFreeCall(), .isCircle = true}});
}

void updateDailyTarget() {
  setPrompt(ModuleType::DAILY_TARGET, featureQueries<SlotQueries>().isWarningMainUI());
}

}  // namespace

void SmallMapBtnBox::setUp() {
  setName("smallMapBtnBox");
  home_ = {winSize().width - 110, SlotArea::top() - 56};
  setPosition(home_);
  // The row is a node of its own, so hiding it survives a change of mode: `onEnterMode` moves only
  // the box around it.
  addChild(row_ = make<Row>());
  updateIcon();
  addListeners();
}

void SmallMapBtnBox::addListeners() {
  OnStage::follow(*this, EventType::DAILY_TARGET_UPDATE, updateDailyTarget);
  OnStage::listen(*this, EventType::DAILY_TARGET_RED_DOT, updateDailyTarget);
  OnStage::listen(*this, EventType::DAILY_TARGET_MAIN_UI_EFFECT,
                  [this](const EventType::DailyTargetMainUiEffect& event) {
                    if (buttons_.contains(ModuleType::DAILY_TARGET))
                      setPrompt(ModuleType::DAILY_TARGET, {.shown = event.shown, .isCircle = true});
                  });
  OnStage::listen(*this, EventType::WELFARE_IS_REWARD_CAN_GET_EX,
                  [this] { checkSoon(ModuleType::WELFARE_ENTRANCE); });
  OnStage::listen(*this, EventType::MULTI_PLAY_IS_REWARD_CAN_GET_EX,
                  [this] { checkSoon(ModuleType::MULTI_PLAY); });
}

void SmallMapBtnBox::onEnterMode(MainUIModes mode) {
  using enum MainUIModes;
  // In these modes the box slides up by `SLIDE` and is hidden at the end; in the others it returns
  // to `home_`, which `setUp` must have set.
  if (mode == FUNCTION || mode == FIGHT_COPY || mode == BOSS_FIGHT)
    moveTo({home_.x, home_.y + SLIDE}, {.hideOnFinish = true});
  else
    moveTo(home_);
}

void SmallMapBtnBox::updateIcon() {
  // Buttons that exist are skipped, so repeated calls add only what is new. A button is not taken
  // away again here.
  for (const Entry& button : BUTTONS)
    if (!buttons_.contains(button.moduleType) && isUnlocked(button))
      row_->addChild(buttons_[button.moduleType] = newButton(button));
  placeButtons();
}

void SmallMapBtnBox::showIconByType(ModuleType moduleType) {
  // A type that is not in `BUTTONS` adds nothing, and a button that already exists does not fade
  // in again.
  const auto button = std::ranges::find(BUTTONS, moduleType, &Entry::moduleType);
  if (button != std::end(BUTTONS) && !buttons_.contains(moduleType)) {
    row_->addChild(buttons_[moduleType] = newButton(*button));
    const Ptr face = buttons_[moduleType]->getCurFaceNode();
    face->setOpacity(0);
    face->runAction(Act::fadeIn(1));
  }
  placeButtons();
}

Node::Ptr SmallMapBtnBox::getBtnByType(ModuleType moduleType) const {
  const auto button = buttons_.find(moduleType);
  return button == buttons_.end() ? nullptr : button->second;
}

void SmallMapBtnBox::placeButtons() {
  // Positions are the centres of the buttons, hence the start at half a width: -32, then -96, -160
  // and -224. A missing or hidden button takes no place, so the next one moves up to the right.
  double x = -BUTTON.width / 2;
  for (const Entry& button : BUTTONS) {
    const Ptr node = getBtnByType(button.moduleType);
    if (!node || !node->isVisible()) continue;
    node->setPositionX(x);
    x -= BUTTON.width;
  }
}

void SmallMapBtnBox::showNode() { row_->moveTo({0, 0}); }

void SmallMapBtnBox::hideNode() { row_->moveTo({0, BUTTON.height + SLIDE}, {.hideOnFinish = true}); }

// Meant for welfare and multi-play only: any type other than `MULTI_PLAY` is judged by
// `welfareWarning`.
void SmallMapBtnBox::checkSoon(ModuleType button) {
  // A request during the wait can be dropped, because the queries are read when the timer fires
  // and so include whatever changed meanwhile.
  if (checks_[button].isRunning()) return;
  checks_[button] = scheduleOnce(0.5, [this, button] {
    // Asked when the timer fires, so a button that was added during the wait still gets its
    // prompt.
    if (buttons_.contains(button))
      setPrompt(button, button == ModuleType::MULTI_PLAY ? multiPlayWarning() : welfareWarning());
  });
}
