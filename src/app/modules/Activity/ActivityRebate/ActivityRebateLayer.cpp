#include <algorithm>
#include <map>

#include "app/common/StringUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/DiamondWheel.h"

using ActivityComs::picture;
using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

constexpr int SLOTS = DiamondWheel::SLOTS;

/// The pairs of "1,100#2,300".
std::vector<std::pair<std::int64_t, std::int64_t>> pairsOf(const pv::Json& text) {
  std::vector<std::pair<std::int64_t, std::int64_t>> pairs;
  for (const std::string& piece : StringUtil::split(text.toText(), "#")) {
    const auto numbers = ActivityJson::numbersOf(piece, ",");
    if (numbers.size() > 1)
      pairs.emplace_back(pv::Json(numbers[0]).toInteger(), pv::Json(numbers[1]).toInteger());
  }
  return pairs;
}

/// The draws that recharges unlock, counted from 1. Each has a wheel of its own.
struct Draws {
  std::map<std::int64_t, std::int64_t> thresholds;  // the recharge that unlocks each draw
  std::vector<std::vector<std::int64_t>> wheels;    // what the slots hold

  explicit Draws(const pv::Json& data) {
    for (const auto& [draw, amount] : pairsOf(data["condt"])) thresholds[draw] = amount;
    for (const pv::Json& wheel : data["rate"].list()) {
      auto& amounts = wheels.emplace_back();
      for (const auto& [amount, chance] : pairsOf(wheel)) amounts.push_back(amount);
      amounts.resize(SLOTS);
    }
  }
  std::int64_t count() const { return thresholds.empty() ? 0 : thresholds.rbegin()->first; }
  std::int64_t unlockedBy(std::int64_t recharged) const {
    std::int64_t unlocked = 0;
    for (const auto& [draw, amount] : thresholds)
      if (recharged >= amount) unlocked = draw;
    return unlocked;
  }
  /// The recharge that unlocks the draw after this one; after the last draw, the recharge that it needed.
  std::int64_t thresholdAfter(std::int64_t draw) const {
    const auto next = thresholds.upper_bound(draw);
    return next != thresholds.end() ? next->second : thresholds.empty() ? 0 : thresholds.rbegin()->second;
  }
  /// The amounts on the wheel of a draw. After the last draw its wheel stays.
  std::vector<std::int64_t> wheelOf(std::int64_t draw) const {
    if (wheels.empty() || draw < 1) return std::vector<std::int64_t>(SLOTS);
    return wheels[std::min(static_cast<std::size_t>(draw), wheels.size()) - 1];
  }
};

/// A wheel of diamonds, for recharges.
class ActivityRebateLayer : public ActivityPage {
 public:
  explicit ActivityRebateLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_rebate.layout") {}

 private:
  void left() override {
    if (!isRequested_) Cache::activityCache().rebateActionRunning = false;
  }
  void setUp() override {
    ui.setChild("title", ActivityComs::newCommonTitle(activity()));
    wheel_ = pv::make<DiamondWheel>();
    ui.setChild("wheel", wheel_);
    addThreshold();
    ui.setChild("draw", UIPublic::newActivityButton(
                            {.textSrc = picture("text_lottery"), .onClick = [this] { requestDraw(); }}));
    ui.setChild("recharge",
                UIPublic::newButtonType3({.anchorPoint = PVUI::POINT_CENTER,
                                          .text = getString(2081506),  // recharge now
                                          .onClick = [] { dispatchEvent(EventType::MALL_RECHARGE); }}));
    ui.setText("usedUp", getString(120353));  // none left
  }

  void addThreshold() {
    thresholdRow_ = PVUI::newHBox(PVUI::centeredRow(4, 0, 0, PVUI::POINT_CENTER));
    threshold_ = PVUI::newBMFontLabel({.style = {.font = UIPublic::artFont("activity_luckywheel_num")}});
    thresholdRow_->addChild(PVUI::newImage({.style = {.src = picture("rebate_text_1")}}));
    thresholdRow_->addChild(threshold_);
    thresholdRow_->addChild(PVUI::newImage({.style = {.src = picture("rebate_text_2")}}));
    ui.setChild("threshold", thresholdRow_);
  }

