// The third window of the seven days: a page for each contest, that of power among them, with all its stages.
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/KaiFuSevenDay/ContestPager.h"
#include "app/modules/Activity/KaiFuSevenDay/StageRow.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"

using Cache::activityCache;
using langReader::getString;

namespace {

constexpr pv::Size LIST{716, 480};

class AllStagesPage : public ContestPage {
 private:
  void setUp() override {
    ContestPage::setUp();
    list_ = PVUI::newTileList<StageReward>({.x = 5,
                                            .y = -4 - LIST.height,
                                            .width = LIST.width,
                                            .height = LIST.height,
                                            .colCount = 1,
                                            .itemTemplate = [this] {
                                              return pv::make<StageRow>(LIST.width, [this] {
                                                Contests::jumpDiffrentModel(state().contest.kind);
                                              });
                                            }});
    addChild(list_);
  }

  void showStages() override {
    std::vector<StageReward> rows;
    for (const ActivityInfo::Tier& tier : state().stages->activityData) {
      StageReward row = stageRewardOf(tier, *state().stages, state().contest);
      const StageProgress progress = progressTo(tier, state().contest);
      row.desc =
          getString(progress.isReached ? 2071061 : 2071062, progress.kind, progress.current, progress.target);
      if (row.btnState == RewardState::inProgress) row.caption = captionNow();
      rows.push_back(std::move(row));
    }
    std::ranges::stable_sort(rows, std::greater(), &StageReward::btnState);
    list_->setDataProvider(rows);
  }

  /// Tells why a stage can't be reached, or leads to where it can.
  std::string captionNow() const {
    const std::int64_t now = Cache::serverTimeCache().getServerTime();
    const auto& time = state().stages->serverValue;
    return getString(now < time.startDt ? 2071066 : now >= time.endDt ? 2071067 : 2071014);
  }

  std::shared_ptr<PVUI::TileList<StageReward>> list_;
};

/// A contest and its day in the server's list.
struct ListedContest {
  int index = 0;
  Contest contest;
};

/// The seven kinds and that of power. One that the server doesn't list has the day of its row.
std::vector<ListedContest> listedContests() {
  std::vector<ListedContest> contests;
  for (int kind = 1; kind <= Contests::DAYS; ++kind) contests.push_back({kind, *Contests::ofKind(kind)});
  contests.push_back({Contests::DAYS + 1, Contests::power()});
  for (const auto& [day, codes] : activityCache().sevenCodeMap) {
    if (codes.empty()) continue;
    const auto first = static_cast<EActiveType>(codes.front());
    const auto listed = std::ranges::find_if(contests, [&](const ListedContest& each) {
      return each.contest.code == first || each.contest.tCode == first;
    });
    if (listed != contests.end()) listed->index = day;
  }
  return contests;
}

class AllContestsPager : public ContestPager {
 public:
  explicit AllContestsPager(std::int64_t stagesId)
      : ContestPager(ContestPage::SIZE.height + LIST.height + 8, 0, stagesId) {}

 private:
  void entered() override {
    ContestPager::entered();
    listen(EventType::ACTIVITY_SEVENDAY_NEW2, &AllContestsPager::begin);
  }

  void load() override {
    if (activityCache().sevenCodeMap.empty()) return closeModule(ModuleType::ACTIVITY);
    update();
    for (const ListedContest& each : listedContests()) fetch(each.index, each.contest, /*isOutdated=*/false);
  }

  /// The pages in the order that the server gives the contests, once all are known.
  std::vector<ContestPage::State> newPages() override {
    std::vector<ContestPage::State> pages;
    for (const ListedContest& each : listedContests())
      pages.push_back(newContestState(each.contest, static_cast<int>(pages.size()) + 1));
    knowsAll_ =
        std::ranges::all_of(pages, [](const ContestPage::State& page) { return page.stages != nullptr; });
    if (knowsAll_) {
      for (ContestPage::State& page : pages)
        page.day = ActivityJson::intOf(page.stages->content["show_position"]);
      std::ranges::sort(
          pages, {}, [](const ContestPage::State& page) { return std::pair(page.day, page.contest.code); });
    }
    std::erase_if(pages, [](const ContestPage::State& page) { return !page.stages && !page.toplist; });
    return pages;
  }

  /// Before all contests are known, that of power, which runs on every day, would pass for today's.
  bool knowsAll() const override { return knowsAll_; }

  std::shared_ptr<ContestPage> newPage() override { return pv::make<AllStagesPage>(); }

  bool knowsAll_ = false;
};

pv::Node::Ptr newThirdSevenDayWindow(const ActivityOpening& opening) {
  return newContestWindow(pv::make<AllContestsPager>(stagesIdOf(opening)));
}

ACTIVITY_WINDOW(newThirdSevenDayWindow, {.activityType = "navbar_wing_new"});

}  // namespace
