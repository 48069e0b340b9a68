/*
 * Lists all stages of one contest in a window of its own, ordered by the state of their rewards.
 * showSevenDayConditions() creates the window and passes it to the module manager. refresh()
 * rebuilds the whole list on entering and again whenever ECmdGateActiveMsg arrives, until the
 * window exits. A row's button can lead to the screen where the contest's kind is raised, which
 * also closes this window.
 */
#include "app/modules/Activity/KaiFuSevenDay/KaiFuSevenDayConditionLayer.h"

#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Activity/KaiFuSevenDay/StageRow.h"
#include "schema/remote/command.h"

using langReader::getString;

namespace {

constexpr pv::Size WINDOW{740, 680}, LIST{704, 602};

class Conditions : public Component {
 public:
  Conditions(ActivityPtr stages, const Contest& contest) : stages_(std::move(stages)), contest_(contest) {}

 private:
  void setUp() override {
    const auto window = PVUI::newWindow({.width = WINDOW.width,
                                         .height = WINDOW.height,
                                         .title = getString(2071060),  // the rewards of the stages
                                         .titleLayout = PVUI::WinTitleLayout::CENTER,
                                         .blackScreen = true,
                                         .isOrangeStyle = true,
                                         .isBigInnerBorderFrame = true,
                                         .onClose = [this](PVUI::Window&) { removeFromParent(); }});
    list_ = PVUI::newTileList<StageReward>(
        {.x = 18, .y = 18, .width = LIST.width, .height = LIST.height, .colCount = 1, .itemTemplate = [this] {
           return pv::make<StageRow>(LIST.width, [this] { go(); });
         }});
    window->addChild(list_);
    addChild(window);
  }
  void entered() override {
    listen(Proto::Command::EGateCommand::ECmdGateActiveMsg, &Conditions::refresh);
    refresh();
  }
  void exited() override { cancelAll(); }

  void go() {
    // The jump comes first because removing the window may destroy this object, and contest_ with
    // it.
    Contests::jumpDiffrentModel(contest_.kind);
    removeFromParent();
  }

  void refresh() {
    std::vector<StageReward> rows;
    for (const ActivityInfo::Tier& tier : stages_->activityData) {
      StageReward row = stageRewardOf(tier, *stages_, contest_);
      // A row shows one reward at most. The check leaves an empty list empty, where resize(1)
      // alone would add a blank reward.
      if (row.rewards.size() > 1) row.rewards.resize(1);
      rows.push_back(std::move(row));
    }
    // Higher states come first. The sort is stable, so stages in the same state keep the order of
    // the configuration.
    std::ranges::stable_sort(rows, std::greater(), &StageReward::btnState);
    list_->setDataProvider(rows);
  }

  ActivityPtr stages_;
  Contest contest_;
  std::shared_ptr<PVUI::TileList<StageReward>> list_;
};

}  // namespace

// The returned node lets the caller close the window early, as NextStagePage does when it exits.
std::shared_ptr<pv::Node> showSevenDayConditions(const ActivityPtr& stages, const Contest& contest) {
  const auto conditions = pv::make<Conditions>(stages, contest);
  ModuleManager::showWindow(conditions);
  return conditions;
}
