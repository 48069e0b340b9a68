// Plays the effects of the effect table. A fight chains their end callbacks: cast, flight, hit.
#pragma once

#include "app/gamebase/pvui/Style.h"

namespace UIPublic {

enum class SkillStage { Cast = 1, Flight, Hit };

struct SkillEffectParams {
  double x = 0, y = 0;
  pv::Node::Ptr layer = {};
  std::int64_t animationId = 0;  // the skill
  int skillLayer = 0;            // which of its moves, from 0
  SkillStage fristid = SkillStage::Cast;
  double moveX = 0, moveY = 0;  // the target of a flight
  bool foe = false;             // the caster is an enemy
  /// Called exactly once for a started effect, even after removal: see `pv::Ending`. A loop that doesn't fly
  /// calls it after `cycleTime` plays, and continues until it is removed.
  pv::OwnedCallback<> endCallFunc = {};
};

/// Returns null, and never calls back, if nothing was started. With `ignoreCount` no further shots follow.
pv::Node::Ptr playKVTEffect(std::int64_t effectID, const SkillEffectParams& params, bool ignoreCount = false);
/// Plays the skill's effect for this stage; false if nothing was started.
bool playSkillEffect(const SkillEffectParams& params);

}  // namespace UIPublic
