#pragma once

#include <cstdint>
#include <vector>

#include "app/gamebase/mvc/Proxy.h"
#include "app/gamedefine/server/RuleDef.h"

using Define::TackleMove;

/// Sends the requests of the life skills.
class HandArtProxy : public Proxy {
 public:
  void getHandArtInfo();
  void ReqLearningLifeSkill(int id);
  void ReqChangeFaceInfo();
  void ReqLearnChangeFace(int id);
  void ReqChangeFace(int id);
  void ReqChangeFaceInterrupt();
  void ReqFishing();
  void ReqFishingInterrupt();
  void ReqFishingFinish();
  /// To take a piece off, `guid` is its item type.
  void ReqFishingEquip(std::int64_t guid, TackleMove flag);
  void ReqFishingEquipinfo();
  void ReqResolveEquipment(const std::vector<std::int64_t>& guids);
};
