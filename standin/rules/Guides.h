// The tutorial guides that a role has seen.
#pragma once

#include "Role.h"

namespace standin {

bool hasSeenGuide(Role& role, int guideId);

// For samples and tests. Call these before the role enters the game.

void finishGuides(Role& role);
void forgetGuides(Role& role);

}  // namespace standin
