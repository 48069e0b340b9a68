#include "app/modules/ToolTip/TipJumpConfig.h"

#include "app/common/StringUtil.h"
#include "config/Features.h"

std::vector<TipJumpConfig::Jump> TipJumpConfig::getItemsByStr(std::string_view gainDesc) {
  std::vector<Jump> jumps;
  for (const auto& name : StringUtil::split(gainDesc, ",")) {
    const GuideItem* feature = GuideConfig::getGuideItemByName(name);
    const auto moduleType = feature ? findModule(feature->module) : std::nullopt;
    if (moduleType) jumps.push_back({feature->icon, *moduleType});
  }
  return jumps;
}
