// The events of the martial arts.
#pragma once

#include <string>

#include "app/gamedefine/client/EventType.h"

struct EventType::SkillUpdateConsultView {
  std::string part = {};  // "lilian": only the study points; empty: everything
};
/// Asks the server for the skills of one column.
struct EventType::SkillColumnInfoSkill {
  int columnId = 0;
};
