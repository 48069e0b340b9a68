// The dialog for a player who lacks sweet degree: it lists the activities that bring some.
#pragma once

namespace SweetDegressNotEnoughView {

/// Does nothing while it is open, or if no activity is open to the player.
void show();
void close();

}  // namespace SweetDegressNotEnoughView
