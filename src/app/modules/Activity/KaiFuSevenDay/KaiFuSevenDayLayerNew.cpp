// The second window of the seven days: a page for each contest, and a bar that leads through the days.
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/ProgressBars.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/KaiFuSevenDay/ContestPager.h"
#include "app/modules/Activity/KaiFuSevenDay/KaiFuSevenDayCache.h"
#include "app/modules/Activity/KaiFuSevenDay/KaiFuSevenDayConditionLayer.h"
#include "app/modules/Activity/KaiFuSevenDay/StageRow.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

using Cache::activityCache;
using Cache::sevenDayCache;
using langReader::getString;

namespace {

constexpr double BAR_Y = 52, BAR_LEFT = 56, BAR_WIDTH = 614, STAGES_HEIGHT = 132, FOOT = 108;

/// The contests in the order of their days. The server may have dealt them out anew.
std::vector<Contest> contestsByDay() {
  struct Day {
    int day;
    Contest contest;
  };
  std::vector<Day> days;
  // Runs until ofKind() returns null, so it gathers all eight kinds, each with its own number as
  // its day for now.
  for (int kind = 1; const Contest* contest = Contests::ofKind(kind); ++kind)
    days.push_back({kind, *contest});
  const auto stagesOf = [](const Day& each) { return activityCache().getActivityByCode(each.contest.code); };
  // A view of the kinds 1 to 7, so a day written through it lands in `days`. The eighth kind keeps
  // day 8.
  const auto dealt = std::span(days).first(Contests::DAYS);
  // The server's days are used only if the stages of all seven kinds are known. Mixing them with
  // the assumed days could put two contests on one day.
  if (std::ranges::all_of(dealt, [&](const Day& each) { return stagesOf(each) != nullptr; }))
    for (Day& each : dealt) each.day = ActivityJson::intOf(stagesOf(each)->content["svn_day_which_day"]);
  // If kind 3 has day 1 and kind 1 has day 3, kind 3 comes first and kind 1 third. Equal days keep
  // the order of the kinds. Only the first seven are returned, since the bar has seven buttons.
  std::ranges::stable_sort(days, {}, &Day::day);
  std::vector<Contest> contests;
  for (const Day& each : std::span(days).first(Contests::DAYS)) contests.push_back(each.contest);
  return contests;
}

/// A contest with the stage that the player has to reach next.
class NextStagePage : public ContestPage {
 private:
  void setUp() override {
    ContestPage::setUp();
    count_ = PVUI::newLabel(
        {.x = 708, .y = 20, .anchorPoint = PVUI::POINT_RIGHT_CENTER, .style = {.size = 22, .outline = 2}});
    addChild(count_);
    row_ = pv::make<StageRow>(716, [this] { showAll(); });
    // The height is 6 - 132 = -126, so the row hangs below the page. The pager adds STAGES_HEIGHT
    // to its page height to make room for it.
    row_->setPosition(5, 6 - STAGES_HEIGHT);
    addChild(row_);
  }

  // Needs state().stages to be set. Fills the row with the first stage whose reward has not been
  // claimed.
  void showStages() override {
    const ActivityInfo& stages = *state().stages;
    const auto& tiers = stages.activityData;
    row_->setVisible(!tiers.empty());
    // Without a stage there is nothing to show, and tiers.back() below needs at least one.
    if (tiers.empty()) return;
    const auto isTaken = [&](const ActivityInfo::Tier& tier) {
      return rewardStateOf(stages.id, tier.condt) == RewardState::claimed;
    };
    const auto next = std::ranges::find_if_not(tiers, isTaken);
    // The position of the first unclaimed stage equals the number of claimed ones before it. If
    // the first three of ten are claimed, this says 3 of 10.
    count_->setText(getString(2071050, next - tiers.begin(), tiers.size()));  // claimed: %s of %s
    // Once every reward has been claimed, the last stage stays on show.
    StageReward row = stageRewardOf(next == tiers.end() ? tiers.back() : *next, stages, state().contest);
    // The row's button then opens the full list through showAll(), so its caption names that list.
    if (row.btnState == RewardState::inProgress) row.caption = getString(2071060);  // all stages
    if (row.rewards.size() > 1) row.rewards.resize(1);
    row_->setState(row);
  }

