/*
 * Fills a card from a layout with one slot of a timed sale. setState stores the offer, and
 * showItem, showTime and showStock then read that copy to set texts, pictures and which parts are
 * visible. A running countdown reports its end through onTimeUp_, and a tap on the buy button
 * sends an event with the slot's place. setUp creates the list of buyers, so it has to run before
 * the first setState.
 */
#include "app/modules/Activity/Seckill/SeckillCard.h"

#include "app/common/Date.h"
#include "app/common/GameDefConfig.h"
#include "app/common/GlobalUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/ActivityEvents.h"

using ActivityComs::picture;
using langReader::getString;

namespace {

constexpr pv::Color PLENTY{0xf6, 0xf1, 0xe3}, NONE_LEFT{0xe8, 0x30, 0x30};

using Buyer = Proto::Game::SLuckyDrawRecord;

// Returns a row together with the function that fills it. The function holds the label, so one row
// can be filled again for another buyer: server 12 and the name Ann give "S12.Ann".
PVUI::Tile<Buyer> newBuyer() {
  const auto row = PVUI::newNode({.width = 200, .height = 28});
  const auto name =
      PVUI::newLabel({.x = 100, .y = 14, .anchorPoint = PVUI::POINT_CENTER, .style = {.size = 20}});
  row->addChild(name);
  return {row, [name](const Buyer& buyer) {
            name->setText("S" + std::to_string(buyer.serverId) + "." + buyer.name);
          }};
}

int captionOf(SeckillOffer::State state) {
  switch (state) {
    case SeckillOffer::earlier:
      return 120630;
    case SeckillOffer::previous:
      return 120631;
    case SeckillOffer::next:
      return 120632;
    default:
      // onSale and postponed land here too, but showTime hides the caption for them.
      return 120633;  // a later sale
  }
}

}  // namespace

void SeckillCard::setUp() {
  ui.setText("priceCaption", getString(120640));   // sale price
  ui.setText("buyersCaption", getString(120637));  // lucky buyers
  ui.setText("wait", getString(120639));           // coming soon
  ui.setText("buy", getString(2081544));           // grab it
  ui.onTap("buy", [this] { buy(); });
  buyers_ = PVUI::newTileList<Buyer>({.width = 200, .height = 112, .colCount = 1, .itemTemplate = newBuyer});
  ui.setChild("buyers", buyers_);
}

void SeckillCard::setState(const SeckillOffer& offer) {
  offer_ = offer;
  ui.setPicture("ground", picture(offer.isCurrent() ? "seckill_current" : "seckill_normal"));
  showItem();
  showTime();
  showStock();
}

void SeckillCard::showItem() {
  ui.setChild(
      "cell",
      newItemCell({.size = 84,
                   .item = ItemsUtil::createItemData({.itemCode = offer_.code, .itemAmount = offer_.num})}));
  const ItemRow* item = ItemConfig::getInfoByCode(offer_.code);
  ui.setText("item", item ? item->name : "");
  if (item) ui.setColor("item", PVUI::htmlColor2Rgb(GameDefConfig::getColor(item->quality())));
  ui.setText("price", offer_.price);
  // Only 1 to 9 tenths show a picture. A discount of 75 percent arrives rounded up as 8 and shows
  // "discount_8"; 0 and 10 hide the badge.
  const bool hasDiscount = offer_.discount >= 1 && offer_.discount <= 9;
  ui.setVisible("discount", hasDiscount);
  if (hasDiscount) ui.setPicture("discount", picture("discount_" + std::to_string(offer_.discount)));
}

void SeckillCard::showTime() {
  // A reused card may still count down for its former slot. Stopping first matters because two of
  // the paths below start no new clock.
  clock_.stop();
  const bool isNow = offer_.isCurrent() || offer_.isOpening();
  ui.setVisible("now", isNow);
  ui.setVisible("caption", !isNow);
  ui.setText("caption", getString(captionOf(offer_.state)));
  // Relies on the order of the enum: earlier (1) and previous (2) are the ones that are over.
  if (offer_.state <= SeckillOffer::previous) return ui.setText("time", getString(120634));  // has ended
  if (offer_.state == SeckillOffer::onSale) return countTo(offer_.endTime, 120635);
  // Reached by a postponed slot and by the first one before the sale opens; both count to their
  // start, not their end.
  if (isNow) return countTo(offer_.startTime, 120641);                                        // starts in
  ui.setText("time", createDate(offer_.startTime).asString("hh:mm:ss") + getString(120636));  // starts
}

void SeckillCard::countTo(std::int64_t time, int textId) {
  const auto show = [this, time, textId] {
    const std::int64_t left = GlobalUtil::getLeftTime(time);
    const GlobalUtil::Span span = GlobalUtil::getTime(left);
    // hours, minutes, seconds
    ui.setText("time", getString(110220, span.hours, span.min, span.sec) + getString(textId));
    if (left > 0) return;
    clock_.stop();
    onTimeUp_(time);
  };
  // The clock is stored before the first show(). If the time has already passed, show() stops this
  // new clock and calls onTimeUp_ at once, still inside setState.
  clock_ = schedule(show, 1);
  show();
}

void SeckillCard::showStock() {
  const bool isOver = offer_.state <= SeckillOffer::previous, isOnSale = offer_.state == SeckillOffer::onSale;
  ui.setVisible("buyersCaption", isOver);
  ui.setVisible("buyers", isOver);
  ui.setVisible("stock", !isOver);
  ui.setVisible("buy", isOnSale && !offer_.isSoldOut);
  ui.setVisible("soldOut", offer_.isSoldOut);
  ui.setVisible("wait", !isOver && !isOnSale);
  ui.setText("stock", getString(120638, offer_.left));  // %s left
  ui.setColor("stock", offer_.isSoldOut ? NONE_LEFT : PLENTY);
  buyers_->setDataProvider(offer_.buyPlayers);
}

void SeckillCard::buy() const {
  // Slots count from 1 in the offer and from 0 in the event, so the first slot sends 0.
  EventDispatcher::dispatchEvent(EventType::BUY_LIMIT_TIME_ITEM, {.index = offer_.index - 1});
}
