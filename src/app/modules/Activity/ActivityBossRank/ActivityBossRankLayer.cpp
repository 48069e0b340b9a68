/*
 * Shows the boss kill ranking as an activity page. Setting up adds the shared ranking template
 * with its header and a button that leads to the bosses; each showing then merges the cached
 * ranking with the configured reward places and sends the rows, the player's rank and the kill
 * count as one update event. The event carries the activity's id. Nothing here requests the
 * ranking.
 */
#include "app/common/langReader.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityRank/ActivityRankTemplate.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/RankRow.h"
#include "app/modules/MainUI/Unlocks.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

using langReader::getString;
using pv::Json;

namespace {

void openBosses() {
  const GuideItem feature = Unlocks::find("bossWorld");
  if (Unlocks::hasLevel(feature))
    openModule(ModuleType::BOSS);
  else
    MsgManager::showRollTipsMsg(getString(105530, feature.level));  // from that level on
}

/// The toplist of those who have killed the most bosses. A push that comes meanwhile shows at the next
/// showing.
class ActivityBossRankLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(pv::make<ActivityRankTemplate>(
        shareActivity(),
        ActivityRankTemplate::Params{
            .header = {.src = "toplist_boss", .titleSrc = "boss_rank_title", .conditionId = 120453},
            .buttonText = getString(2071014),  // go there
            .onButton = openBosses}));
  }

  void shown() override {
    const auto list = Cache::activityCache().bossRankData.value_or(Proto::Game::SSeqKillBossInfo{});
    const Json::List& places = viewData()["rewards"].list();
    // The threshold for places that name none of their own.
    const double usualCondt = viewData()["condt"].toNumber();
    std::string myRank = getString(120458);  // not ranked
    // my kills: %s
    EventType::ActivityUpdate update{
        .id = activity().id, .isReach = true, .myValueText = getString(120457, list.killNum)};
    // Runs to the longer of the two lists. With 3 reward places and 1 ranked player, rows 2 and 3
    // are vacant; with 1 place and 3 players, the last two rows use the usual threshold.
    for (std::size_t index = 0; index < std::max(places.size(), list.killBossInfos.size()); ++index) {
      const Json place = index < places.size() ? places[index] : Json();
      const double condt = place["condt"].toNumber(usualCondt);
      // The rank for a vacant row, counted from 1. An entry from the server overwrites it with its
      // own rank.
      ActivityStores::SKillBossInfo holder{.rank = static_cast<int>(index) + 1};
      if (index < list.killBossInfos.size()) {
        holder = list.killBossInfos[index];
        if (MapDefines::EntityUtil::isSameEntity(holder.minPlayer.entityId,
                                                 Cache::playerCache().getEntityId()))
          myRank = std::to_string(holder.rank);
      } else {
        holder.minPlayer.name = getString(2071047);  // vacant
      }
      // With a threshold of 50, a player with 60 kills shows the 60, one with 40 shows the 50
      // still to be reached. The index test keeps a vacant row from counting as reached when the
      // threshold is 0.
      const bool isReached = index < list.killBossInfos.size() && holder.killNum >= condt;
      // killed: %s; kill %s
      const std::string target = isReached ? getString(120455, holder.killNum) : getString(120454, condt);
      // Captures by value, since the row may be built after this loop's variables are gone.
      update.itemData.push_back({.creator = [=] {
        return newRankRow({rankCell(80, holder.rank), playerCell(230, holder.minPlayer),
                           textCell(212, target),
                           rewardCell(200, ActivityJson::rewardsOf(place["rewards"]))});
      }});
    }
    update.myRankText = getString(120456, myRank);  // my rank: %s
    EventDispatcher::dispatchEvent(EventType::ACTIVITY_UPDATE, update);
  }
};

ACTIVITY_PAGE(ActivityBossRankLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateKillBossToplist,
                                      .codes = {EActiveType::EActiveTypeKillBossToplist},
                                      .height = ActivityComs::listHeight,
                                      .asksProgress = false});

}  // namespace
