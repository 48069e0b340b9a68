// The events of the martial arts. Slots are numbered as in messages, 0 to 5.
#pragma once

#include <string>

#include "app/gamedefine/client/EventType.h"

struct EventType::SkillGetInfo {};
struct EventType::SkillColumnInfoSkill {
  int columnId = 0;
};
struct EventType::SkillColumnSwitch {
  int columnId = 0;
};
struct EventType::SkillLoadedSkill {
  int skillId = 0, columnId = 0, slotId = 0;
};
struct EventType::SkillUnloadSkill {
  int skillId = 0, columnId = 0, slotId = 0;
};
struct EventType::SkillSwitchSkill {
  int actSkillId = 0, passSkillId = 0;
};

/// Raises a skill by one level.
struct EventType::SkillUplevelSkill {
  int skillId = 0;
};
struct EventType::SkillRetrainSkill {
  int skillId = 0;
};
/// The breakthrough that the practice view asks for.
struct EventType::SkillExercisesSkill {
  int skillId = 0;
};
struct EventType::SkillBreakThrough {
  int skillId = 0;
};

struct EventType::SkillShowConsultView {
  int npcId = 0;
};
struct EventType::SkillUpdateConsultView {
  std::string part = {};  // "lilian": only the study points; empty: everything
};
struct EventType::SkillCloseConsultView {};
