/*
 * Plays a round of digits that the player uncovers one tap at a time. A tap sends a request and
 * sets `isWaiting_`; the answer arrives as progress, and refresh sets the newly uncovered column
 * rolling. After a fixed time the column is told its digit, and when it has stopped, onRest frees
 * the button for the next roll or the claim. How far the round has come is not stored here: it is
 * the length of `num` in the progress.
 */
#include <array>

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/ActivityLuckyGo/LuckyGoRollItem.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

using ActivityComs::picture;
using langReader::getString;

using Define::COIN_DIGITS;

namespace {

constexpr std::size_t SLOTS = COIN_DIGITS + 1;  // the last one is the multiplier
constexpr double ROLL_TIME = 2;                 // before a column is told where to stop
constexpr const char *ROLL = "luckyGo", *CLAIM = "get";

constexpr int ROLL_NEXT = 0, CLAIM_PRIZE = 1;

pv::Json requestOf(int type) { return pv::Json().set("type", type); }

/// The player rolls a number digit by digit. With the last one comes a multiplier, and the prize.
class ActivityBonanzaLayer : public ActivityPage {
 public:
  explicit ActivityBonanzaLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_lucky_coin.layout") {}

 private:
  void setUp() override {
    ui.setChild("title", ActivityComs::newCommonTitle(activity(), {.title = activity().name}));
    const auto row = PVUI::newHBox(PVUI::centeredRow(-5, 0, 0, PVUI::POINT_CENTER));
    for (std::size_t slot = 0; slot < SLOTS; ++slot) {
      // Stands between the last digit and the multiplier.
      if (slot == COIN_DIGITS) row->addChild(PVUI::newImage({.style = {.src = picture("x")}}));
      slots_[slot] = createLuckyGoRollItem(
          {.width = 87, .height = 124, .bgSrc = picture("number_bg"), .questionScale = 0.8, .onEnd = [this] {
             onRest();
           }});
      row->addChild(slots_[slot]);
    }
    ui.setChild("slots", row);
    button_ = ActivityComs::newSpriteBtn(
        {.bgSrc = ResManager::getRes(ResType::MANOR, "stw_btn_bk"),
         .dataSrc = {{ROLL, picture("lucky_roll_text")}, {CLAIM, picture("get_reward_text2")}},
         .onClick = [this] { onTap(); }});
    ui.setChild("button", button_);
  }

  void shown() override {
    // Drops a roll that was under way when the page was left. With the flag off, the next refresh
    // shows the known digits at once instead of rolling them.
    isWaiting_ = false;
    for (const auto& slot : slots_) slot->updateByInfo({});
    highlight(SLOTS);
  }

  void refresh() override {
    ui.setVisible("area", !progress().isNull());
    ui.setText("left", getString(120263, rollsLeft()));  // %s shakes left
    bool isRolling = false;
    // Bounded by SLOTS, so that a longer list from the server cannot reach past the columns.
    for (std::size_t slot = 0; slot < std::min(SLOTS, revealed()); ++slot) {
      const int digit = ActivityJson::intOf(progress()["num"].at(slot));
      // Only a column that is still covered rolls, and only after a tap. With two digits open and
      // a third arriving, slots 0 and 1 stay and slot 2 rolls; when the last digit brings the
      // multiplier, both roll.
      if (isWaiting_ && slots_[slot]->isQuestion()) roll(slot, digit);
      // A moving column is left alone, or a refresh in between would cut its roll short.
      if (slots_[slot]->isAction())
        isRolling = true;
      else
        slots_[slot]->updateByInfo({.num = digit});
    }
    // The next round covers the digits of the last one.
    for (std::size_t slot = revealed(); slot < SLOTS; ++slot) slots_[slot]->updateByInfo({});
    // While a column moves, its `onEnd` makes this call instead.
    if (!isRolling) onRest();
  }

  void roll(std::size_t slot, int digit) {
    highlight(SLOTS);
    slots_[slot]->updateByInfo({.action = true});
    scheduleOnce(ROLL_TIME, [this, slot, digit] {
      // In the meantime shown() may have covered the column again; then there is nothing left to
      // stop.
      if (slots_[slot]->isAction()) slots_[slot]->updateByInfo({.actionTo = digit});
    });
  }

  void onRest() {
    isWaiting_ = false;
    const bool isClaimed = progress()["hGRed"] == pv::Json(1), isComplete = revealed() >= SLOTS;
    // The face is more than a picture: onTap reads it to tell a claim from a roll.
    button_->setFace(isComplete ? CLAIM : ROLL);
    button_->setEnabled(!isClaimed);
    button_->showButtonEffect(/*isHide=*/isClaimed || !isComplete);
    highlight(isClaimed ? SLOTS : nextSlot());
  }

  void onTap() {
    // Has to come before the check of nextSlot, which is SLOTS for a complete round and would turn
    // the claim into the message that no roll is available.
    if (button_->getCurFaceKey() == PVUI::Key(CLAIM)) return claim(requestOf(CLAIM_PRIZE));
    if (isWaiting_) return;
    if (nextSlot() == SLOTS) return MsgManager::showRollTipsMsg(getString(120266));  // no roll available
    // Set before the request goes out, so that further taps are ignored until onRest. A failed
    // request starts no roll, so its handler clears the flag itself.
    isWaiting_ = true;
    EventDispatcher::dispatchEvent(
        EventType::ACTIVITY_GET_REWARD_RES,
        {{.activeCode = activity().code,
          .jsonStr = requestOf(ROLL_NEXT).print(),
          .onFailed = owned([this](int, const std::string&) { isWaiting_ = false; })}});
  }

  std::size_t revealed() const { return progress()["num"].list().size(); }
  // Rolls earned less those used: with `condt` 5 and three slots open, 2 are left. It does not
  // fall below 0, and a `condt` that is no number counts as 0.
  std::int64_t rollsLeft() const {
    const double earned = ActivityJson::numberOf(progress()["condt"]).value_or(0);
    return pv::Json(std::max(0.0, earned - static_cast<double>(revealed()))).toInteger();
  }
  /// `SLOTS` if there is none: the multiplier comes with the last digit.
  std::size_t nextSlot() const { return rollsLeft() > 0 && revealed() < COIN_DIGITS ? revealed() : SLOTS; }

  /// Frames the slot that is rolled next; with `SLOTS` none.
  void highlight(std::size_t next) {
    // A frame is made when its slot is first the next one, and from then on only shown or hidden.
    // The multiplier has none, since it is not rolled by itself.
    for (std::size_t slot = 0; slot < COIN_DIGITS; ++slot) {
      if (slot == next && !marks_[slot]) marks_[slot] = PVUI::newParticleSquare({.node = slots_[slot]});
      if (marks_[slot]) marks_[slot]->setVisible(slot == next);
    }
  }

  std::array<std::shared_ptr<LuckyGoRollItem>, SLOTS> slots_;
  std::array<Ptr, COIN_DIGITS> marks_;
  std::shared_ptr<PVUI::ControlButton> button_;
  bool isWaiting_ = false;  // a roll was asked for and has not come to rest
};

ACTIVITY_PAGE(ActivityBonanzaLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateLuckyCoin});

}  // namespace
