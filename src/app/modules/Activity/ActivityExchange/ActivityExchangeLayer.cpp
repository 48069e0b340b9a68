/*
 * Lets the player trade items of the bag for others. `refresh` reads the offers from `viewData()`
 * and hands them to the list, whose rows `fill` draws. A tap leads to `exchange`, which works out
 * how often the bag can pay and then refuses, sends a single trade at once or asks for the number
 * in a window. `request` dispatches `GIFT_EXCHANGE`. Held amounts are read from the pack cache
 * while drawing, so the page must be refreshed after the bag changes.
 */
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/ExchangeWindow.h"
#include "app/modules/Player/Pack/PackCache.h"

using langReader::getString;

namespace {

// Also the result for an offer without cost, which no item limits.
constexpr std::int64_t MOST_EXCHANGES = 999;
// `costOf` keeps no more items than this, and the window divides its width by it.
constexpr std::size_t COST_CELLS = 4;

struct Needed {
  int itemCode = 0;
  std::int64_t count = 0;

  bool operator==(const Needed&) const = default;
  std::int64_t held() const { return Cache::packCache().getBagAmount(itemCode); }
};

struct Offer {
  std::string description;
  std::vector<Needed> cost;
  int itemCode = 0;
  std::int64_t num = 0;  // of that item, for one exchange
  pv::Json type;         // the server's name for the offer

