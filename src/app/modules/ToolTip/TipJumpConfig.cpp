/*
 * Turns a comma-separated list of names into jumps, dropping each name that has no row or whose
 * row's view is not found.
 */
#include "app/modules/ToolTip/TipJumpConfig.h"

#include "app/common/StringUtil.h"
#include "config/Features.h"

std::vector<TipJumpConfig::Jump> TipJumpConfig::getItemsByStr(std::string_view gainDesc) {
  std::vector<Jump> jumps;
  for (const auto& name : StringUtil::split(gainDesc, ",")) {
    const GuideItem* feature = GuideConfig::getGuideItemByName(name);
    if (const auto view = feature ? findView(feature->view) : std::nullopt)
      jumps.push_back({feature->icon, *view});
  }
  return jumps;
}
