// The heart that the two of a love date draw on their way, half by half.
#pragma once

#include "rules/date/Couple.h"

namespace standin {

/// Shows a role that has been away what is drawn by now.
void showHeart(Role& role, const Couple& couple);
/// Lets a sample person draw first, if nobody else does.
void letPersonDraw(Role& person, const CouplePtr& couple);
void addHeartRules(GameServer& server);

}  // namespace standin
