/*
 * Runs the purchase dialog: it prices an article, proposes a count, lets the keypad change it and
 * hands the result to the owner's callback. A new article or card goes through `updateItem`, which
 * works out the unit price first, because the keypad's limit, the proposed count and the total
 * depend on it. `showCount` then sets the count together with its labels, so what is bought is
 * what is shown. While a discount card is in use, the count stays at one and a tap on the button
 * asks a question before `purchase` runs.
 */
#include "app/gamebase/pvui/public/BuyWindow.h"

#include <limits>

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/public/DropDown.h"
#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/AlertManager.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Guild/GuildCache.h"
#include "app/modules/Player/PlayerCache.h"

using namespace pv;
using enum Proto::Public::EPriceUnit;

namespace UIPublic {
namespace {

constexpr double left = 30, totalY = 141, cardY = 227;
constexpr Size field{142, 39};  // of the count and of the cards

// The label's text comes from the language table, so its width has to be measured to keep a gap of
// 10 after it.
double rightOf(const Node& label) { return left + label.getContentSize().width + 10; }

/// A percentage of a price, rounded up. Hundreds and the rest are multiplied apart, so that no price
/// overflows.
std::int64_t percentOf(std::int64_t price, int percent) {
  // A price of 250 at 85 percent gives 2 * 85 + (50 * 85 + 99) / 100 = 170 + 43 = 213, where the
  // exact value is 212.5. At 100 percent the price comes out unchanged. Neither argument may be
  // negative; the caller clamps both.
  return price / 100 * percent + (price % 100 * percent + 99) / 100;
}

/// The player's balance. Nothing for a currency in which the window doesn't propose as many as the player can
/// pay.
std::optional<std::int64_t> balanceOf(EPriceUnit unit) {
  if (unit == EPriceUnitGuildContribution) return Cache::guildCache().getContribution();
  for (const EPriceUnit known : {EPriceUnitGoldBind, EPriceUnitDiamond, EPriceUnitHonour, EPriceUnitArena,
                                 EPriceUnitMerit, EPriceUnitReputation})
    if (unit == known) return Cache::playerCache().getMoneyByUnit(unit);
  return {};
}

}  // namespace

// `updateItem` comes last because it writes to the item, the labels, the icon and the keypad,
// which must all exist by then.
void BuyWindow::build() {
  addChild(window_ = PVUI::newWindow({.width = 682,
                                      .height = 413,
                                      .title = langReader::getString(105304),  // buy
                                      .titleLayout = PVUI::WinTitleLayout::CENTER,
                                      .blackScreen = true,
                                      .onClose = params_.onClose}));
  window_->addChild(item_ = newMallItem({.x = left, .y = params_.isDiscount ? 305.0 : 297.0}));
  window_->addChild(
      PVUI::newBorderFrame({{.x = 282, .y = 10, .h = 371, .type = BorderFrame::VerticalLine, .style = 3}}));
  addCount();
  addTotal();
  addKeypad();
  buy_ = PVUI::newButton(
      {.x = 75,
       .y = 33,
       .width = 135,
       .height = 52,
       .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
       .text = langReader::getString(params_.buyCategory == BUY_AND_USE_CATEGORY ? 105322 : 105304),
       .isOrangeStyle = true,
       .onClick = [this] { onBuyTapped(); }});
  buy_->setName("buy");
  window_->addChild(buy_);
  // The chooser's handler calls `updateItem` too, so the chooser is added after the parts that it
  // writes to. The call below shows the article even if there is no chooser or no card.
  if (params_.isDiscount) addCardChooser();
  updateItem(params_.value);
}

std::shared_ptr<PVUI::Label> BuyWindow::addLabel(int text, double y) {
  auto label = PVUI::newLabel(
      {.x = left, .y = y, .anchorPoint = PVUI::POINT_LEFT_CENTER, .text = langReader::getString(text)});
  window_->addChild(label);
  return label;
}

void BuyWindow::addCount() {
  // The count moves down to make room for the cards. Both fields are 39 high, so one centred at
  // 205 would reach to 224.5 and overlap the card field, which begins at 207.5; at 184 it ends at
  // 203.5.
  const double y = params_.isDiscount ? 184 : 205;
  const auto box = PVUI::newImage({.x = rightOf(*addLabel(105309, y)),  // amount:
                                   .y = y,
                                   .width = field.width,
                                   .height = field.height,
                                   .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                   .style = {.src = ResManager::getRes(ResType::PLAYER, "pack_coin_back"),
                                             .scale9Rect = Insets{8, 8, 5, 5}}});
  countLabel_ =
      PVUI::newLabel({.x = field.width / 2, .y = field.height / 2, .anchorPoint = PVUI::POINT_CENTER});
  countLabel_->setName("count");
  box->addChild(countLabel_);
  window_->addChild(box);
}

void BuyWindow::addTotal() {
  addLabel(105311, totalY);  // total:
  // Neither the total nor its icon gets an x here: `showCount` sets both, as they depend on the
  // width of the number.
  window_->addChild(totalLabel_ = PVUI::newLabel({.y = totalY, .anchorPoint = PVUI::POINT_CENTER}));
  totalLabel_->setName("total");
  window_->addChild(unitIcon_ = PVUI::newImage(
                        {.y = totalY, .width = 28, .height = 26, .anchorPoint = PVUI::POINT_LEFT_CENTER}));
}

void BuyWindow::addKeypad() {
  const Point corner{291, 33};
  keypad_ =
      PVUI::newKeypad({.x = corner.x,
                       .y = corner.y,
                       .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                       .enableInput = params_.enableInput,
                       .onClick = [this](PVUI::Keypad&, const std::string& digits) { onTyped(digits); }});
  keypad_->setName("keypad");
  window_->addChild(keypad_);
  const Size size = keypad_->getContentSize();
  window_->addChild(PVUI::newLabel({.x = corner.x + size.width / 2,
                                    .y = corner.y + size.height + 28,
                                    .anchorPoint = PVUI::POINT_CENTER,
                                    .text = langReader::getString(105310)}));  // enter an amount
}

void BuyWindow::addCardChooser() {
  const std::vector<DiscountCard> cards = featureQueries<ShopQueries>().getDiscountCards();
  const auto chooser =
      newDropDown<DiscountCard>({.x = rightOf(*addLabel(105340, cardY)),  // discount:
                                 .y = cardY,
                                 .width = field.width,
                                 .height = field.height,
                                 .dataProvider = cards,
                                 .textGetter = [](const DiscountCard& card) { return card.name; },
                                 .onSelectedChanged =
                                     [this](auto&, std::optional<int>, const DiscountCard* card) {
                                       // The card is copied, so `card_` doesn't depend on the
                                       // list's lifetime. With nothing selected, the article
                                       // returns to its full price.
                                       card_ = card ? std::optional(*card) : std::nullopt;
                                       updateItem(params_.value);
                                     }});
  chooser->setName("cards");
  window_->addChild(chooser);
  if (!cards.empty()) chooser->setSelectedIndex(static_cast<int>(cards.size()));
}

void BuyWindow::updateItem(const MallArticle& value) {
  withdrawQuestion();
  params_.value = value;
  // `effect` is the percentage that is still paid: at 80, a price of 50 becomes 40. Negative
  // prices and effects count as 0, and without a usable card the full 100 percent applies.
  unitPrice_ = percentOf(std::max<std::int64_t>(value.currentPrice(), 0),
                         usesCard() ? std::max(card_->effect, 0) : 100);
  keypad_->clearValue();
  // The article's own maximum goes first; otherwise the limit is 99 with `overlay` and 9,999,999
  // without. It has to follow the unit price, from which `mostPayable` is derived. That is at
  // least 1, so the bounds of the clamp can't cross.
  keypad_->setMaxValue(
      std::clamp<std::int64_t>(value.maxNum.value_or(value.overlay ? 99 : 9'999'999), 0, mostPayable()));
  // An article without a unit gets the icon of `EPriceUnitGoldBind`, but `proposedCount` looks up
  // no balance for it.
  unitIcon_->setSource(ResManager::getMoneyIcon(static_cast<int>(value.unit.value_or(EPriceUnitGoldBind))));
  item_->updateItem(value);
  showCount(proposedCount());
}

std::int64_t BuyWindow::proposedCount() const {
  if (usesCard()) return 1;
  const MallArticle& value = params_.value;
  const auto balance = value.unit ? balanceOf(*value.unit) : std::nullopt;
  // Without a known balance or a maximum, the article's own amount is proposed; `showCount` still
  // clamps it.
  if (!balance || !value.maxNum) return value.amount;
  std::int64_t count = std::min(*value.maxNum, value.defaultNum.value_or(*value.maxNum));
  // With a maximum of 20, a balance of 500 and a unit price of 30, 500 / 30 = 16 are proposed. A
  // free article skips the division by zero.
  if (unitPrice_ > 0) count = std::min(count, *balance / unitPrice_);
  // A player who can't afford even one still sees a count of 1, unless the limit in `showCount` is
  // lower.
  return std::max<std::int64_t>(count, 1);
}

/// The largest count whose total is still a number.
std::int64_t BuyWindow::mostPayable() const {
  // A price of 0 is divided as 1, so a free article has no limit but the range of the type.
  return std::numeric_limits<std::int64_t>::max() / std::max<std::int64_t>(unitPrice_, 1);
}

void BuyWindow::showCount(std::int64_t count) {
  // Clamping before the multiplication keeps the total from overflowing, here and in `purchase`. A
  // count of 0 may be shown, but `purchase` turns it down.
  count_ = std::clamp<std::int64_t>(count, 0, mostPayable());
  countLabel_->setText(count_);
  totalLabel_->setText(count_ * unitPrice_);
  // A long total moves left and then shrinks, so that its icon stays clear of the keypad.
  constexpr double room = 155, end = 250;
  // A total 60 wide stays at 198 with its icon at 230. One 200 wide is scaled to 155 / 200 = 0.775
  // and centred at 250 - 77.5 = 172.5, which puts the icon at 252.
  const double needed = totalLabel_->getContentSize().width, half = std::min(needed, room) / 2;
  totalLabel_->setScale(std::min(1.0, room / needed));
  totalLabel_->setPositionX(std::min(198.0, end - half));
  unitIcon_->setPositionX(std::max(230.0, totalLabel_->getPositionX() + half + 2));
}

void BuyWindow::onTyped(const std::string& digits) {
  if (usesCard())
    MsgManager::showRollTipsMsg(langReader::getString(105347));  // a discount card buys one at a time
  else
    showCount(StringUtil::toNumber(digits).value_or(0));
}

void BuyWindow::onBuyTapped() {
  if (!params_.onBuy) return;
  if (!usesCard()) return purchase();
  // A second tap replaces the open question, so no two of them wait for an answer together.
  withdrawQuestion();
  // this uses up one %s; go on?
  question_ = AlertManager::show({.title = langReader::getString(105343),  // use a discount card
                                  .contentText = langReader::getString(105344, card_->name),
                                  .yes_no = true,
                                  .yesText = langReader::getString(105345),  // go on
                                  .noText = langReader::getString(105346),   // think again
                                  .mask = true,
                                  .onYes = owned([this] { purchase(); })});
}

void BuyWindow::purchase() {
  if (count_ == 0) return MsgManager::showRollTipsMsg(langReader::getString(105310));  // enter an amount
  MallArticle bought = params_.value;
  // Of the currencies, only diamonds are compared with the balance here; with the others the
  // request goes to the owner whatever the player has.
  if (bought.unit == EPriceUnitDiamond && count_ * unitPrice_ > Cache::playerCache().getMoney().diamond)
    return EventDispatcher::dispatchEvent(EventType::MONEY_DIAMOND_NOT_ENOUGH);
  bought.amount = count_;
  bought.useDiscountCard = usesCard();
  // The code is filled in for a chosen card even if it gives no discount; `useDiscountCard` tells
  // whether it counts.
  bought.discountCardCode = card_ ? std::optional(card_->itemCode) : std::nullopt;
  // The owner may remove the window inside the callback. This reference keeps the window, and the
  // button passed by reference, alive until the call returns.
  const auto kept = shared_from_this();
  params_.onBuy(*buy_, bought);
}

/// A yes counts only for what the player saw when asked.
void BuyWindow::withdrawQuestion() {
  // The member is emptied before the alert is removed. If the alert is already gone, `lock` gives
  // null and nothing happens.
  if (const auto question = std::exchange(question_, {}).lock()) question->removeFromParent();
}

std::shared_ptr<BuyWindow> newBuyWindow(const BuyWindowParams& params) { return make<BuyWindow>(params); }

}  // namespace UIPublic
