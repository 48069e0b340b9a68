// The events of the main interface's skill buttons.
#pragma once

#include "app/gamedefine/client/EventType.h"

enum class SkillBtnTypes { SKILL = 1, COLLECT, LOOK, TALK, ITEM };

/// Starts a button's cool-down.
struct EventType::SkillBtnStartCd {
  SkillBtnTypes type = SkillBtnTypes::SKILL;
  int skillId = 0;
};
/// Ends a button's cool-down early.
struct EventType::SkillBtnClearCd {
  SkillBtnTypes type = SkillBtnTypes::SKILL;
  int skillId = 0;
};