  void showAll() { all_ = showSevenDayConditions(state().stages, state().contest); }
  void exited() override {
    ContestPage::exited();
    // The list is a window of its own and would otherwise stay when this page goes. The weak
    // pointer is null if it has already closed and been freed.
    if (const auto all = all_.lock()) all->removeFromParent();
  }

  std::shared_ptr<PVUI::Label> count_;
  std::shared_ptr<StageRow> row_;
  std::weak_ptr<pv::Node> all_;
};

/// A day on the bar: its contest, and whether it is over.
class DayButton : public Component {
 public:
  explicit DayButton(std::function<void()> onTap)
      : Component("0_UIEdit/seven_day_button.layout"), onTap_(std::move(onTap)) {}

  void show(const Contest& contest, bool isOver) {
    ui.setPicture("icon", contest.icon());
    ui.setVisible("over", isOver);
  }
  void setSelected(bool isSelected) { ui.setVisible("ring", isSelected); }

 private:
  void setUp() override { ui.onTap("plate", onTap_); }

  std::function<void()> onTap_;
};

// Links the bar to the pages: a tapped button turns to the page of its number, and pageTurned()
// moves the ring to the button of the page now shown. Pages and days therefore have to share one
// numbering, from 1 to 7.
class SevenDayPager : public ContestPager {
 public:
  explicit SevenDayPager(std::int64_t stagesId)
      : ContestPager(ContestPage::SIZE.height + STAGES_HEIGHT, FOOT, stagesId) {}

 private:
  void setUp() override {
    bar_ = UIPublic::newProgressBar6({.x = BAR_LEFT + BAR_WIDTH / 2,
                                      .y = BAR_Y,
                                      .width = BAR_WIDTH,
                                      .value = 0,
                                      .maxValue = Contests::DAYS - 1});
    addChild(bar_);
    for (int day = 1; day <= Contests::DAYS; ++day) {
      const auto button = pv::make<DayButton>([this, day] { turnTo(day); });
      button->setName("day_" + std::to_string(day));
      button->setAnchorPoint(PVUI::POINT_CENTER);
      // Spreads the buttons evenly over the bar: day 1 is at 56, day 4 at 363 and day 7 at 670.
      button->setPosition(BAR_LEFT + BAR_WIDTH * (day - 1) / (Contests::DAYS - 1), BAR_Y);
      addChild(button);
      buttons_.push_back(button);
    }
    // The base is set up last, so that bar_ and buttons_ exist for anything it calls in turn.
    ContestPager::setUp();
  }

  void load() override {
    // Shows what the cache already holds before any answer arrives.
    update();
    int page = 0;
    for (const Contest& contest : contestsByDay()) {
      ++page;
      // The page's number doubles as the day whose age is checked.
      fetch(page, contest, sevenDayCache().isOutdated(page));
    }
  }

  std::vector<ContestPage::State> newPages() override {
    std::vector<ContestPage::State> pages;
    for (const Contest& contest : contestsByDay())
      pages.push_back(newContestState(contest, static_cast<int>(pages.size()) + 1));
    return pages;
  }

  void shown(const std::vector<ContestPage::State>& pages, int currentPage) override {
    // contestsByDay() returns seven contests, so there is a button for each page.
    for (std::size_t at = 0; at < pages.size(); ++at) buttons_[at]->show(pages[at].contest, pages[at].isOver);
    // The bar counts gaps and not pages: page 1 leaves it empty and page 7 fills it.
    bar_->setValue(currentPage - 1);
  }

  std::shared_ptr<ContestPage> newPage() override { return pv::make<NextStagePage>(); }
  void pageTurned(int page) override {
    int day = 0;
    for (const auto& button : buttons_) button->setSelected(++day == page);
  }

  std::shared_ptr<PVUI::ProgressBar> bar_;
  std::vector<std::shared_ptr<DayButton>> buttons_;
};

pv::Node::Ptr newSecondSevenDayWindow(const ActivityOpening& opening) {
  return newContestWindow(pv::make<SevenDayPager>(stagesIdOf(opening)));
}

ACTIVITY_WINDOW(newSecondSevenDayWindow, {.activityType = "navbar_wing"});

}  // namespace
