/*
 * Runs a prize wheel: fills it from the activity's "rewards", prices and confirms draws, and hands
 * out what was won. A tap passes through `drawOnce` or `drawTen` to `startDraw`, directly if the
 * draw is free, otherwise by way of the question in `ask`. The derived page sends the request and
 * returns its answer to `showDrawn`, which spins the wheel and ends in `handOut`. `isAwaited_`
 * covers the time up to the answer and the wheel's own state the time after it; together they
 * refuse a second draw and hold back `showResults`.
 */
#include "app/modules/Activity/ActivityLuckyStar/PrizeWheelPage.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "app/common/langReader.h"
#include "app/gamebase/item/HuntForTreasureItemCell.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/Kit/Prizes.h"
#include "app/modules/Activity/Kit/RewardButton.h"
#include "app/modules/Player/PlayerEvents.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

constexpr double CELL_SCALE = 0.75;

/// The share of the pool counts most, then the second prize, then the one that came first.
int bestOf(const std::vector<int>& drawn) {
  // The list must not be empty, since the result of the search is dereferenced; `showDrawn` sees
  // to that. Drawn 4, 1, 6 gives 1, but drawn 4, 2, 6 gives 4.
  const int least = *std::ranges::min_element(drawn);
  return least <= 1 ? least : drawn.front();
}

}  // namespace

void PrizeWheelPage::setUp() {
  ui.setChild("title", ActivityComs::newCommonTitle(activity()));
  wheel_ = newPrizeWheel();
  ui.setChild("wheel", wheel_);
  skip_ = PVUI::newCheckBox(
      {.anchorPoint = PVUI::POINT_LEFT_CENTER, .text = getString(120334)});  // skip the spin
  ui.setChild("skip", skip_);
  once_ = UIPublic::newButtonType4({.anchorPoint = PVUI::POINT_CENTER,
                                    .text = getString(2081535),  // draw once
                                    .onClick = [this] { drawOnce(); }});
  ui.setChild("once", once_);
  ui.setChild("ten", UIPublic::newButtonType5({.anchorPoint = PVUI::POINT_CENTER,
                                               .text = getString(2081543),  // draw ten times
                                               .onClick = [this] { drawTen(); }}));
}

void PrizeWheelPage::left() {
  wheel_->reset();
  // With an answer still due the messages stay off, and `endRequest` turns them on when it comes.
  if (!isAwaited_) dispatchEvent(EventType::MSG_ROLL_GAIN_VISIBLE, {true});
}

void PrizeWheelPage::shown() {
  // The page tells by itself what was won, once the wheel rests.
  dispatchEvent(EventType::MSG_ROLL_GAIN_VISIBLE, {false});
}

void PrizeWheelPage::refresh() {
  // `rewards_` is the copy from which the slots were made. A change that arrives during a spin
  // leaves them alone; the difference remains, so the next refresh at rest rebuilds them.
  if (rewards_ != viewData()["rewards"] && !wheel_->isSpinning()) showPrizes();
  const std::int64_t free = freeDraws();
  ui.setVisible("free", free > 0);
  ui.setText("free", getString(120461, free));  // free draws
  once_->showButtonEffect(/*isHide=*/free == 0);
  onNews();
}

void PrizeWheelPage::showPrizes() {
  rewards_ = viewData()["rewards"];
  prizes_.clear();
  for (std::size_t index = 0; index < Define::WHEEL_PRIZES; ++index) {
    const auto& slot = wheel_->slot(kind_.places[index]);
    slot->removeAllChildren();
    // The slot is already emptied here, so a place without a configured prize stays blank.
    if (index >= rewards_.size()) continue;
    const pv::Json& reward = rewards_.at(index);
    Prize prize{ActivityJson::intOf(reward["code"]), reward["num"].toInteger()};
    if (index == 0) prize.code = kind_.poolCode;
    if (index == 1 && kind_.secondCode != 0) prize.code = kind_.secondCode;
    const ItemCellParams look{.item = {prize.code, prize.num}};
    const auto cell = index == 0 ? newHuntForTreasureItemCell(look, reward["lk_ch_rate"].toNumber() / 100)
                                 : newItemCell(look);
    cell->setScale(CELL_SCALE);
    slot->addChild(cell);
    prizes_.push_back(prize);
  }
}

