/*
 * Shows two recharge activities on one page: its own as a grid of amounts by days, and the daily
 * one as a list below. newGrid and newDailyRows turn the tiers of the view data into rows, and
 * refresh fills both lists with them. The daily activity is looked up in the cache at each use,
 * since it may be absent; its list is then empty and the amount 0. Progress messages for it lead
 * to a refresh here.
 */
#include <map>
#include <set>

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/globalvar/AgentConfig.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ContinueRecharge/RechargeRow.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/command.h"

using langReader::getString;
using pv::Json;
using enum EActiveType;

namespace {

// The number of cells in a row of each list. Their layouts need as many "cell_" places, and the
// page needs a "day_" text for each of the DAY_CELLS.
constexpr std::size_t DAY_CELLS = 3, DAILY_CELLS = 4;

// The state is read at this moment, so a row goes out of date until the next refresh builds it
// anew. condt is kept as it came, because the claim sends it back.
RechargeReward rechargeReward(const ActivityInfo& activity, const Json& condt, const Reward& reward) {
  return {reward, rewardStateOf(activity.id, condt), activity.code, condt};
}

/// The rewards by amount, and beside each other by the number of days.
struct Grid {
  std::vector<double> days;  // of the columns
  std::vector<RechargeRowData> rows;
};

// The map and the set are sorted, so rows and columns come out ascending whatever the order of the
// tiers. The tiers "100#3", "100#7" and "500#3" give the columns 3 and 7 and the rows 100 and 500,
// with an empty second cell in the row of 500.
Grid newGrid(const ActivityInfo& activity) {
  std::map<double, std::map<double, RechargeReward>> byAmount;
  std::set<double> days;
  for (const Json& tier : activity.viewData()["data"].list()) {
    const auto condition = ActivityJson::numbersOf(tier["condt"], "#");  // the amount, the days
    const auto rewards = ActivityJson::rewardsOf(tier["rewards"]);
    // Skipped before its day is noted, so that a malformed tier adds no empty column. The check
    // also makes condition[1] and front() below valid.
    if (condition.size() != 2 || rewards.empty()) continue;
    days.insert(condition[1]);
    // One cell holds one reward: the first of the tier. A later tier with the same amount and days
    // replaces an earlier one.
    byAmount[condition[0]][condition[1]] = rechargeReward(activity, tier["condt"], rewards.front());
  }
  Grid grid{.days = {days.begin(), days.end()}};
  // The days are in ascending order, so the largest are cut: 1, 3, 7 and 15 become 1, 3 and 7. An
  // amount that has rewards just for the days cut off keeps its row, with empty cells.
  if (grid.days.size() > DAY_CELLS) grid.days.resize(DAY_CELLS);
  for (const auto& [amount, byDays] : byAmount) {
    RechargeRowData& row = grid.rows.emplace_back(RechargeRowData{.title = numberText(amount)});
    for (const double day : grid.days) {
      // A missing combination still takes up its place as nullopt; otherwise the rewards after it
      // would slide under the wrong day.
      const auto reward = byDays.find(day);
      row.rewards.push_back(reward == byDays.end() ? std::nullopt : std::optional(reward->second));
    }
  }
  return grid;
}

std::vector<RechargeRowData> newDailyRows(const ActivityInfo& activity) {
  std::vector<RechargeRowData> rows;
  for (const Json& tier : activity.viewData()["data"].list()) {
    // A text goes into the title as it is, any other kind of value as printed JSON.
    const Json& condt = tier["condt"];
    // charge %s ingots to claim
    RechargeRowData& row = rows.emplace_back(
        RechargeRowData{.title = getString(120557, condt.isText() ? condt.toText() : condt.print())});
    // Unlike in the grid, each reward of the tier gets a cell. They share the tier's condt, and so
    // their state too.
    for (const Reward& reward : ActivityJson::rewardsOf(tier["rewards"]))
      row.rewards.emplace_back(rechargeReward(activity, condt, reward));
  }
  return rows;
}

/// Rewards for recharging on several days, above those for today. These are two activities: the second has
/// no tab of its own.
class ContinueRechargeLayer : public ActivityPage {
 public:
  explicit ContinueRechargeLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_continue_recharge.layout") {}

 private:
  void setUp() override {
    ui.setText("slogan_1", getString(120550));  // recharge every day
    ui.setText("slogan_2", getString(120551));  // recharge on several days
    ui.setText("header", getString(120554));    // amount
    ui.setText("today", getString(120552));     // recharged today
    ui.setText("exchange", getString(120553));  // exchange for stage stones
    ui.setText("recharge", getString(120446));  // recharge
    ui.setChild("time", ActivityComs::newTimePlate(ui.get("banner")->getContentSize(), activity()));
    // Hides the recharge button during a store review; its tap handler is set in either case.
    ui.setVisible("recharge", !agentConfig().isInStoreReview());
    ui.onTap("recharge", openRecharge);
    ui.onTap("exchange", exchange);
    grid_ = newList("grid", {716, 326}, "0_UIEdit/activity_continue_row.layout", DAY_CELLS, 66);
    daily_ = newList("daily", {716, 286}, "0_UIEdit/activity_daily_row.layout", DAILY_CELLS, 56);
  }

  using List = std::shared_ptr<PVUI::TileList<RechargeRowData>>;
  List newList(const char* place, pv::Size size, const char* rowLayout, std::size_t cells, double cellSize) {
    // The template is called after this method may have returned, so it captures its values by
    // copy. rowLayout is copied as a pointer, which is fine for the string literals passed in
    // setUp.
    const auto list = PVUI::newTileList<RechargeRowData>(
        {.width = size.width, .height = size.height, .colCount = 1, .itemTemplate = [=] {
           return pv::make<RechargeRow>(rowLayout, cells, cellSize);
         }});
    ui.setChild(place, list);
    return list;
  }

  void shown() override {
    listen(Proto::Command::EGateCommand::ECmdGateActiveMsg, &ContinueRechargeLayer::onProgress);
  }
  void onProgress(const Proto::Public::SActiveMsg& message) {
    const ActivityPtr daily = Cache::activityCache().getActivityByCode(EActiveTypeDailyReCharge);
    // Messages about other activities are ignored here, and so are all messages while the daily
    // activity is not in the cache.
    if (daily && message.activeId == daily->id) refresh();
  }

  void refresh() override {
    const Grid grid = newGrid(activity());
    // Runs over all columns of the layout, not just the days found, so that the heading of an
    // unused column is emptied.
    for (std::size_t i = 0; i < DAY_CELLS; ++i)
      ui.setText("day_" + std::to_string(i + 1),
                 i < grid.days.size() ? getString(120555, grid.days[i]) : "");  // over %s days
    grid_->setDataProvider(grid.rows);
    const ActivityPtr daily = Cache::activityCache().getActivityByCode(EActiveTypeDailyReCharge);
    daily_->setDataProvider(daily ? newDailyRows(*daily) : std::vector<RechargeRowData>());
    ui.setText("amount", daily ? daily->msg["num"].toInteger() : 0);
  }

  static void exchange() {
    // The exchange belongs to a third activity, so the module opens only while that one is in the
    // cache.
    if (!Cache::activityCache().getActivityByCode(EActiveTypeUpgradeChange))
      return MsgManager::showRollTipsMsg(getString(120412));  // it has ended
    openModule(ModuleType::EXCHANGE);
  }

  List grid_, daily_;
};

ACTIVITY_PAGE(ContinueRechargeLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateContinueRecharge,
                                      .height = ActivityComs::listHeight,
                                      .alsoAsks = {EActiveTypeDailyReCharge}});

}  // namespace
