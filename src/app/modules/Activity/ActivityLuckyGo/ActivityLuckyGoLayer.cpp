/*
 * Runs a wheel whose spins are paid with points, and leads to the daily targets when there is no
 * spin. A tap notes the count of draws so far and sends the request; the wheel turns once the
 * progress shows a higher count, whether the answer or refresh() sees it first. The noted count
 * makes sure that one request is shown once. The flag drawActionRunning lives in the activity
 * cache, outlasts the page and blocks a second spin, so each way out of a draw must clear it.
 */
#include <algorithm>

#include "app/common/StringUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/CheckBox.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/DiamondWheel.h"
#include "app/modules/Public/ViewEvents.h"

using ActivityComs::picture;
using Cache::activityCache;
using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

constexpr const char *SPIN = "luckyGo", *GO_TO_TARGETS = "goto";

/// The amounts of "100,1#200,1", by slot.
std::vector<std::int64_t> amountsOf(const pv::Json& text) {
  std::vector<std::int64_t> amounts;
  if (!text.isText()) return amounts;
  // Takes the first number of each part: "100,1#200,1" gives 100 and 200.
  for (const std::string& slot : StringUtil::split(text.toText(), "#"))
    amounts.push_back(pv::Json(ActivityJson::numbersOf(slot, ",").front()).toInteger());
  // Cuts off what the wheel has no slot for. The minimum keeps a shorter list at its length, where
  // a plain resize would pad it with zeros.
  amounts.resize(std::min<std::size_t>(amounts.size(), DiamondWheel::SLOTS));
  return amounts;
}

/// A wheel of bound ingots. A spin costs points from the targets of the day.
class ActivityLuckyGoLayer : public ActivityPage {
 public:
  explicit ActivityLuckyGoLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_lucky_go.layout") {}

 private:
  void setUp() override {
    ui.setChild("title", ActivityComs::newCommonTitle(activity(), {.title = activity().name}));
    amounts_ = amountsOf(viewData()["data"]["rate"].at(0));
    addWheel();
    button_ = ActivityComs::newSpriteBtn(
        {.bgSrc = ResManager::getUIRes(UIType::BUTTON, "btn_rec_sp5"),
         .dataSrc = {{SPIN, picture("text_lottery")}, {GO_TO_TARGETS, picture("goto")}},
         .onClick = [this] { onTap(); }});
    ui.setChild("button", button_);
    ui.setVisible("button", false);           // until the first progress
    ui.setText("usedUp", getString(120347));  // none left today
    ui.setVisible("usedUp", false);
    // skip the animation
    skip_ = PVUI::newCheckBox({.selected = activityCache().luckyGoInfo, .text = getString(120334)});
    ui.setChild("skip", skip_);
  }
  void left() override {
    activityCache().luckyGoInfo = skip_->isSelected();
    // With a request still open, its answer clears the flag. Otherwise no answer will come, and a
    // spin cut short by leaving would block later ones.
    if (!isRequested_) stopWaiting();
  }

  void addWheel() {
    wheel_ = pv::make<DiamondWheel>();
    ui.setChild("wheel", wheel_);
    for (int slot = 1; slot <= DiamondWheel::SLOTS; ++slot)
      wheel_->slot(slot)->addChild(PVUI::newSprite(
          {.x = 24, .y = -2, .src = ResManager::getRes(ResType::PUBLIC, "bind_icon"), .scale = 0.82}));
    int slot = 0;
    // Slots count from 1, so the number is raised before it is used.
    for (const std::int64_t amount : amounts_) wheel_->setAmount(++slot, getString(120282, amount));  // %s
  }