std::int64_t PrizeWheelPage::freeDraws() const {
  const pv::Json &granted = viewData()["lk_cft"], &used = progress()["lk_ft"];
  // Both counts are needed; if either is missing, no draw passes as free.
  if (!kind_.hasFreeDraws || granted.isNull() || used.isNull()) return 0;
  return std::max<std::int64_t>(granted.toInteger() - used.toInteger(), 0);
}

std::int64_t PrizeWheelPage::priceOfTen() const {
  // Free draws are taken off the ten before the discount. With 3 free, a cost of 15 and 90
  // percent, 15 * 7 * 90 / 100 = 94.5 is rounded up to 95.
  const auto paid = static_cast<double>(std::max<std::int64_t>(10 - freeDraws(), 0));
  const double percent = viewData()["lk_count"].toNumber(100);
  const double price = viewData()["lk_cost"].toNumber() * paid * percent / 100;
  return pv::Json(std::ceil(price)).toInteger();
}

void PrizeWheelPage::drawOnce() {
  if (refuseWhileBusy()) return;
  if (freeDraws() > 0) return startDraw(1);
  ask(kind_.once, viewData()["lk_cost"].toInteger(), 1);
}

void PrizeWheelPage::drawTen() {
  if (refuseWhileBusy()) return;
  const std::int64_t price = priceOfTen();
  // A price of 0 skips the question only for kinds with free draws; the others still ask.
  if (price == 0 && kind_.hasFreeDraws) return startDraw(10);
  ask(kind_.ten, price, 10);
}

bool PrizeWheelPage::refuseWhileBusy() const {
  if (isBusy()) MsgManager::showRollTipsMsg(getString(120346));  // the wheel is still turning
  return isBusy();
}

void PrizeWheelPage::startDraw(int times) {
  // Set before the request goes out, because an answer within that call would otherwise be cleared
  // first and leave the page busy for good.
  isAwaited_ = true;
  hasClaimed_ = false;
  // An exchange or the answer to another wheel may have turned it on.
  dispatchEvent(EventType::MSG_ROLL_GAIN_VISIBLE, {false});
  requestDraw(times);
}

void PrizeWheelPage::endRequest() {
  isAwaited_ = false;
  if (!isRunning()) dispatchEvent(EventType::MSG_ROLL_GAIN_VISIBLE, {true});
}

void PrizeWheelPage::onClaimed() {
  // Stays set until the next draw starts, so that `onNews` shows the results even during a spin.
  hasClaimed_ = true;
  showResults();
}

ActivityFailed PrizeWheelPage::onRefused() {
  return lasting([this](int, const std::string&) {
    endRequest();
    // Shows the news that was held back while the answer was awaited.
    onNews();
  });
}

void PrizeWheelPage::ask(const Question& question, std::int64_t price, int times) {
  askOnceADay({.title = getString(120342),  // notice
               .contentText = getString(question.textId, price),
               .yesText = getString(120339),  // OK
               .noText = getString(120340),   // cancel
               .alertType = question.alertType},
              owned([this, times] { startDraw(times); }));
}

void PrizeWheelPage::showDrawn(const std::vector<int>& drawn) {
  // Comes first, so that `onNews` below is not held back by the request that has just ended.
  endRequest();
  std::vector<int> known = drawn;
  // The indices are used on `prizes_` without further checks, so those outside it are dropped
  // here.
  std::erase_if(known, [this](int index) { return index < 0 || index >= static_cast<int>(prizes_.size()); });
  if (known.empty()) return onNews();
  // Holds its own copy of the list, as it may run long after this method has returned.
  const auto finish = [this, known] { handOut(known); };
  if (skip_->isSelected()) return finish();
  wheel_->spinTo(kind_.places[static_cast<std::size_t>(bestOf(known))], finish);
}

void PrizeWheelPage::handOut(const std::vector<int>& drawn) {
  std::map<int, std::int64_t> amounts;  // by item
  for (const int index : drawn) {
    const auto place = static_cast<std::size_t>(index);
    const auto& [code, num] = prizes_[place];
    // Equal items are added up for one tip: two prizes of 5 give a tip of 10. An amount of 0
    // counts as 1.
    amounts[code] += num == 0 ? 1 : num;
    if (isRunning()) flyPrize(code, wheel_->slot(kind_.places[place])->convertToWorldSpace({}));
  }
  for (const auto& [code, amount] : amounts)
    if (code != kind_.poolCode) showPrizeTip(code, amount);
  showResults();
}
