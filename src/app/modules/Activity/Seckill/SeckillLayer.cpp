#include <algorithm>
#include <cmath>
#include <set>

#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Seckill/SeckillCard.h"

using Cache::activityCache;
using pv::Json;

namespace {

/// The value of a number, or of a text that is one; else 0.
double numberOf(const Json& value) { return ActivityJson::numberOf(value).value_or(0); }
int wholeOf(const Json& value) { return ActivityJson::intOf(Json(numberOf(value))); }

/// The flash sale: a row of time slots, each with an item whose stock all players share.
class SeckillLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(ActivityComs::newCommonTitle(activity(), {.y = ActivityComs::viewHeight}));
    cards_ = PVUI::newTileList<SeckillOffer>({.x = 4,
                                              .y = 4,
                                              .width = ActivityComs::itemWidth - 8,
                                              .height = SeckillCard::SIZE.height,
                                              .direction = pv::ScrollView::Horizontal,
                                              .rowCount = 1,
                                              .itemRowGap = 5,
                                              .itemTemplate = [this] {
                                                return pv::make<SeckillCard>(
                                                    [this](std::int64_t time) { askOnce(time); });
                                              }});
    addChild(cards_);
  }
  void left() override { activityCache().checkSecKillRedDot(/*isFromSecKill=*/true); }

  void shown() override {
    slotInView_ = 0;
    listen(EventType::ACTIVITY_SECKILL_UPDATE_EVENT, &SeckillLayer::refresh);
  }

  void refresh() override {
    const auto slots = ActivityCache::getSeckillSlots(activity());
    const auto& stocks = activityCache().seckillInfo;
    const auto open = ActivityCache::getCurrentSeckillSlot(slots);
    int current = open ? static_cast<int>(*open) + 1 : 0;
    const bool isSoldOut = open && *open < stocks.size() && stocks[*open].leftNum <= 0;
    const bool isPostponed = isSoldOut && *open + 1 < slots.size();
    if (isPostponed) ++current;

    std::vector<SeckillOffer> offers;
    for (const Json& row : viewData()["data"].list()) {
      const std::size_t place = offers.size();
      SeckillOffer& offer = offers.emplace_back(newOffer(row));
      offer.index = static_cast<int>(offers.size());
      offer.startTime = slots[place].startTime;
      offer.endTime = slots[place].endTime;
      offer.state = stateOf(offer.index - current, isPostponed);
      if (place >= stocks.size()) continue;
      offer.buyPlayers = stocks[place].buyPlayers;
      if (offer.state != SeckillOffer::onSale) continue;
      offer.isSoldOut = isSoldOut;
      offer.left = std::max(0, stocks[place].leftNum);
    }
    cards_->setDataProvider(offers);
    const std::int64_t first = slots.empty() ? 0 : slots.front().startTime;
    const bool isNew = std::exchange(firstSlot_, first) != first;
    // What others buy leaves the row where it is, or a harmless tap would hit the button.
    const bool hasMoved = std::exchange(slotInView_, current) != current;
    if (isNew || (hasMoved && current >= 2))
      onNextFrame([this, first = std::max(current - 1, 1)] { cards_->setMinViewPos(first); });
    activityCache().checkSecKillRedDot();
  }

  static SeckillOffer newOffer(const Json& row) {
    return {.code = wholeOf(row["code"]),
            .num = wholeOf(row["num"]),
            .price = ActivityJson::textOf(row["price"]),
            .discount = ActivityJson::intOf(std::ceil(numberOf(row["disCount"]) / 10)),
            .left = wholeOf(row["amount"])};
  }

  /// `distance` is that from the current slot.
  static SeckillOffer::State stateOf(int distance, bool isPostponed) {
    if (distance < -1) return SeckillOffer::earlier;
    if (distance == -1) return SeckillOffer::previous;
    if (distance == 0) return isPostponed ? SeckillOffer::postponed : SeckillOffer::onSale;
    return distance == 1 ? SeckillOffer::next : SeckillOffer::later;
  }

  /// The cards change with the server's answer. Each time is asked about once: after the end of the last slot
  /// nothing else would come.
  void askOnce(std::int64_t time) {
    if (asked_.insert(time).second)
      EventDispatcher::dispatchEvent(EventType::ACTIVITY_MSG_RES, {.activeCode = activity().code});
  }

  std::shared_ptr<PVUI::TileList<SeckillOffer>> cards_;
  std::set<std::int64_t> asked_;  // the times
  std::int64_t firstSlot_ = 0;    // another one when the sale begins anew
  int slotInView_ = 0;            // the one that the row was scrolled to
};

ACTIVITY_PAGE(SeckillLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateTimeLimitBuy});

}  // namespace
