/*
 * Reads the rows of daily targets and finds one by its id. Both number getters go through the row
 * lookup, so an unknown id is null there and 0 from them.
 */
#include "config/Targets.h"

#include "config/Table.h"

static void readFields(config::Fields& field, DailyTarget& row) {
  field("id", row.id);
  field("desc", row.desc);
  field("minLevel", row.minLevel);
  field("maxTime", row.maxTime);
  field("activeDt", row.activeDt);
  field("timeNums", row.timeNums);
  // An absent field passes the check too, with its default 0.
  field("star", row.star, {0, 5});
  field("reward", row.reward);
}

const DailyTarget* DailyTargetConfig::getTargetPriorityInfo(int minType) {
  return config::table<DailyTarget>().find(minType);
}

int DailyTargetConfig::getLimitLevel(int minType) {
  const DailyTarget* target = getTargetPriorityInfo(minType);
  return target ? target->minLevel : 0;
}

int DailyTargetConfig::getMaxTime(int minType) {
  const DailyTarget* target = getTargetPriorityInfo(minType);
  return target ? target->maxTime : 0;
}
