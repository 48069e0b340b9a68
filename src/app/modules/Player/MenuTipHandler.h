// Carries out what the player chose in a menu about another player.
#pragma once

#include "app/gamedefine/client/EventType.h"

namespace MenuTipHandler {

/// Does nothing without a player, or for an action that menus handle themselves.
void handler(const EventType::ManuItemTip& args);

}  // namespace MenuTipHandler
