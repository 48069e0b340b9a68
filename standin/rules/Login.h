// Accounts, roles, and the way into the game.
#pragma once

namespace standin {

class World;

/// The day on which the server opened for the first time.
int openingDay(World& world);

}  // namespace standin
