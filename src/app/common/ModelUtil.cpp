#include "app/common/ModelUtil.h"

#include <iterator>

std::string MapDefines::ModelUtil::getStatusNameByStatus(ModelStatus status,
                                                         ModelSkeleton::ModelRes modelType) {
  static constexpr const char* names[] = {
      "stay",          "attack",        "attack1",       "attack2",       "attack3",      "attack4",
      "attack5",       "move",          "die",           "fight_idle",    "skill_attack", "skill_attack1",
      "skill_attack2", "skill_attack3", "skill_attack4", "skill_attack5", "rest",         "attacked"};
  if (modelType == ModelSkeleton::MODEL_RES_SKELETON) {
    if (status == ModelStatus::STAY) return "idle";
    if (status == ModelStatus::REST) return "sit";
  }
  const auto index = static_cast<std::size_t>(status) - 1;
  return index < std::size(names) ? names[index] : "";
}
