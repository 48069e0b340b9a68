/*
 * Lists equipment goals, one row for each kind that the activity has. refresh() goes through
 * KINDS, lets nextOf() pick a goal of that kind, and turns its condition and the player's counts
 * into a Goal for GoalRow to show. The condition text does double duty: it is parsed for the kind,
 * count and level, and it also identifies the goal when its state is looked up and its reward
 * claimed.
 */
#include "app/common/GameDefConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/queries/EquipmentQueries.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/GoalPrice/GoalRow.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

using langReader::getString;

namespace {

// The values are the first number of a condition, so they must agree with the activity's data.
enum class GoalKind { strengthen = 1, suit, stars, colour, gems, runes, enchant };

struct KindRow {
  GoalKind kind = {};
  int textId = 0;
  int equipmentTab = 0;
};
// The order here is the order of the rows: enchanting comes last, although its number and its tab
// are 5.
constexpr KindRow KINDS[] = {
    {GoalKind::strengthen, 2076411, 1}, {GoalKind::suit, 2076412, 2}, {GoalKind::stars, 2076413, 3},
    {GoalKind::colour, 2076414, 4},     {GoalKind::gems, 2076416, 6}, {GoalKind::runes, 2076417, 7},
    {GoalKind::enchant, 2076415, 5},
};

/// "5#2#3": two gems of level 3.
struct Condition {
  GoalKind kind = {};
  std::int64_t count = 0;
  int level = 0;
};
Condition conditionOf(const pv::Json& condt) {
  std::vector<double> numbers = ActivityJson::numbersOf(condt, "#");
  // Missing numbers become 0, so the reads below stay in range. Kind 0 matches no row of KINDS,
  // and such a condition is passed over.
  numbers.resize(3);
  return {static_cast<GoalKind>(ActivityJson::intOf(numbers[0])), pv::Json(numbers[1]).toInteger(),
          ActivityJson::intOf(numbers[2])};
}

/// A suit without a name is known by its level.
std::string suitOf(int level) {
  const std::string name = featureQueries<EquipmentQueries>().getNameByLevel(level);
  return name.empty() ? getString(120312, level) : name;  // level %s
}

std::string descriptionOf(int textId, const Condition& goal) {
  switch (goal.kind) {
    // Texts about strengthening name a level only. The other kinds put the count first and then
    // the level, as a suit, a colour or a plain number.
    case GoalKind::strengthen:
      return getString(textId, goal.level);
    case GoalKind::suit:
      return getString(textId, goal.count, suitOf(goal.level));
    case GoalKind::colour:
      return getString(textId, goal.count,
                       GameDefConfig::getColor(goal.level, GameDefConfig::ColorForm::Name));
    default:
      return getString(textId, goal.count, goal.level);
  }
}

/// Rewards for equipment: of each kind the next one, or the last once all are claimed.
class GoalPriceLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(ActivityComs::newCommonTitle(activity(), {.y = ActivityComs::listHeight}));
    list_ = PVUI::newTileList<Goal>(
        {.width = ActivityComs::itemWidth, .height = 708, .colCount = 1, .itemTemplate = [] {
           return pv::make<GoalRow>();
         }});
    addChild(list_);
  }

  void refresh() override {
    std::vector<Goal> goals;
    auto counts = Cache::activityCache().getGoalPriceData(activity().id);
    for (const KindRow& kind : KINDS) {
      const ActivityInfo::Tier* tier = nextOf(kind.kind);
      if (!tier) continue;
      const Condition goal = conditionOf(tier->condt);
      // Counts are looked up by kind, then by level: for "5#2#3" this is the number under 5 and 3,
      // compared with the 2 that are needed.
      const std::int64_t current = counts[static_cast<int>(goal.kind)][goal.level];
      // The second text is used once the goal is reached, be it claimed or not.
      goals.push_back({.desc = descriptionOf(kind.textId, goal),
                       .progress = getString(current >= goal.count ? 120366 : 120365, current, goal.count),
                       .rewards = tier->reward,
                       .state = stateOf(*tier),
                       .condt = tier->condt,
                       .equipmentTab = kind.equipmentTab});
    }
    list_->setDataProvider(goals);
  }

  RewardState stateOf(const ActivityInfo::Tier& tier) const {
    return rewardStateOf(activity().id, tier.condt);
  }

  /// The next goal of a kind, or the last once all are claimed; null for a kind without goals.
  const ActivityInfo::Tier* nextOf(GoalKind kind) const {
    // Relies on the data listing the goals of a kind from first to last. With claimed, claimed,
    // claimable, in progress, it stops at the third; with all claimed, `next` is left on the last
    // one.
    const ActivityInfo::Tier* next = nullptr;
    for (const ActivityInfo::Tier& tier : activity().activityData) {
      if (conditionOf(tier.condt).kind != kind) continue;
      next = &tier;
      if (stateOf(tier) != RewardState::claimed) break;
    }
    return next;
  }

  std::shared_ptr<PVUI::TileList<Goal>> list_;
};

ACTIVITY_PAGE(GoalPriceLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateRewardsStage,
                               .codes = {EActiveType::EActiveTypeTargetReward},
                               .height = ActivityComs::listHeight});

}  // namespace
