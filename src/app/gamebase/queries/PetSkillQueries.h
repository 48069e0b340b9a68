#pragma once

#include "app/gamebase/queries/FeatureQueries.h"

/// The skills of pets.
struct PetSkillQueries {
  struct Skill {
    std::string skillName = {}, skillDescription = {}, skillIcon = {};
    int sameSkillId = 0;  // the same for all levels of a skill
    bool isPassiveSkill = false;
    int coolDownTime = 0;  // milliseconds
  };

  Query<int(int lookCode)> getSkillOfLook;  // 0: none
  Query<Skill(int skillId)> getInfoBySkillId;
  Query<int(int skillId)> getSkillLevel;  // of the player's pet
  Query<std::string(int sameSkillId, int level)> getUpgradeDesc;

  static PetSkillQueries sample();
};
