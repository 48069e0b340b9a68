#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "app/managers/Cache.h"
#include "schema/binary/fuben.h"

/// How far the player has come in each cavern, and which plot dungeons are completed.
class SceneTierCache {
 public:
  /// Caverns that the message leaves out keep their floor.
  void setFubenData(const Protos::ServerSendCavernInfo& info);
  std::optional<int> getMaxPassFloorByFubenId(int fubenId) const;
  /// The highest floor passed, by dungeon.
  const std::map<int, int>& getFuBenData() const { return maxPassFloors_; }

  void setFinishQuestFubenIdData(const std::vector<std::uint32_t>& ids);
  bool getFinishQuestFubenIdData(int fubenId) const { return completed_.contains(fubenId); }
  /// The names under which a plot dungeon with a quest is offered: one while that quest is accepted or once
  /// the dungeon is completed, else none.
  std::vector<std::string> getSameQuestNumById(int fubenId) const;

 private:
  std::map<int, int> maxPassFloors_;
  std::set<int> completed_;
};

namespace Cache {
inline SceneTierCache& sceneChooseCache() { return ofRole<SceneTierCache>(); }
}  // namespace Cache
