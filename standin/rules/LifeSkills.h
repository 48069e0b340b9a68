// A role's crafts. Every role starts with all but the weapon masteries, which it picks up in fights.
#pragma once

#include "config/LifeSkills.h"

namespace standin {

class Role;

/// 0 unless it is learned.
int lifeSkillLevel(Role& role, int id);
/// Learns the skill if need be, raises its level as far as the experience goes, and tells the client.
void practiseLifeSkill(Role& role, int id, int experience);

}  // namespace standin