  void refresh() override {
    if (progress().isNull()) return;
    const std::int64_t points = valueOf("condt"), most = valueOf("maxCondt");
    const std::int64_t spins = ActivityCache::getLuckyDiamondSpins(activity(), static_cast<double>(points));
    // Both conditions are needed. With no spins at 60 of 100 points more can still be earned, and
    // the button leads to the targets; at 100 of 100 it gives way to the text.
    const bool isUsedUp = spins == 0 && points >= most;
    button_->setFace(spins > 0 ? SPIN : GO_TO_TARGETS);
    button_->showButtonEffect(/*isHide=*/spins == 0);
    ui.setVisible("button", !isUsedUp);
    ui.setVisible("usedUp", isUsedUp);
    ui.setText("points", getString(120299, points, most));  // activity: %s of %s
    ui.setText("spins", getString(120300, spins));          // %s spins left
    // showWon() comes first, as it may start the spin that this progress reports. The wheel is
    // reset only when it is at rest and the last amount won has a slot.
    if (!showWon() && !wheel_->isSpinning() && slotOf(valueOf("num")) > 0) wheel_->reset();
  }

  void onTap() {
    if (activityCache().drawActionRunning)
      return MsgManager::showRollTipsMsg(getString(120301));  // a spin is under way
    // The face set by refresh() decides what a tap does, so the two must use the same keys.
    if (button_->getCurFaceKey() == PVUI::Key(GO_TO_TARGETS)) return openModule(ModuleType::DAILY_TARGET);
    activityCache().drawActionRunning = true;
    // Noted before the request goes out, since showWon() compares the new progress with it.
    drawsBefore_ = valueOf("drawNum");
    isRequested_ = true;
    dispatchEvent(EventType::ACTIVITY_LUCKY_GO, {.onSuccess = lasting([this] {
                                                   isRequested_ = false;
                                                   // If the progress is not there yet, this does
                                                   // nothing and the next refresh() tells the result.
                                                   // Off stage that wait is given up, so that the flag
                                                   // does not stay set.
                                                   showWon();
                                                   if (!isRunning()) stopWaiting();
                                                 }),
                                                 .onFailed = lasting([this](int, const std::string&) {
                                                   isRequested_ = false;
                                                   stopWaiting();
                                                 })});
  }

  /// Spins once the progress tells what was won. Off stage the wheel stops at once.
  bool showWon() {
    // After a tap at 4 draws, a progress with 4 is still the old one and 5 brings the result.
    // Without a noted count nothing is awaited.
    if (!drawsBefore_ || valueOf("drawNum") <= *drawsBefore_) return false;
    spin(valueOf("num"));
    return true;
  }

  void stopWaiting() {
    drawsBefore_.reset();
    activityCache().drawActionRunning = false;
  }

  /// The last slot with that amount; 0 if there is none.
  int slotOf(std::int64_t amount) const {
    // Searches from the back, and the distance to the reverse end is the slot. In 100, 200, 100
    // the amount 100 is found last in place, which gives 3; a missing amount ends at rend() and
    // gives 0.
    return static_cast<int>(amounts_.rend() - std::ranges::find(amounts_.rbegin(), amounts_.rend(), amount));
  }

  /// Turns the wheel to a slot with the amount, and tells what was won. Without such a slot it only tells.
  void spin(std::int64_t amount) {
    // Cleared before the wheel turns, or a refresh during the spin would start it again.
    drawsBefore_.reset();
    const int slot = slotOf(amount);
    // Shared by the spin and the shortcut, so that the flag is cleared and the amount told in both
    // cases. The pile flies only from a real slot and on stage.
    const auto finish = [this, slot, amount] {
      stopWaiting();
      MsgManager::showGainGodsRollTipsMsg(getString(120302, amount));  // gained %s bound ingots
      if (slot > 0 && isRunning()) wheel_->flyPile(slot);
    };
    if (slot == 0 || skip_->isSelected())
      finish();
    else
      wheel_->spinTo(slot, finish);
  }

  std::int64_t valueOf(const char* key) const { return progress()[key].toInteger(); }

  std::vector<std::int64_t> amounts_;  // by slot
  std::shared_ptr<DiamondWheel> wheel_;
  std::shared_ptr<PVUI::ControlButton> button_;
  std::shared_ptr<PVUI::CheckBox> skip_;
  std::optional<std::int64_t> drawsBefore_;  // the spin that was asked for
  bool isRequested_ = false;                 // until the answer
};

ACTIVITY_PAGE(ActivityLuckyGoLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateLuckyDiamond});

}  // namespace
