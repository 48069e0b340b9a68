/*
 * Feeds the page of staged rewards: it decides which rows there are, while `ActivityLevelTemplate`
 * builds and scrolls them. `setUp` adds that body, and `shown` sends it the rows through
 * `ACTIVITY_UPDATE`, marked with the activity's id. Rows travel as creator functions, so their
 * nodes come into being when the body calls them. Progress reaches this class only for the line
 * with the amount.
 */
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
  // A contest is tested first, since its single panel needs its own full height.
  if (Contests::ofCode(code)) return UpgradePanel::SIZE.height;
  return code == EActiveTypeAccumulateForSevenDay ? 777 : ActivityLevelTemplate::HEIGHT;
}

}  // namespace

void ActivityLevelLayer::setUp() {
  addChild(pv::make<ActivityLevelTemplate>(activity().id, listHeightOf(activity().code)));
}

void ActivityLevelLayer::shown() {
  EventDispatcher::dispatchEvent(EventType::ACTIVITY_UPDATE, {.id = activity().id, .itemData = newRows()});
}

void ActivityLevelLayer::refresh() {
  // The label exists only once the creator of the amount line has run, and for the two codes that
  // have one.
  if (!amount_) return;
  const int textId = activity().code == EActiveTypeAccumulateRecharge ? 120255 : 120256;  // recharged; spent
  amount_->setText(langReader::getString(textId, progress()["num"].toInteger()));
}

pv::Node::Ptr ActivityLevelLayer::newAmountLine() {
  const auto line = PVUI::newNode({.width = ActivityComs::itemWidth, .height = 40});
  amount_ = PVUI::newLabel({.x = 24, .y = 15, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 22}});
  line->addChild(amount_);
  // Fills the new label at once; otherwise it would stay blank until the next progress.
  refresh();
  return line;
}

std::vector<ActivityRow> ActivityLevelLayer::newRows() {
  const ActivityPtr activity = shareActivity();
  // The first row carries only the activity, from which the body makes the header.
  std::vector<ActivityRow> rows = {{.itemData = activity}};
  if (const Contest* contest = Contests::ofCode(activity->code)) {
    // One panel stands for all tiers of a contest. It gets copies of the kind and the key, so the
    // creator does not depend on this page.
    rows.push_back({.creator = [kind = contest->kind, type = activity->activityType] {
      return pv::make<UpgradePanel>(UpgradePanelParams{.kind = kind, .activityType = type});
    }});
    return rows;
  }
  const bool isRecharge = activity->code == EActiveTypeAccumulateRecharge;
  if (isRecharge || activity->code == EActiveTypeAccumulateConsume)
    rows.push_back({.creator = [this] { return newAmountLine(); }});
  int index = 0;
  // Each tier is a copy, so the rewards put in below do not alter the activity's own data.
  for (ActivityInfo::Tier tier : activity->activityData) {
    // For these two codes the text is read again for the player's career; other tiers keep the
    // rewards read for every career.
    if (isRecharge || activity->code == EActiveTypeAccumulateRechargeShape)
      tier.reward = FixedGiftBagConfig::parseRewards(tier.rewards, Cache::playerCache().getCareer());
    // The increment runs when the creator is made, so the first tier gets place 1 whenever its
    // node is built.
    rows.push_back(
        {.creator = [activity, tier, place = ++index] { return pv::make<TierRow>(activity, tier, place); },
         .level = tier.condt});
  }
  return rows;
}
