// The tests by which the main interface offers a feature as the player advances.
#pragma once

#include <string_view>

#include "config/Features.h"

namespace Unlocks {

/// The feature's row. One that the table lacks is open from level 1, without guide or quest.
GuideItem find(std::string_view name);

bool hasLevel(const GuideItem& feature);
/// One level later a feature is open whatever the guide and the quests say.
bool isPastLevel(const GuideItem& feature);
/// False for a feature that no quest opens.
bool hasFinishedQuest(const GuideItem& feature);
bool hasCompletedGuide(const GuideItem& feature);

}  // namespace Unlocks
