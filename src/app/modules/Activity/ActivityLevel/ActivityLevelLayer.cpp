#include "app/modules/Activity/ActivityLevel/ActivityLevelLayer.h"

#include "app/common/langReader.h"
#include "app/modules/Activity/ActivityLevel/ActivityLevelTemplate.h"
#include "app/modules/Activity/ActivityLevel/TierRow.h"
#include "app/modules/Activity/ActivityLevel/UpgradePanel.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "app/modules/Player/PlayerCache.h"

ACTIVITY_PAGE(ActivityLevelLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateRewardsStage,
                                   .height = ActivityComs::listHeight});

using enum EActiveType;

namespace {

double listHeightOf(EActiveType code) {
  if (Contests::ofCode(code)) return UpgradePanel::SIZE.height;
  return code == EActiveTypeAccumulateForSevenDay ? 777 : ActivityLevelTemplate::HEIGHT;
}

/// The amount that the player has recharged or spent so far.
pv::Node::Ptr newAmountLine(int textId, std::int64_t amount) {
  const auto line = PVUI::newNode({.width = ActivityComs::itemWidth, .height = 40});
  line->addChild(PVUI::newLabel({.x = 24,
                                 .y = 15,
                                 .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                 .text = langReader::getString(textId, amount),
                                 .style = {.size = 22}}));
  return line;
}

}  // namespace

void ActivityLevelLayer::setUp() {
  addChild(pv::make<ActivityLevelTemplate>(activity().id, listHeightOf(activity().code)));
}

void ActivityLevelLayer::shown() {
  EventDispatcher::dispatchEvent(EventType::ACTIVITY_UPDATE, {.id = activity().id, .itemData = newRows()});
}

std::vector<ActivityRow> ActivityLevelLayer::newRows() const {
  const ActivityPtr activity = shareActivity();
  std::vector<ActivityRow> rows = {{.itemData = activity}};
  if (const Contest* contest = Contests::ofCode(activity->code)) {
    rows.push_back({.creator = [kind = contest->kind, type = activity->activityType] {
      return pv::make<UpgradePanel>(UpgradePanelParams{.kind = kind, .activityType = type});
    }});
    return rows;
  }
  const bool isRecharge = activity->code == EActiveTypeAccumulateRecharge;
  if (isRecharge || activity->code == EActiveTypeAccumulateConsume) {
    const int textId = isRecharge ? 120255 : 120256;  // recharged; spent
    rows.push_back({.creator = [textId, amount = progress()["num"].toInteger()] {
      return newAmountLine(textId, amount);
    }});
  }
  int index = 0;
  for (ActivityInfo::Tier tier : activity->activityData) {
    if (isRecharge || activity->code == EActiveTypeAccumulateRechargeShape)
      tier.reward = FixedGiftBagConfig::parseRewards(tier.rewards, Cache::playerCache().getCareer());
    rows.push_back(
        {.creator = [activity, tier, place = ++index] { return pv::make<TierRow>(activity, tier, place); },
         .level = tier.condt});
  }
  return rows;
}
