/*
 * Offers goods whose price depends on how many players have bought them, each on a tab of its own.
 * A GoodPage takes its fixed data from the view data when it is made; refresh reads the sales from
 * the cached message and works out price_ and left_, which ask and buy then use. One index,
 * place_, ties it all together: it picks the good, its entry in buyDatas and personDatas, and is
 * what the purchase sends.
 */
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamedefine/client/AlertType.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/DiamondLine.h"
#include "app/modules/Activity/Kit/GroupTabs.h"
#include "app/modules/Activity/Kit/RewardButton.h"
#include "app/modules/Player/PlayerCache.h"

using ActivityComs::picture;
using Cache::activityCache;
using EventDispatcher::dispatchEvent;
using langReader::getString;
using pv::Json;

namespace {

constexpr std::size_t MOST_GOODS = 10;
constexpr int MOST_REWARDS = 7;
// The length along which addMark spreads the steps; the one with the most buyers sits at its end.
constexpr double BAR = 618;

/// A step of the price: from that many buyers on it is `percent` of the full one.
struct Step {
  double buyers = 0, percent = 100;
};

/// Something that players of all servers buy together.
struct Good {
  double fullPrice = 0, groupPrice = 0;
  std::int64_t limit = 0;  // for each player
  std::vector<Reward> rewards;
  std::vector<Step> steps;

  explicit Good(const Json& row)
      : fullPrice(row["ori_pri"].toNumber()),
        groupPrice(row["group_pri"].toNumber()),
        limit(row["totalNum"].toInteger()),
        rewards(ActivityJson::rewardsOf(row["rewards"])) {
    for (const Json& step : row["data"].list()) {
      // "10,80" means 80 percent of the full price from 10 buyers on. Entries with fewer than two
      // numbers are skipped, and numbers after the second are ignored.
      const auto numbers = ActivityJson::numbersOf(step, ",");
      if (numbers.size() > 1) steps.push_back({numbers[0], numbers[1]});
    }
  }

  /// The last step in the list that is reached counts.
  double priceFor(double buyers) const {
    // The group price is a ceiling. With a full price of 200, a group price of 150 and steps of 90
    // percent from 10 and 60 percent from 50 buyers, 20 buyers give 180, lowered to 150, and 60
    // buyers give 120.
    double price = fullPrice;
    for (const Step& step : steps)
      if (step.buyers <= buyers) price = fullPrice * step.percent / 100;
    return std::min(price, groupPrice);
  }
  // Searches for the maximum, so the steps may be in any order here. The maximum of an empty range
  // is undefined, hence the 0, which callers take to mean that there is no scale.
  double mostBuyers() const { return steps.empty() ? 0 : std::ranges::max(steps, {}, &Step::buyers).buyers; }
};

class GoodPage : public Component {
 public:
  GoodPage(const ActivityInfo& activity, std::size_t place)
      : Component("0_UIEdit/activity_cross_buy.layout"),
        id_(activity.id),
        code_(activity.code),
        place_(place),
        good_(activity.viewData()["data"].at(place)) {}

 private:
  void setUp() override {
    ui.setChild("rewards", newItemRow(good_.rewards, {.scale = 1.15, .gap = 22, .most = MOST_REWARDS}));
    addPrice("fullPrice")->setText(getString(120612, good_.fullPrice));    // full price: %s
    addPrice("groupPrice")->setText(getString(120613, good_.groupPrice));  // group price: %s
    priceLine_ = addPrice("price");
    ui.setText("note", getString(120615));  // the more, the cheaper
    ui.setText("buy", getString(2081542));  // buy
    ui.onTap("buy", [this] { ask(); });
    // Without this check addMark would divide by zero when all steps start at 0 buyers.
    if (good_.mostBuyers() > 0)
      for (const Step& step : good_.steps) addMark(step);
    OnStage::follow(*this, EventType::ACTIVITY_CROSSBUY_UPDATE_EVENT, [this] { refresh(); });
  }

  std::shared_ptr<DiamondLine> addPrice(const char* place) const {
    const auto line = pv::make<DiamondLine>();
    ui.setChild(place, line);
    return line;
  }

