/*
 * Lists the goals of a word-collecting activity, one row each, and refills the list from the
 * cache. setUp shows the goals without buttons, because goalsOf leaves their control at none. The
 * update event then makes update read progress and claim states anew and choose the controls. A
 * successful claim in WordRow sends the same event, so the list follows it the same way.
 */
#include <algorithm>

#include "app/gamebase/pvui/basic/TileList.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/CollectWord/WordRow.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

namespace {

std::vector<WordGoal> goalsOf(const ActivityInfo& activity) {
  std::vector<WordGoal> goals;
  for (const pv::Json& row : activity.viewData()["data"].list()) {
    const int type = ActivityJson::intOf(row["type"]);
    // The number is cast unchecked. One that WordGoal has no case for gets an empty description
    // and the default control.
    goals.push_back({.type = static_cast<WordGoal::Behavior>(type),
                     .condt = row["condt"].toInteger(),
                     .progress = Cache::activityCache().getCollectProgressByType(activity.id, type),
                     .code = ActivityJson::intOf(row["code"]),
                     .num = row["num"].toInteger()});
  }
  return goals;
}

/// Everyday deeds, each of which earns a word.
class CollectWordLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(ActivityComs::newCommonTitle(activity(), {.y = ActivityComs::listHeight}));
    list_ = PVUI::newTileList<WordGoal>(
        {.x = -12,
         .y = 6,
         .width = 740,
         .height = 702,
         .colCount = 1,
         .itemTemplate = [code = activity().code] { return pv::make<WordRow>(code); },
         .dataProvider = goalsOf(activity())});
    addChild(list_);
  }

  void shown() override {
    // Remembered before the update arrives, so that update can tell whether the list has been
    // moved since.
    placeBefore_ = list_->getPercent();
    listen(EventType::ACTIVITY_COLLECT_UPDATE_EVENT, &CollectWordLayer::update);
  }

  void update() {
    constexpr int claimed = 2;
    std::vector<WordGoal> goals = goalsOf(activity());
    // goalsOf builds new goals each time, so the control has to be found again for each of them,
    // from its fresh progress and the cached claim state.
    for (WordGoal& goal : goals)
      goal.control = goal.findControl(Cache::activityCache().getCollectStateByType(
                                          activity().id, static_cast<int>(goal.type)) == claimed);
    list_->setDataProvider(goals);
    // The first claimable goal, in list order. At index 3 it makes the list scroll to position 4.
    // The exchange below empties placeBefore_, so a second update in the same showing compares
    // nullopt with a number, finds them unequal and leaves the list where it is.
    const auto first = std::ranges::find(goals, WordGoal::Control::get, &WordGoal::control);
    // Only the answer to a showing scrolls, and only if the player hasn't done so meanwhile.
    if (std::exchange(placeBefore_, std::nullopt) == list_->getPercent() && first != goals.end())
      list_->setMinViewPos(static_cast<int>(first - goals.begin()) + 1);
  }

  std::shared_ptr<PVUI::TileList<WordGoal>> list_;
  std::optional<double> placeBefore_;  // of the list, from a showing to its first progress
};

ACTIVITY_PAGE(CollectWordLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateCollectWord,
                                 .height = ActivityComs::listHeight});

}  // namespace
