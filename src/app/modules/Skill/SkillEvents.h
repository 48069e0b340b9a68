// The events of the martial arts.
#pragma once

#include <string>

#include "app/gamedefine/client/EventType.h"

struct EventType::SkillUpdateConsultView {
  std::string part = {};  // "lilian": only the study points; empty: everything
};
