// How two roles find each other for a love date. Of the sample people in the village all but one accept an
// invitation, and two invite whoever asks who has.
#pragma once

#include "rules/date/Couple.h"

namespace standin {

/// Shows the role others whom it could invite.
void proposePartners(Role& role);
/// Shows a role that has come back who has not answered it yet, and whether anybody waits for its answer.
void resumeInvitations(Role& role);
/// Nobody waits for a role that has gone, nor has to answer it.
void endInvitations(Role& role);
void addInvitationRules(GameServer& server);

}  // namespace standin