  void addMark(const Step& step) {
    const auto bar = ui.get("bar");
    // With steps up to 50 buyers, the one at 10 stands at 618 * 10 / 50 = 123.6.
    const double x = BAR * step.buyers / good_.mostBuyers();
    const auto add = [&](double y, const std::string& text) {
      bar->addChild(PVUI::newLabel(
          {.x = x, .y = y, .anchorPoint = PVUI::POINT_CENTER, .text = text, .style = {.size = 22}}));
    };
    add(44, getString(120619, step.buyers));         // %s people
    // A step of 80 percent is written as 8 tenths.
    add(-20, getString(120620, step.percent / 10));  // %s tenths of the price
    // The last step lies at the end of the bar and gets no dividing line.
    if (step.buyers < good_.mostBuyers())
      bar->addChild(PVUI::newImage({.x = x, .y = 12, .style = {.src = picture("crossBuy_line_dark")}}));
  }

  void refresh() {
    const Json& progress = activityCache().getActivityMsgById(id_);
    const Json& sales = progress["buyDatas"].at(place_);
    const double buyers = sales["cgbp_num"].toNumber();
    // Without sales data no step is applied, not even one that starts at 0 buyers, which
    // priceFor(0) would count.
    price_ = sales.isNull() ? std::min(good_.fullPrice, good_.groupPrice) : good_.priceFor(buyers);
    // A limit of 5 with 2 already bought leaves 3.
    left_ = good_.limit - progress["personDatas"].at(place_).toInteger();
    ui.setText("buyers", getString(120614, buyers));  // %s have joined
    priceLine_->setText(getString(120621, price_));   // price now: %s
    ui.setText("left", getString(120616, left_));     // %s left
    const double most = good_.mostBuyers();
    // Capped, so that buyers beyond the last step don't overfill the bar: of 50, 30 buyers fill 60
    // percent and 70 fill 100. Without steps it stays empty and nothing is divided by 0.
    ui.setPercent("fill", most > 0 ? 100 * std::min(buyers, most) / most : 0);
  }

  void ask() {
    // Checked before the question, so a player who has used up the limit isn't asked to pay.
    if (left_ <= 0) return MsgManager::showRollTipsMsg(getString(120618));  // no more for this player
    // pay %s ingots to join?
    askOnceADay({.contentText = getString(120617, price_), .alertType = AlertType::ACTIVITY_CROSSBUY},
                owned([this] { buy(); }));
  }

  void buy() const {
    // Runs once the player has agreed, and compares the diamonds held at that moment with the
    // price from the last refresh. Too few lead to the event for missing diamonds, and no request
    // is sent.
    if (static_cast<double>(Cache::playerCache().getMoney().diamond) < price_)
      return dispatchEvent(EventType::MONEY_DIAMOND_NOT_ENOUGH);
    // The request carries the place of the good, but neither price nor amount.
    dispatchEvent(EventType::ACTIVITY_GET_REWARD_RES,
                  {{.activeCode = code_, .jsonStr = Json().set("index", place_).print()}});
  }

  std::int64_t id_;
  EActiveType code_;
  std::size_t place_;
  Good good_;
  double price_ = 0;
  // Zero until the first refresh, so ask turns the player away before the sales have been read.
  std::int64_t left_ = 0;
  std::shared_ptr<DiamondLine> priceLine_;
};

/// Players of all servers buy together: the more of them, the lower the price.
class CrossBuyLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(ActivityComs::newCommonTop(
        {.description = getString(120610), .activity = &activity()}));  // buy together
    std::vector<GroupTabs::Page> goods;
    // Goods after the tenth get no tab.
    const std::size_t count = std::min(viewData()["data"].size(), MOST_GOODS);
    for (std::size_t place = 0; place < count; ++place) {
      // The numerals are consecutive texts: place 2 takes text 100023.
      const std::string numeral = getString(100021 + static_cast<int>(place));  // one
      // The page is made later by the tabs, so the lambda shares ownership of the activity and
      // copies place, which changes with the loop.
      goods.push_back({getString(120611, numeral),                              // package %s
                       [activity = shareActivity(), place] { return pv::make<GoodPage>(*activity, place); }});
    }
    addChild(pv::make<GroupTabs>(std::move(goods)));
  }
};

ACTIVITY_PAGE(CrossBuyLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateCrossGroupBuy});

}  // namespace
