/*
 * Lets the player turn over the cells of a board in search of a chest. The cells are built once
 * from the configured sides, and the activity's treasureHunt data then fills them whenever an
 * update is announced. A tap on a closed cell sends a request; its answer starts the turning and
 * refreshes the price at once, but a found chest is announced only when the turning has ended.
 * Closing that alert asks for progress again. While a cell turns, no other can be opened.
 */
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/managers/AlertManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityTreasureHunt/ChestCell.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"

using Cache::activityCache;
using EventDispatcher::dispatchEvent;
using langReader::getString;
using UIPublic::EPriceUnit;
using TreasureHunt = ActivityInfo::TreasureHunt;

namespace {

constexpr int MOST_CELLS = 50;  // a side
constexpr double STEP = ChestCell::SIDE + 5;
constexpr pv::Size VIEW{720, 360};

void askForProgress(EActiveType code) { dispatchEvent(EventType::ACTIVITY_MSG_RES, {.activeCode = code}); }

/// A chest lies under one of the cells. Each cell that the player turns over tells how far away it is.
class ActivityTreasureHuntLayer : public ActivityPage {
 public:
  explicit ActivityTreasureHuntLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_treasure_hunt.layout") {}

 private:
  void setUp() override {
    ui.setChild("title", ActivityComs::newCommonTitle(activity()));
    ui.setChild("board", newBoard());
    ui.setText("caption", getString(120501));  // the price of a turn
    ui.setText("free", getString(120502));     // free
    // The bar stays hidden until showPrice has data to fill it with.
    ui.setVisible("bar", false);
  }

  void shown() override {
    listen(EventType::ACTIVITY_TREASUREHUNT_UPDATE_EVENT, &ActivityTreasureHuntLayer::showBoard);
    listen(EventType::MONEY_CREDIT, &ActivityTreasureHuntLayer::showCredit);
    // The event tells of later changes, so the present credit is shown by hand.
    showCredit();
  }

  pv::Node::Ptr newBoard() {
    const auto sideOf = [this](const char* key) {
      // A side of 0 becomes 1 and one of 80 becomes 50, so there is at least one cell and never
      // more than 2500.
      return std::clamp(ActivityJson::intOf(viewData()[key]), 1, MOST_CELLS);
    };
    const int columns = sideOf("width"), rows = sideOf("height");
    const pv::Size size{columns * STEP, rows * STEP};
    const auto view = PVUI::newScrollView({.width = VIEW.width,
                                           .height = VIEW.height,
                                           .anchorPoint = PVUI::POINT_CENTER,
                                           .innerWidth = size.width,
                                           .innerHeight = size.height,
                                           .bounceEnabled = false});
    // The top left corner of the board, with y growing upwards. A board smaller than the view is
    // centred: 300 by 200 gives x = (720 - 300) / 2 = 210 and y = 360 - (360 - 200) / 2 = 280. One
    // of 900 by 500 fills the scrolled area, and its corner is at 0, 500.
    const pv::Point corner{std::max(0.0, VIEW.width - size.width) / 2,
                           std::max(VIEW.height, size.height) - std::max(0.0, VIEW.height - size.height) / 2};
    for (int row = 1; row <= rows; ++row)
      for (int column = 1; column <= columns; ++column) {
        // Cells are numbered from 0 along the rows, as gridData is read: with 6 columns, row 2 and
        // column 3 give 8. Rows and columns themselves count from 1, and go into the request that
        // way.
        const std::size_t index = cells_.size();
        // The callback gets the index because the cell does not exist yet when the callback is
        // made.
        const auto cell = pv::make<ChestCell>([this, index, row, column] { open(index, row, column); });
        // Half a step in from the corner, so that the position is the middle of the cell's square.
        cell->setPosition(corner + pv::Point{(column - 0.5) * STEP, (0.5 - row) * STEP});
        view->addChild(cells_.emplace_back(cell));
      }
    return view;
  }

