// What a model is doing, and how its files call that.
#pragma once

#include <string>

#include "app/gamedefine/client/ModelSkeleton.h"

namespace MapDefines {

enum class ModelStatus {
  NONE = -1,
  STAY = 1,
  ATTACK,
  ATTACK_1,  // by the kind of weapon
  ATTACK_2,
  ATTACK_3,
  ATTACK_4,
  ATTACK_5,
  RUN,
  DIE,
  FIGHT_STAY,
  SKILL_ATTACK,
  SKILL_ATTACK_1,
  SKILL_ATTACK_2,
  SKILL_ATTACK_3,
  SKILL_ATTACK_4,
  SKILL_ATTACK_5,
  REST,
  HURT
};

namespace ModelUtil {

/// The name of the animation; empty for `NONE`.
std::string getStatusNameByStatus(ModelStatus status,
                                  ModelSkeleton::ModelRes modelType = ModelSkeleton::MODEL_RES_FRAME);

}  // namespace ModelUtil
}  // namespace MapDefines
