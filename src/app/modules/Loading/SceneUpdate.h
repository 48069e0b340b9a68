// The screen that is shown while tables, pictures and the program are brought up to date.
#pragma once

#include <functional>

namespace SceneUpdate {

/// Calls `onUpdateEnd` once, when the game may go on; never, when it must not. `restart`: from within a
/// running game.
void run(std::function<void()> onUpdateEnd, bool restart = false);

}  // namespace SceneUpdate
