#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Map/MapRequestEvents.h"

/// Sends the map's requests. It checks nothing: the controller does.
class MapProxy : public Proxy {
 public:
  /// Reports where the player is and the next corner of the path, both in engine pixels. A stop is not
  /// reported.
  void startMove(const MapPoint& srcPos, const MapPoint& destPos);
  void turnAround(int dir);
  void setTargetEntity(std::int64_t handle);
  /// Runs the NPC's click event.
  void npcTalk(std::int64_t handle);
  enum class LootTo { bag, depot };
  void pickUpItem(std::int64_t handle, LootTo place);
  void repCollectToHandler(std::int64_t handle, const MapPoint& tile, int questId, int targetId);
  void repBaishiWithNPC(int npcId);

  // Remote calls

  void fight(int skillId, const std::vector<std::shared_ptr<EntityData>>& targets, int angle);
  void revival(Proto::Game::ERevivalType revivalType);
  /// Sends nothing for the mode in force, or the one that was asked for last.
  void setFightMode(Proto::Public::EPlayerFightMode mode);
  void beginCollect(const std::shared_ptr<EntityData>& entity);
  void endCollect(const EntityData& entity);

 private:
  std::optional<int> requestedMode_;  // until the server's answer
};
