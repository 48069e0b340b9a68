// When the player gets each feature, and what leads there.
#pragma once

#include <string>
#include <string_view>

struct GuideItem {
  int level = 0;     // that opens it
  int taskCode = 0;  // the quest that opens it
  int guideId = 0;
  int needGuide = 0;  // not 0: its guide has to run first
  std::string view;   // that shows it, as in UIMap.inc
  std::string icon;   // in Icon/Function
};

namespace GuideConfig {

/// Null for unknown names.
const GuideItem* getGuideItemByName(std::string_view name);
/// The level that opens the feature; 1 for unknown names.
int getLevel(std::string_view name);

}  // namespace GuideConfig
