#include "app/modules/Activity/ActivityRank/RankItem.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "app/modules/Activity/Kit/RankRow.h"

using langReader::getString;
using enum RankKind;

namespace {

struct StageText {
  RankKind kind;
  int textId;   // the player's own stage and star
  int contest;  // the kind of contest that raises it
};
constexpr StageText STAGE_TEXTS[] = {{RANK_PET_STAGE, 120283, 7},
                                     {RANK_WING_STAGE, 120284, 3},
                                     {RANK_FOOT_STAGE, 120285, 6},
                                     {RANK_HALO_STAGE, 120286, 5},
                                     {RANK_LIGHT_STAGE, 120287, 4}};

bool reaches(const RankEntry* entry, const ActivityInfo::RankReward& reward) {
  return entry && static_cast<double>(entry->valueOne) >= reward.condt;
}

void addRows(std::vector<ActivityRow>& rows, const ActivityInfo::RankRewards& rewards, RankKind kind,
             const RankList* list) {
  int position = 0;
  for (const auto& [place, reward] : rewards) {
    if (place != ++position) return;
    const RankEntry* entry = list ? list->at(place) : nullptr;
    const bool isReached = reaches(entry, reward);
    RankRowValue row{.rank = entry && entry->rank > 0 ? entry->rank : place, .reward = reward.reward};
    if (isReached) row.roleName = entry->ownerName;
    row.powerTarget =
        (isReached ? stageText(static_cast<double>(entry->valueOne)) : "--") + "/" + stageText(reward.condt);
    rows.push_back(newToplistRow(kind, std::move(row)));
  }
}

}  // namespace

std::string stageText(double condt) {
  const std::int64_t whole = pv::Json(condt).toInteger();
  return getString(106507, whole / 100, whole % 100);  // stage %s, star %s
}

ActivityRow newToplistRow(RankKind kind, RankRowValue value) {
  const bool isNarrow = Cache::rankCache().getTemplateType(kind) == 2;
  return {.creator = [isNarrow, value = std::move(value)] {
    const auto [name, target, reward] = isNarrow ? std::tuple(130, 170, 145) : std::tuple(190, 252, 200);
    return newRankRow({rankCell(isNarrow ? 66 : 80, value.rank), textCell(name, value.roleName),
                       textCell(target, value.powerTarget), rewardCell(reward, value.reward)});
  }};
}

ActivityPtr RankItem::getActivity() const {
  const ActivityPtr activity = Cache::activityCache().getActivityById(id_, ActivityCache::ignoreLevel);
  return activity && activity->rankCode ? activity : nullptr;
}

const RankList* RankItem::getRankData() const {
  const ActivityPtr activity = getActivity();
  return activity ? Cache::rankCache().getRandDataByKey(*activity->rankCode) : nullptr;
}

std::string RankItem::getMyInfoText() const {
  const ActivityPtr activity = getActivity();
  for (const StageText& each : STAGE_TEXTS) {
    if (!activity || activity->rankCode != each.kind) continue;
    const auto own = Contests::getStageStarExp(each.contest);
    return getString(each.textId, own.stage, own.star);
  }
  return {};
}

std::vector<ActivityRow> RankItem::getNodeItemData() const {
  std::vector<ActivityRow> rows;
  const ActivityPtr activity = getActivity();
  if (!activity) return rows;
  addRows(rows, activity->exRankRewards, *activity->rankCode, getRankData());
  if (!rows.empty()) rows.push_back({.creator = [] { return PVUI::newNode({.width = 20, .height = 15}); }});
  addRows(rows, activity->rankRewards, *activity->rankCode, getRankData());
  return rows;
}

bool RankItem::isReach() const {
  const RankList* list = getRankData();
  if (!list || !list->mine) return false;
  const ActivityPtr activity = getActivity();
  const auto reward = activity->rankRewards.find(list->mine->rank);
  return reward != activity->rankRewards.end() && reaches(&*list->mine, reward->second);
}

RankItem::MyRank RankItem::getMyRank() const {
  const RankList* list = getRankData();
  const int rank = list && list->mine ? list->mine->rank : 0;
  return {rank, getString(120205, rank), getString(120206)};  // your place; not among the winners
}
