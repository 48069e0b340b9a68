/*
 * Runs the page of the prize wheel: it asks for turns, lets the wheel stop on a won prize and then
 * shows what was won. press() sends the request; the result arrives as an event in onResult(),
 * apart from the answer that ends the request in endRequest(). Both ways lead to givePrizes(). The
 * activity cache links them: `ferrisWheelPrizes` holds won prizes that no page has shown yet, and
 * `ferrisWheelCode` the items whose usual tips are held back. These outlast the page, since a
 * request may end after the player has left it.
 */
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/pvui/basic/CheckBox.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/FerrisWheel/CabinWheel.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/DiamondLine.h"
#include "app/modules/Activity/Kit/ItemModel.h"
#include "app/modules/Activity/Kit/Prizes.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

using ActivityJson::numberOf;
using EventDispatcher::dispatchEvent;
using langReader::getString;
using pv::Json;

namespace {

// After this many presses that asked for a turn, refresh() lets the button ask for the remaining
// turns together.
constexpr int PRESSES_BEFORE_ALL = 3;

struct Prize : CabinPrize {
  std::int64_t max = 0;  // a draw within so many gives the first prize
};

/// The prizes that the player can win: those for the player's career first, then those for everybody.
std::vector<Prize> prizesOf(const Json& rewards) {
  // Two lists keep the order of the rewards within each group. The first entry of the joined list
  // matters: setUp() takes the guarantee and the model from it.
  std::vector<Prize> own, common;
  for (const Json& reward : rewards.list()) {
    const int code = ActivityJson::intOf(Json(numberOf(reward["code"]).value_or(0)));
    const Prize prize{{code, reward["num"].toInteger()}, reward["max"].toInteger()};
    const ItemRow* item = ItemConfig::getInfoByCode(code);
    // An item without a row in the configuration counts as one for everybody. Items for another
    // career are left out.
    if (!item || item->career == 0)
      common.push_back(prize);
    else if (item->career == Cache::playerCache().getCareer())
      own.push_back(prize);
  }
  std::ranges::copy(common, std::back_inserter(own));
  return own;
}

/// A wheel of eight cabins. Players earn its turns by recharging, or by spending.
class FerrisWheelLayer : public ActivityPage {
 public:
  explicit FerrisWheelLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_ferris_wheel.layout") {}

 private:
  // Starts at 1, and refresh() subtracts that 1 when it looks up the caption.
  enum class Press { go = 1, turn, turnAll };

  void setUp() override;
  void shown() override;
  void refresh() override;
  void left() override;
  void addSlogan();
  void holdUsualTips() const;
  void press();
  void endRequest();
  void onResult(const EventType::ActivityWheelResultEvent& result);
  void givePrizes(const std::vector<int>& codes) const;
  // Spending counts only if `consume` is set and `charge` is not. With both or neither, the page
  // is about recharging.
  bool isRecharge() const { return !viewData()["charge"].isNull() || viewData()["consume"].isNull(); }

  std::int64_t guarantee_ = 0;
  std::shared_ptr<CabinWheel> wheel_;
  std::shared_ptr<UIPublic::PictureButton> button_;
  std::shared_ptr<DiamondLine> amount_;
  pv::Node::Ptr sparks_;

