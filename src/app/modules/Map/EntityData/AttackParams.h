#pragma once

#include <memory>
#include <optional>
#include <vector>

class EntityData;
struct Skill;

/// One attack of a real-time fight on the map.
struct AttackParams {
  const Skill* skillInfo = nullptr;
  std::vector<std::shared_ptr<EntityData>> targets = {};  // the main target first
  std::optional<double> fixedAngle = {};                  // degrees; faced instead of the target
  bool needReq = false;                                   // own entity only: send the fight request
};