  void shown() override {
    isHandingOut_ = false;
    wheel_->reset();
    Cache::activityCache().rebateActionRunning = true;  // the page tells by itself what was won
  }

  std::int64_t drawsMade() const { return progress()["drawNum"].toInteger(); }

  void refresh() override {
    const Draws draws(viewData()["data"]);
    const std::int64_t recharged = progress()["condt"].toInteger(), made = drawsMade();
    const std::int64_t unlocked = draws.unlockedBy(recharged), threshold = draws.thresholdAfter(unlocked);
    threshold_->setText(std::to_string(threshold));
    thresholdRow_->setAutoSize(true);
    ui.setText("recharged", getString(120351, recharged, threshold));                   // charged: %s of %s
    ui.setText("left", getString(120352, std::max<std::int64_t>(unlocked - made, 0)));  // draws left: %s
    const bool canDraw = unlocked > made, isUsedUp = !canDraw && made >= draws.count();
    ui.setVisible("draw", canDraw);
    ui.setVisible("usedUp", isUsedUp);
    ui.setVisible("recharge", !canDraw && !isUsedUp);

    showDrawn();
    if (!isHandingOut_) showNextWheel();
  }

  /// Spins once the progress tells what was won. Off stage the wheel stops at once.
  void showDrawn() {
    const std::int64_t made = drawsMade(), won = progress()["num"].toInteger();
    if (!awaitedAfter_ || made <= *awaitedAfter_) return;
    awaitedAfter_.reset();
    if (won > 0) spinTo(won, Draws(viewData()["data"]).wheelOf(made));
  }

  void endRequest() {
    isRequested_ = false;
    if (!isRunning()) left();
  }

  void showNextWheel() {
    const auto wheel = Draws(viewData()["data"]).wheelOf(drawsMade() + 1);
    int slot = 0;
    // %s ingots
    for (const std::int64_t amount : wheel) wheel_->setAmount(++slot, getString(120350, amount));
  }

  void requestDraw() {
    // the wheel is still turning
    if (wheel_->isSpinning()) return MsgManager::showRollTipsMsg(getString(120346));
    awaitedAfter_ = drawsMade();
    isRequested_ = true;
    Cache::activityCache().rebateActionRunning = true;  // a former page may have ended it with its answer
    dispatchEvent(EventType::RABATE_LOTTERY, {.onSuccess = lasting([this] {
                                                showDrawn();
                                                endRequest();
                                              }),
                                              .onFailed = lasting([this](int, const std::string&) {
                                                awaitedAfter_.reset();
                                                endRequest();
                                              })});
  }

  /// Turns the wheel to the first slot with that amount. If there is none, it only tells the amount.
  void spinTo(std::int64_t won, const std::vector<std::int64_t>& wheel) {
    const auto found = std::ranges::find(wheel, won);
    if (found == wheel.end()) return showWon(won);
    const int slot = static_cast<int>(found - wheel.begin()) + 1;
    isHandingOut_ = true;
    wheel_->spinTo(slot, [this, slot, won] {
      showWon(won);
      if (isRunning()) flyPiles(slot);
    });
  }

  // gained %s ingots
  static void showWon(std::int64_t amount) { MsgManager::showGainGodsRollTipsMsg(getString(120354, amount)); }

  /// The next wheel shows when the first pile has arrived.
  void flyPiles(int slot) {
    const auto arrive = owned([this] {
      if (wheel_->isSpinning()) return;  // the next draw was quick
      wheel_->reset();
      isHandingOut_ = false;
      showNextWheel();
    });
    wheel_->flyPile(slot, arrive);
  }

  std::shared_ptr<DiamondWheel> wheel_;
  bool isHandingOut_ = false;  // from the spin until its diamonds have arrived
  std::shared_ptr<PVUI::Box> thresholdRow_;
  std::shared_ptr<PVUI::Label> threshold_;
  std::optional<std::int64_t> awaitedAfter_;  // the draws that had been made when another was asked for
  bool isRequested_ = false;                  // until the answer
};

ACTIVITY_PAGE(ActivityRebateLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateRebateTurntable});

}  // namespace