  Press press_ = Press::go;
  int pressCount_ = 0;
  // True from the press until the request succeeds or fails. Meanwhile left() keeps the held-back
  // codes.
  bool isRequested_ = false;
};

void FerrisWheelLayer::setUp() {
  const std::vector<Prize> prizes = prizesOf(viewData()["rewards"]);
  addSlogan();
  amount_ = pv::make<DiamondLine>();
  ui.setChild("amount", amount_);
  ui.setChild("time", ActivityComs::newTimePlate({}, activity()));
  if (!prizes.empty()) {
    guarantee_ = prizes.front().max;
    if (const ItemRow* item = ItemConfig::getInfoByCode(prizes.front().code))
      ui.setChild("model", newItemModel(*item));
  }
  // The copy drops `max`, which the wheel has no use for. An empty list gives a wheel without
  // cells, and the guarantee then stays 0.
  wheel_ = pv::make<CabinWheel>(std::vector<CabinPrize>(prizes.begin(), prizes.end()));
  ui.setChild("wheel", wheel_);
  button_ = UIPublic::newButtonType3({.anchorPoint = PVUI::POINT_CENTER, .onClick = [this] { press(); }});
  ui.setChild("button", button_);
  sparks_ = PVUI::newParticleSquare({.node = button_});
  // The choice is kept in the cache, where onResult() reads it, so it outlasts this page.
  const auto setSkip = [](pv::CheckBox&, bool on) { Cache::activityCache().ferrisWheelCheck = on; };
  ui.setChild("skip", PVUI::newCheckBox({.selected = Cache::activityCache().ferrisWheelCheck,
                                         .text = getString(120515),  // skip the animation
                                         .onChange = setSkip}));
  ui.setText("combatTitle", getString(2072006));  // power rising
  ui.setText("combat", viewData()["combat"].toInteger());
  const Json& cost = viewData()[isRecharge() ? "charge" : "consume"];
  // a spin for every %s %s ingots
  ui.setText("rule", getString(120516, getString(isRecharge() ? 120446 : 120445), cost.toInteger(), 1));
}

void FerrisWheelLayer::addSlogan() {
  const auto slogan = PVUI::newHBox(PVUI::centeredRow(0, 0, 0, PVUI::POINT_CENTER));
  const auto add = [&](const char* font, const std::string& text) {
    slogan->addChild(PVUI::newBMFontLabel({.text = text, .style = {.font = UIPublic::artFont(font)}}));
  };
  add("activity_loop_title", getString(120510));  // turn the lantern to win
  slogan->addChild(PVUI::newNode({.width = 10}));
  add("ferris_wheel", activity().description);
  add("activity_loop_title", getString(120512));  // and other treasures
  slogan->forceDoLayout();
  slogan->setScale(1.2);
  ui.setChild("slogan", slogan);
}

void FerrisWheelLayer::shown() {
  holdUsualTips();
  listen(EventType::ACTIVITY_WHEEL_RESULT_EVENT, &FerrisWheelLayer::onResult);
}

/// The tips about new items leave out the prizes, since the page tells of them.
void FerrisWheelLayer::holdUsualTips() const {
  for (const CabinPrize& prize : wheel_->prizes()) Cache::activityCache().ferrisWheelCode.insert(prize.code);
}

void FerrisWheelLayer::left() {
  // With a request under way its prizes may still come, and their usual tips must stay held back.
  // endRequest() then calls this again.
  if (!isRequested_) Cache::activityCache().ferrisWheelCode.clear();
}

void FerrisWheelLayer::refresh() {
  const std::int64_t left = progress()["num"].toInteger();
  // No turns left goes before the count of presses. With 5 turns left, the first three presses
  // take one turn each, and the fourth asks for the 2 that remain if each of those succeeded.
  press_ = left <= 0 ? Press::go : pressCount_ < PRESSES_BEFORE_ALL ? Press::turn : Press::turnAll;
  constexpr int captions[] = {2081515, 2081517, 2081518};
  button_->setText(getString(captions[static_cast<int>(press_) - 1]));
  sparks_->setVisible(left > 0);
  ui.setText("left", getString(120513, left));  // %s spins left
  // a treasure within %s spins
  ui.setText("guarantee", getString(120514, guarantee_, progress()["hadGet"].toInteger(), guarantee_));
  amount_->setText(isRecharge() ? getString(120570, progress()["charge"].toInteger())     // charged: %s
                                : getString(120571, progress()["consume"].toInteger()));  // spent: %s
}

void FerrisWheelLayer::press() {
  if (press_ == Press::go) return openModule(isRecharge() ? ModuleType::RECHARGE : ModuleType::MALL_LIMITBUY);
  // the lantern is still turning
  if (wheel_->isTurning()) return MsgManager::showRollTipsMsg(getString(120517));
  // Set before the event is sent, so that the callbacks find the request open whenever they come.
  isRequested_ = true;
  ++pressCount_;
  Cache::activityCache().ferrisWheelPrizes.clear();  // those that came after their answer were told
  holdUsualTips();                                   // a former page may have ended it with its answer
  // One turn, or as many as the progress shows at the moment of the press.
  const std::int64_t times = press_ == Press::turn ? 1 : progress()["num"].toInteger();
  dispatchEvent(EventType::ACTIVITY_GET_REWARD_RES,
                {{.activeCode = EActiveType::EActiveTypeFerrisWheel,
                  .jsonStr = Json().set("num", times).print(),
                  .onSuccess = lasting([this] { endRequest(); }),
                  .onFailed = lasting([this](int, const std::string&) { endRequest(); })}});
}

void FerrisWheelLayer::endRequest() {
  // Must come before left(), which does nothing while a request is open.
  isRequested_ = false;
  // Shows the prizes that onResult() has not taken over, for example when the page was no longer
  // there to hear the event. The exchange empties the cache, so they are shown once.
  givePrizes(std::exchange(Cache::activityCache().ferrisWheelPrizes, {}));
  // The player left during the request, so the clearing that left() put off is done now.
  if (!isRunning()) left();
}

/// A result that comes during a turn is dropped: the prizes are in the bag anyway.
void FerrisWheelLayer::onResult(const EventType::ActivityWheelResultEvent& result) {
  // This page deals with the result itself. Prizes still in the cache would be shown a second time
  // by endRequest().
  Cache::activityCache().ferrisWheelPrizes.clear();
  if (wheel_->isTurning()) return;
  if (Cache::activityCache().ferrisWheelCheck) return givePrizes(result.prizes);
  // The wheel can stop at one cabin only, so it takes the first prize that it holds; the rest are
  // shown with it after the stop. The callback keeps its own copy of the codes, because the event
  // is gone by then. If no code is on the wheel, nothing turns and nothing is shown.
  for (const int code : result.prizes)
    if (const auto cabin = wheel_->find(code))
      return wheel_->turnTo(*cabin, [this, prizes = result.prizes] { givePrizes(prizes); });
}

/// Shows each kind once, in the order in which they were won.
void FerrisWheelLayer::givePrizes(const std::vector<int>& codes) const {
  for (auto code = codes.begin(); code != codes.end(); ++code) {
    const auto cabin = wheel_->find(*code);
    // Skips codes that are not on the wheel, and those that occur earlier in the list.
    if (!cabin || std::find(codes.begin(), code, *code) != code) continue;
    // Adds up the repeats: codes 5, 7, 5 with 10 pieces in the cabin of item 5 give one tip for 2
    // * 10 = 20 of it, then one for item 7.
    showPrizeTip(*code, std::ranges::count(codes, *code) * wheel_->prize(*cabin).num);
    // The tip appears even if the page has gone, but a flight needs the cell's place on the
    // screen.
    if (isRunning()) flyPrize(*code, wheel_->placeOf(*cabin));
  }
}

ACTIVITY_PAGE(FerrisWheelLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateFerrisWheel});

}  // namespace
