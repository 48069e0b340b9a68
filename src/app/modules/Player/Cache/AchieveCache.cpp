/*
 * Keeps the achievements that the server reported under their row ids and adds the remaining table
 * rows only when read, so the result has an entry for every row.
 */
#include "app/modules/Player/Cache/AchieveCache.h"

#include "app/modules/Public/ViewEvents.h"
#include "config/Achieves.h"
#include "schema/binary/comm.h"

using enum AchieveInfo::State;

static AchieveInfo progressOf(const Achieve& row, std::int64_t count) {
  return {.state = count >= row.cond.value ? reached : unmet,
          .type = row.type,
          .count = count,
          .value = row.cond.value};
}

void AchieveCache::setAchieveData(const std::vector<Protos::CommAchieveData>& list) {
  for (const Protos::CommAchieveData& report : list) {
    // A row takes the count of the condition whose type and id both match its own. Claims are
    // stored after this loop, so within one report claimed wins over reached.
    for (const Achieve* row : achieveReader::getAchieveTypeDataByType(report.achieveType))
      for (const Protos::CommAwardData& cond : report.condsList)
        if (cond.type == row->cond.type && std::cmp_equal(cond.id, row->cond.id))
          reported_[row->id] = progressOf(*row, cond.count);
    for (const Protos::CommObtainData& claim : report.obtainList)
      if (claim.obtain)
        reported_[static_cast<int>(claim.id)] = {
            .state = claimed, .type = report.achieveType, .time = claim.time};
  }
  refreshView(UIMap::HERO_ACHIEVEMENT);
}

std::map<int, AchieveInfo> AchieveCache::getAchieveData() const {
  auto all = reported_;
  // Entries already reported stay as they are; only missing ids get the unmet default.
  for (const Achieve& row : achieveReader::all())
    all.try_emplace(row.id, AchieveInfo{.type = row.type, .value = row.cond.value});
  return all;
}
