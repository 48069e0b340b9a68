/*
 * Adds a shop to a prize wheel page, where the points from the turns are spent. setUp and shown
 * run the base class first and then add the shop rows and a listener for the pool. A purchase
 * starts in exchange, which checks the points and either claims one piece directly or lets
 * askAmount ask for a number; both ways end in claimGoods. The points are read from the progress
 * each time and are not changed here when something is bought.
 */
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/pvui/public/LiveLabels.h"
#include "app/gamedefine/client/AlertType.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityLuckyStar/PrizeWheelPage.h"
#include "app/modules/Activity/Kit/ExchangeWindow.h"
#include "app/modules/Player/PlayerEvents.h"
#include "schema/remote/command.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

constexpr std::int64_t MOST_AT_ONCE = 99;
constexpr int PICK_AMOUNT = 2;  // the "exchange_type" of goods for which the player chooses how many

/// Each turn of this wheel also gives points, for which a shop beside it sells items.
class ActivityGoldWashingLayer : public PrizeWheelPage {
 public:
  explicit ActivityGoldWashingLayer(ActivityPtr activity)
      : PrizeWheelPage(std::move(activity), "0_UIEdit/activity_gold_washing.layout",
                       {.once = {AlertType::ACTIVITY_GOLD_WASHING, 120343},
                        .ten = {AlertType::ACTIVITY_GOLD_WASHINGEX, 120341}}) {}

 private:
  void setUp() override {
    PrizeWheelPage::setUp();
    // Counts the rows in the order of "credit_reward". The number goes to the server as the
    // identity of the goods, so it has to advance once for each entry: the third row sends 2.
    int index = 0;
    ui.setRows("shop", viewData()["credit_reward"].list(),
               {.layout = "0_UIEdit/activity_gold_washing_row.layout", .height = 68},
               [&](const Layout& row, const pv::Json& goods) {
                 row.setChild(
                     "item",
                     newItemCell({.item = {ActivityJson::intOf(goods["code"]), goods["num"].toInteger()}}));
                 row.setText("cost", goods["cost"].toInteger());
                 row.setText("exchange", getString(120602));  // exchange
                 // The goods and the index are copied for the tap. A reference to the index would
                 // outlive setUp, and all rows would share one counter.
                 row.onTap("exchange", [this, goods, index] { exchange(goods, index); });
                 ++index;
               });
  }
  void shown() override {
    PrizeWheelPage::shown();
    listen(Proto::Command::EGateCommand::ECmdGateGetGoldWashDiamond, &ActivityGoldWashingLayer::onNews);
    // Called once by hand, so that the page doesn't have to wait for the first message.
    onNews();
  }
  void showResults() override {
    // The pool comes from the cache and not from this activity's progress, so it needs the
    // listener set up in shown.
    ui.setText("pool", Cache::activityCache().goldWashDiamond);
    ui.setText("credit", points());
  }
  std::int64_t points() const { return progress()["credit"].toInteger(); }

  void requestDraw(int times) override {
    dispatchEvent(EventType::GOLDWASH_LOTTERY_AWARD, {{.times = times,
                                                       .onSuccess = lasting([this](const auto& answer) {
                                                         // The answer only tells what was drawn. The event
                                                         // after it names this activity's code, as the new
                                                         // points have to come in with the progress.
                                                         showDrawn(answer.indexSeq);
                                                         dispatchEvent(EventType::ACTIVITY_MSG_RES,
                                                                       {.activeCode = activity().code});
                                                       }),
                                                       .onFailed = onRefused()}});
  }

  void exchange(const pv::Json& goods, int index) {
    const std::int64_t cost = goods["cost"].toInteger();
    // Points equal to the cost are enough.
    if (points() < cost) return MsgManager::showRollTipsMsg(getString(120607));  // not enough points
    if (goods["exchange_type"] == pv::Json(PICK_AMOUNT))
      askAmount(goods, index);
    else
      claimGoods(index, 1);
  }

  void askAmount(const pv::Json& goods, int index) {
    const std::int64_t cost = goods["cost"].toInteger();
    // The most that the points can buy, rounded down and capped: 250 points at 20 each allow 12,
    // while 5000 would allow 250 and are held to 99. A cost of zero skips the division and allows
    // 99. For a positive cost the result is at least 1, because exchange has already turned away a
    // player with fewer points than one piece costs.
    const std::int64_t most = cost > 0 ? std::min(points() / cost, MOST_AT_ONCE) : MOST_AT_ONCE;
    const Layout price = Layout::load("0_UIEdit/activity_gold_washing_price.layout");
    const auto total = UIPublic::newProportionLabel();
    price.setText("unitCaption", getString(120603));   // costs:
    price.setText("unit", getString(120606));          // points
    price.setText("totalCaption", getString(120604));  // total, each:
    price.setChild("total", total);
    openExchangeWindow({.item = {ActivityJson::intOf(goods["code"]), goods["num"].toInteger(1)},
                        .cost = price.root(),
                        .amountText = getString(120605),  // amount:
                        .most = most,
                        .onAmount =
                            [total, cost](std::int64_t amount) {
                              // The total comes before the slash and the price of one piece after
                              // it: three pieces at 20 read "60/20".
                              total->setText(std::to_string(amount * cost) + "/" + std::to_string(cost));
                            },
                        .onConfirm =
                            [claimIt = owned([this, index](std::int64_t amount) {
                               // The window reports only the amount, so the index of the goods is
                               // kept here from the time it was opened.
                               claimGoods(index, amount);
                             })](ExchangeWindow& window, std::int64_t amount) {
                              claimIt(amount);
                              window.close();
                            }});
  }

  // The index names the shop row and the amount says how many pieces, which is 1 for goods without
  // a choice. The points are not checked again here, so callers have to do that first, as exchange
  // does.
  void claimGoods(int index, std::int64_t amount) {
    dispatchEvent(EventType::MSG_ROLL_GAIN_VISIBLE, {true});
    dispatchEvent(EventType::ACTIVITY_GET_REWARD_RES,
                  {{.activeCode = activity().code,
                    .jsonStr = pv::Json().set("index", index).set("num", amount).print(),
                    .onSuccess = owned([this] { onClaimed(); })}});
  }
};

ACTIVITY_PAGE(ActivityGoldWashingLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateGoldWashing});

}  // namespace
