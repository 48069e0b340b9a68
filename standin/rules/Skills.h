// The martial arts that a role has learned, and the slots that they are mounted in.
#pragma once

#include <vector>

#include "Role.h"
#include "app/gamedefine/server/SkillDef.h"
#include "config/Attrs.h"

namespace standin {

using KnownSkill = Protos::CommSkillData;

/// Null if the role has not learned it. The pointer lasts until the role learns another.
const KnownSkill* findSkill(Role& role, std::int64_t skillId);
/// What an art grants while it is mounted, or while a knight practises it. Levels and stages raise it.
std::vector<AttrValue> attributesOf(const KnownSkill& skill);
/// The skill id in each of the six slots of the column that the client shows in a fight; 0 for an empty one.
std::vector<int> mountedSkills(Role& role);

/// Learns the skill, or sets its level and stage, and tells the client. Refuses an unknown skill.
void setSkill(Role& role, int skillId, int level = 1, int stage = 0);
/// Puts a learned skill into a slot, 0 to 5, and tells the client. Refuses a slot that does not take it.
void mountSkill(Role& role, int skillId, int slotId, int columnId = 0);

/// Takes the price of the step to the next stage and announces it, or refuses. The caller raises the stage.
void payForBreakThrough(Role& role, const KnownSkill& skill);

/// Notified when a skill has reached a level, and also when it has just been learned.
struct SkillLevelReached {
  int skillId = 0, level = 0;
};

}  // namespace standin
