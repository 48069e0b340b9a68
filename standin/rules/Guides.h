// The tutorial guides that a role has seen.
#pragma once

#include "Role.h"

namespace standin {

bool hasSeenGuide(Role& role, int guideId);
/// The guide that explains a quest never comes. For a role that has done already what the quest asks for.
void spareGuideOf(Role& role, int questId);

// For samples and tests. Call these before the role enters the game.

void finishGuides(Role& role);
void forgetGuides(Role& role);

}  // namespace standin
