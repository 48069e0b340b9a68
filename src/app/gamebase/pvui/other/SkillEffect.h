// Plays the effects of the table. A fight goes on from their ends: cast, then flight, then hit.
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
  bool foe = false;             // the caster is of the other side
  /// Once for an effect that has started, whatever becomes of it: see `pv::Ending`. A loop that doesn't fly
  /// reports after its `cycleTime` plays, and plays on until it is removed.
  PVUI::Callback<> endCallFunc = {};
};

/// Null when nothing was started: then nothing is reported either. With `ignoreCount` no further shots
/// follow.
pv::Node::Ptr playKVTEffect(std::int64_t effectID, const SkillEffectParams& params, bool ignoreCount = false);
/// The effect that the skill has for this stage; false when nothing was started.
bool playSkillEffect(const SkillEffectParams& params);

}  // namespace UIPublic
