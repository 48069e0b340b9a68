/*
 * Compares a feature's row with the player's level, quests and guides, read from the caches at
 * each call.
 */
#include "app/modules/MainUI/Unlocks.h"

#include "app/gamebase/queries/SlotQueries.h"
#include "app/modules/GameGuide/GuideCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Quest/QuestCache.h"

namespace Unlocks {

GuideItem find(std::string_view name) {
  if (const GuideItem* row = GuideConfig::getGuideItemByName(name)) return *row;
  GuideItem open;
  open.level = 1;
  return open;
}

bool hasLevel(const GuideItem& feature) { return Cache::playerCache().getLevel() >= feature.level; }

// Strict, unlike `hasLevel`: a feature of level 10 passes here from 11.
bool isPastLevel(const GuideItem& feature) { return Cache::playerCache().getLevel() > feature.level; }

bool hasFinishedQuest(const GuideItem& feature) {
  // Codes are compared by size, so they must rise in quest order.
  return feature.taskCode > 0 && Cache::questCache().getLastMainTask() >= feature.taskCode;
}

bool hasCompletedGuide(const GuideItem& feature) {
  return Cache::guideCache().isGuideCompleted(feature.guideId);
}

}  // namespace Unlocks
