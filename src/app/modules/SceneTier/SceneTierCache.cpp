/*
 * Keeps what the server reports about caverns and plot dungeons, and combines it with the accepted
 * quests to decide whether a plot dungeon is offered.
 */
#include "app/modules/SceneTier/SceneTierCache.h"

#include "app/modules/Quest/QuestCache.h"
#include "config/Dungeons.h"

void SceneTierCache::setFubenData(const Protos::ServerSendCavernInfo& info) {
  for (const auto& cavern : info.passDataList)
    maxPassFloors_[static_cast<int>(cavern.fbid)] = cavern.maxPassFloor;
}

std::optional<int> SceneTierCache::getMaxPassFloorByFubenId(int fubenId) const {
  const auto found = maxPassFloors_.find(fubenId);
  return found == maxPassFloors_.end() ? std::nullopt : std::optional(found->second);
}

void SceneTierCache::setFinishQuestFubenIdData(const std::vector<std::uint32_t>& ids) {
  // Replaces the whole set, unlike the cavern floors: an id missing from the new list no longer
  // counts as completed.
  completed_ = std::set<int>(ids.begin(), ids.end());
}

std::vector<std::string> SceneTierCache::getSameQuestNumById(int fubenId) const {
  const DungeonRow* dungeon = fubensReader::getFubenConfig(fubenId);
  if (!dungeon || dungeon->quest == 0) return {};
  std::vector<std::string> names;
  for (const auto& accepted : Cache::questCache().getQueryQuest())
    if (accepted.qid == dungeon->quest) names.push_back(dungeon->name);
  // Looked at only if no accepted quest matched, so a completed dungeon is not listed a second
  // time.
  if (names.empty() && getFinishQuestFubenIdData(fubenId)) names.push_back(dungeon->name);
  return names;
}
