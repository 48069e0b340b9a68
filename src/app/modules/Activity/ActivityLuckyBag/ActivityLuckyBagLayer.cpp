/*
 * Shows one bag for each rate in the activity's data, paired by position with the amount that the
 * progress holds for that day. A tick each second works out the current day from the server's
 * clock and rewrites the time that is left. The list is rebuilt by refresh(), which the tick calls
 * only when the day has changed.
 */
#include <cmath>

#include "app/common/GlobalUtil.h"
#include "app/common/TimeUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"

using langReader::getString;

namespace {

/// What one day returns of the amount that was spent on it.
struct Bag {
  int day = 0;
  double rate = 0;  // percent
  std::int64_t amount = 0;
  bool isToday = false;

  bool operator==(const Bag&) const = default;
  // Rounds up, so a fraction counts as a whole: 150 at 15 percent is 22.5 and gives 23.
  double returned() const { return std::ceil(static_cast<double>(amount) * rate / 100); }
};

/// A large number, followed by a diamond.
pv::Node::Ptr newReturned(double diamonds) {
  const auto row = PVUI::newHBox(PVUI::centeredRow(4, 0, 0, PVUI::POINT_CENTER));
  row->addChild(PVUI::newBMFontLabel(
      {.text = numberText(diamonds), .style = {.font = UIPublic::artFont("daily_rebate")}}));
  row->addChild(
      PVUI::newImage({.style = {.src = ResManager::getRes(ResType::PUBLIC, "icon_money_diamond")}}));
  row->forceDoLayout();
  return row;
}

/// A bag for each day of the activity, with what it returns after the end.
class ActivityLuckyBagLayer : public ActivityPage {
 public:
  explicit ActivityLuckyBagLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_lucky_bag.layout") {}

 private:
  void setUp() override {
    const auto title = PVUI::newBMFontLabel({.anchorPoint = PVUI::POINT_LEFT_CENTER,
                                             .text = getString(130001),  // the lucky bag
                                             .style = {.font = UIPublic::artFont("activity_loop_title")}});
    title->setScale(1.2);
    ui.setChild("title", title);
    ui.setText("rule", getString(130000));  // a share of each day's ingots comes back
    const auto fillBag = [this](const Layout& cell, const Bag& bag) { fill(cell, bag); };
    list_ = PVUI::newTileList<Bag>(
        {.height = 420,
         .colCount = 3,
         .itemRowGap = 10,
         .itemColGap = 5,
         .itemTemplate = PVUI::rowsFrom<Bag>("0_UIEdit/activity_lucky_bag_cell.layout", fillBag)});
    ui.setChild("bags", list_);
  }

  void shown() override {
    schedule([this] { tick(); }, 1);
    // The direct call fills in the day and the time without relying on the timer for the first
    // display.
    tick();
  }

  void refresh() override {
    // Without progress there are no amounts to show. dayInView_ stays as it was, so the scroll to
    // today is still due at the first refresh that has them.
    if (progress().isNull()) return;
    std::vector<Bag> bags;
    for (const pv::Json& rule : viewData()["data"].list()) {
      // The number of bags so far is the index of the amount, and one more is the day. For the
      // third rule the size is 2, so it reads entry 2 and makes day 3.
      const std::int64_t amount = progress()["condt_arry"].at(bags.size()).toInteger();
      const int day = static_cast<int>(bags.size()) + 1;
      bags.push_back({day, rule["rate"].toNumber(), amount, day == today_});
    }
    list_->setDataProvider(std::move(bags));
    // Scrolls only when the day differs from the one last scrolled to, so a refresh within the
    // same day asks for no scroll.
    if (std::exchange(dayInView_, today_) != today_) list_->setMinViewPos(static_cast<int>(today_));
  }

  void tick() {
    const std::int64_t today =
        Define::luckyBagDay(activity().serverValue.startDt, Cache::serverTimeCache().getServerTime());
    // The new day is stored before refresh() runs, because refresh() marks today's bag by it.
    if (std::exchange(today_, today) != today) refresh();
    const std::int64_t left = GlobalUtil::getLeftTime(activity().serverValue.endDt);
    ui.setText("time", left == 0 ? getString(2071058)                                  // it has ended
                                 : getString(120464, TimeUtil::getFormatTime(left)));  // %s left
  }

  void fill(const Layout& cell, const Bag& bag) const {
    cell.setText("day", getString(130002, langReader::getChineseNumString(bag.day)));  // day %s
    cell.setChild("returned", newReturned(bag.returned()));
    cell.setText("rate", getString(130003, bag.rate));      // %s%% come back
    cell.setText("amount", getString(130004, bag.amount));  // spent: %s
    cell.setVisible("today", bag.isToday);
  }

  std::shared_ptr<PVUI::TileList<Bag>> list_;
  // Both are 0 before the first tick. No bag has that day, as the days count from 1.
  std::int64_t today_ = 0, dayInView_ = 0;
};

ACTIVITY_PAGE(ActivityLuckyBagLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateConsumePackage});

}  // namespace
