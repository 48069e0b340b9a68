/*
 * Declares what the event that picks a mount soul skill carries.
 */
#pragma once

#include "app/gamedefine/client/EventType.h"

struct EventType::MountSoulSetSkillRes {
  int skillId = 0;
};