  bool operator==(const Offer&) const = default;
  /// How many exchanges the items in the bag can pay for.
  std::int64_t mostExchanges() const {
    // The scarcest item decides, and the division rounds down: 12 held at 5 each pay for 2, 7 held
    // at 2 each for 3, so the result is 2. `costOf` admits no count below 1, so there is no
    // division by zero.
    std::int64_t most = MOST_EXCHANGES;
    for (const Needed& needed : cost) most = std::min(most, needed.held() / needed.count);
    return most;
  }
};

/// Reads "20049,5#20123,2". A piece that needs nothing is no cost.
std::vector<Needed> costOf(const pv::Json& text) {
  std::vector<Needed> cost;
  for (const std::string& piece : StringUtil::split(text.toText(), "#")) {
    const auto numbers = ActivityJson::numbersOf(piece, ",");
    // A piece must be exactly two numbers. "20049,5#20123,0" leaves one cost, 5 of item 20049, and
    // a fifth valid piece is dropped.
    if (numbers.size() == 2 && numbers[1] >= 1 && cost.size() < COST_CELLS)
      cost.push_back({ActivityJson::intOf(numbers[0]), pv::Json(numbers[1]).toInteger()});
  }
  return cost;
}

/// The offers lie under "1", "2" and so on, among other settings.
std::vector<Offer> offersOf(const pv::Json& viewData) {
  std::map<std::int64_t, Offer> offers;
  const auto add = [&](std::int64_t index, const pv::Json& offer) {
    offers[index] = {.description = offer["description"].toText(),
                     .cost = costOf(offer["cost"]),
                     .itemCode = ActivityJson::intOf(offer["code"]),
                     .num = offer["num"].toInteger(),
                     .type = offer["type"]};
  };
  // The map sorts by number, so "10" comes after "2", where sorting as text would put it before.
  // Keys that are not numbers and values that are not records are passed over.
  for (const auto& [key, value] : viewData.record())
    if (const auto index = StringUtil::toNumber(key); index && value.isRecord()) add(*index, value);
  // The offers may also come as a plain list. The size of the map so far then serves as the next
  // index: 0, 1, 2.
  for (const pv::Json& value : viewData.list()) add(std::ssize(offers), value);
  std::vector<Offer> sorted;
  for (auto& [index, offer] : offers) sorted.push_back(std::move(offer));
  return sorted;
}

/// An item of the price, with how many the player has of it.
pv::Node::Ptr newCostCell(const Needed& needed, double size) {
  const auto cell = PVUI::newNode();
  cell->addChild(newItemCell({.size = size, .item = needed.itemCode}));
  const std::int64_t held = needed.held();
  // Holding just the needed count is enough: 5 of 5 gets the second text.
  const int text = held < needed.count ? 120361 : 120362;  // too few, enough
  cell->addChild(PVUI::newRichText({.y = -size / 2,
                                    .anchorPoint = PVUI::POINT_CENTER_TOP,
                                    .text = getString(text, held, needed.count),
                                    .style = {.size = 22}}));
  return cell;
}

/// The items of the price, as the exchange window shows them.
pv::Node::Ptr newCostPanel(const std::vector<Needed>& cost) {
  const auto panel = PVUI::newNode();
  // An offer without cost gets an empty panel, without the caption.
  if (cost.empty()) return panel;
  const auto [width, height] = ExchangeWindow::COST_SIZE;
  panel->addChild(PVUI::newLabel({.y = height,
                                  .anchorPoint = PVUI::POINT_LEFT_TOP,
                                  .text = getString(120363),  // given up
                                  .style = {.size = 22}}));
  const double pitch = width / COST_CELLS;
  double x = 40;
  for (const Needed& needed : cost) {
    const auto cell = newCostCell(needed, 50);
    cell->setPosition(x, 74);
    const ItemData item(needed.itemCode);
    const auto name = PVUI::newLabel({.y = -60,
                                      .anchorPoint = PVUI::POINT_CENTER,
                                      .text = item.getName(),
                                      .style = {.size = 20, .color = item.getNameColor(), .outline = 2}});
    // Only shrinks: a name 150 wide at a pitch of 100 is scaled to two thirds, a shorter one stays
    // at 1.
    name->setScale(std::min(1.0, pitch / name->getContentSize().width));  // a long one meets the next
    cell->addChild(name);
    panel->addChild(cell);
    x += pitch;
  }
  return panel;
}

/// Offers to exchange items of the bag for another.
class ActivityExchangeLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(ActivityComs::newCommonTitle(activity(), {.y = ActivityComs::listHeight}));
    list_ =
        PVUI::newTileList<Offer>({.x = 3,
                                  .height = ActivityComs::listHeight - 150,
                                  .colCount = 1,
                                  .itemTemplate = PVUI::rowsFrom<Offer>(
                                      "0_UIEdit/activity_exchange_row.layout",
                                      [this](const Layout& row, const Offer& offer) { fill(row, offer); })});
    addChild(list_);
  }

  void shown() override {
    // The controller sends this event with new progress and, after a successful exchange, once
    // more with a short delay.
    listen(EventType::ACTIVITY_EXCHANGE_UPDATE_EVENT, &ActivityExchangeLayer::refresh);
  }

  void refresh() override { list_->setDataProvider(offersOf(viewData())); }

  void fill(const Layout& row, const Offer& offer) {
    row.setText("description", offer.description);
    const auto cost = PVUI::newNode();
    for (const Needed& needed : offer.cost) {
      const auto cell = newCostCell(needed, 60);
      // The number of cells already added gives the place: 0, 96, 192.
      cell->setPositionX(static_cast<double>(cost->getChildren().size()) * 96);
      cost->addChild(cell);
    }
    row.setChild("cost", cost);
    row.setText("prizeCaption", getString(2075013));  // reward
    row.setChild("prize", newItemCell({.item = {offer.itemCode, offer.num}}));
    row.setText("exchange", getString(113320));  // exchange
    // The handler keeps its own copy of the offer, since the reference need not outlive this call.
    row.onTap("exchange", [this, offer] { exchange(offer); });
  }

  void exchange(const Offer& offer) {
    // Counted at the tap, not when the row was drawn, as the bag may have changed since.
    const std::int64_t most = offer.mostExchanges();
    if (most <= 0) return MsgManager::showRollTipsMsg(getString(120367));  // not enough items
    // With only one exchange possible there is no number to choose, so the window is left out.
    if (most == 1) return request(activity().code, offer, 1);
    openExchangeWindow(
        {.item = {offer.itemCode, offer.num},
         .cost = newCostPanel(offer.cost),
         .amountText = getString(120364),  // exchanges
         .most = most,
         .onConfirm = [code = activity().code, offer](ExchangeWindow& window, std::int64_t num) {
           // The handler captures the code and the offer by value and not the page, which is why
           // `request` is static: confirming does not depend on the page still being there. The
           // window closes on success only.
           request(code, offer, num, window.owned([&window] { window.close(); }));
         }});
  }

  static void request(EActiveType code, const Offer& offer, std::int64_t num,
                      const pv::OwnedCallback<>& onSuccess = {}) {
    // `num` counts exchanges, not items: an offer of 10 items taken 3 times is sent as 3.
    EventDispatcher::dispatchEvent(EventType::GIFT_EXCHANGE,
                                   {{.activeCode = code,
                                     .jsonStr = pv::Json().set("type", offer.type).set("num", num).print(),
                                     .onSuccess = onSuccess}});
  }

  std::shared_ptr<PVUI::TileList<Offer>> list_;
};

ACTIVITY_PAGE(ActivityExchangeLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateGiftExchange,
                                      .height = ActivityComs::listHeight});

}  // namespace
