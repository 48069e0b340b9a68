#pragma once

#include <optional>

#include "app/gamebase/queries/FeatureQueries.h"
#include "config/Attrs.h"

/// The mount soul, which adds attributes to every mount and grants one skill at a time.
struct MountSoulQueries {
  enum class SkillState { SKILL_STATE_NONE, SKILL_STATE_INACTIVE, SKILL_STATE_UNUSED, SKILL_STATE_ACTIVE };
  struct Soul {
    int skillId = 0;  // the one in use
    std::vector<AttrValue> totalAtr = {};
  };
  /// A skill, and the step of the soul that grants it.
  struct SkillItem {
    int skillId = 0;
    int type = 0, level = 0;
    std::string soulName = {};
  };
  struct SkillInfo {
    std::string skillName = {}, skillDescription = {}, skillIcon = {};
    int skillLevel = 0;
  };

  Query<Soul()> getMountSoulInfo;
  Query<SkillState(int type, int level)> getMountSoulSkillState;
  Query<std::optional<SkillItem>(int type, int level)> getMountSoulNextSkillItem;
  Query<SkillInfo(int skillId)> getInfoBySkillId;

  static MountSoulQueries sample();
};
