#pragma once

#include <optional>
#include <string>

#include "app/common/langReader.h"
#include "app/modules/Activity/ActivityInfo.h"

namespace ActivityUtil {

/// The caption of a reward that is still in progress; nothing for the page's own.
inline std::optional<std::string> getBtnState2Str(const ActivityInfo& activity) {
  using enum EActiveType;
  const bool isUpgrade =
      activity.code >= EActiveTypePetUpgrade && activity.code <= EActiveTypePetLightUpgrade;
  return isUpgrade ? std::optional(langReader::getString(120322)) : std::nullopt;  // upgrade
}

}  // namespace ActivityUtil
