// The daily targets: quests, dungeons and activities that are worth doing every day.
#pragma once

#include <string>
#include <vector>

struct DailyTarget {
  static constexpr const char* FILE = "tables/targets.json";

  int id = 0;  // `EDailyTargetMinType`; its hundreds are the category
  std::string desc;
  int minLevel = 0;
  int maxTime = 0;            // how often it counts on one day
  std::string activeDt;       // when an activity runs, with "#" for blanks
  std::vector<int> timeNums;  // the same as seconds of the day: from, to, from, to …
  int star = 0;               // how much it is recommended, up to 5
  std::string reward;         // item codes, separated by commas
};

namespace DailyTargetConfig {

/// Null for unknown types.
const DailyTarget* getTargetPriorityInfo(int minType);
/// 0 for unknown types.
int getLimitLevel(int minType);
/// 0 for unknown types.
int getMaxTime(int minType);

}  // namespace DailyTargetConfig