  void showBoard() {
    if (!activity().treasureHunt) return;
    const std::vector<int>& grid = activity().treasureHunt->gridData;
    // The grid and the configured sides come from different sources and may differ in size, so the
    // loop stops at the shorter one.
    for (std::size_t i = 0; i < std::min(grid.size(), cells_.size()); ++i) cells_[i]->show(grid[i]);
    showPrice();
  }

  void showPrice() {
    if (!activity().treasureHunt) return;
    const TreasureHunt& hunt = *activity().treasureHunt;
    // A turn is free, paid in coins or, with any other unit, paid in diamonds. The first two show
    // how many turns are left; for diamonds that text is hidden.
    const bool isFree = hunt.useUnit == TreasureHunt::freeOpening;
    const bool isInCoins = hunt.useUnit == TreasureHunt::coinOpening;
    ui.setVisible("bar", true);
    ui.setVisible("free", isFree);
    ui.setVisible("turns", isFree || isInCoins);
    // %s of %s left
    ui.setText("turns",
               getString(120503, hunt.useTime, viewData()[isFree ? "free_time" : "gold_time"].toInteger()));
    ui.get("turns")->setPositionX(isFree ? 190 : 260);
    ui.setChild("price",
                isFree
                    ? nullptr
                    : UIPublic::newMoneyText(
                          {.anchorPoint = PVUI::POINT_LEFT_CENTER,
                           .unit = isInCoins ? EPriceUnit::EPriceUnitGoldBind : EPriceUnit::EPriceUnitDiamond,
                           .price = viewData()[isInCoins ? "cost_gold" : "cost_diamond"].toInteger(),
                           .margin = 4,
                           .style = {.moneyTextStyle = {.size = 24}}}));
    // The prompt goes as soon as the next turn has a price.
    if (!isFree) activityCache().removePromptTipByItem(activity());
  }

  void open(std::size_t index, int row, int column) {
    // Besides a running turn and an open cell, missing data also stops the tap, because the unit
    // of payment is read from it below.
    if (turning_ > 0 || !cells_[index]->isClosed() || !activity().treasureHunt) return;
    const auto onSuccess = [this, index](const Proto::Game::IActivityProxy::flipChest::Results& found) {
      onOpened(*cells_[index], found);
    };
    dispatchEvent(
        EventType::OPEN_GRID_TREASURE_HUNT,
        {.row = row, .col = column, .type = activity().treasureHunt->useUnit, .onSuccess = owned(onSuccess)});
  }

  void onOpened(ChestCell& cell, const Proto::Game::IActivityProxy::flipChest::Results& found) {
    // Counted before the turning starts and released first thing at its end, so the board is free
    // again before the alert appears.
    ++turning_;
    cell.turnTo(found.dis, [this, found] {
      --turning_;
      if (found.dis == ChestCell::CHEST) showChest(found.credit);
    });
    // The new numbers go into the cache first, and the price is drawn after that.
    activityCache().updateTreasureHuntData(activity().id, found.freeTime, found.goldTime);
    showPrice();
  }

  void showChest(std::int64_t credit) {
    AlertManager::show({.title = getString(120342),
                        .contentText = getString(120505, credit),  // you found it
                        .yes = true,
                        .yesText = getString(120506),
                        .mask = true,
                        .onClose = owned([this](const Alert::Event&) { askForProgress(activity().code); })});
  }

  /// Enough credit lights up the draw that is paid with it.
  void showCredit() {
    const std::int64_t credit = Cache::playerCache().getMoneyByUnit(EPriceUnit::EPriceUnitCredit);
    ui.setText("credit", getString(120504, credit));  // credit: %s
    // Without a known price nothing is asked for. Credit that just equals the price is enough.
    const auto& price = activityCache().luckyStarExCost;
    if (price && credit >= *price) askForProgress(EActiveType::EActiveTypeLuckyStarEx);
  }

  std::vector<std::shared_ptr<ChestCell>> cells_;  // row by row
  // Above 0 it blocks further taps.
  int turning_ = 0;                                // cells
};

ACTIVITY_PAGE(ActivityTreasureHuntLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateTreasureHunt});

}  // namespace
